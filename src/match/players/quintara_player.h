#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "match/players/player_id.h"

namespace quintara::player {
class CharacterDefinition;
class IPlayerProfile;
}

namespace quintara::match {

class MatchStore;
class QuintaraPlayer;

// Describes a player before the match creates him.
class IMatchParticipant : public std::enable_shared_from_this<IMatchParticipant> {
public:
    virtual ~IMatchParticipant() = default;
    virtual int MatchPlayerId() const = 0;
    virtual int ResultMatchPlayerId() const = 0;  // the id that the match result uses for this player
    virtual const player::IPlayerProfile& PlayerProfile() const = 0;
    virtual QuintaraPlayer* Create(MatchStore& store) = 0;
    virtual void UpdateResultMatchPlayerId(int newMatchPlayerId) = 0;
};

// The raw hit points. Within a tick they may be negative, and they may exceed the maximum.
struct HitPointStorage {
    HitPointStorage(int hitPoints, int maxHitPoints)
        : hitPoints(hitPoints),
          maxHitPoints(maxHitPoints),
          startHitPoints(hitPoints),
          startMaxHitPoints(maxHitPoints) {}

    int GetHitPoints(bool allowNegative) const { return allowNegative ? hitPoints : std::max(hitPoints, 0); }

    int hitPoints, maxHitPoints;
    int startHitPoints, startMaxHitPoints;
};

// A player of the running match. He changes only during ticks, in the same order on every device, and each change
// raises a signal. Two players are equal if their match player ids are.
class QuintaraPlayer {
public:
    struct Config {
        std::shared_ptr<IMatchParticipant> participant;
        const player::CharacterDefinition* character = nullptr;
        int seed = 0;
        bool isLocalPlayer = false;
        int hitPoints = 0;
        int maxHitPoints = 0;
    };
    explicit QuintaraPlayer(Config config);

    IMatchParticipant& MatchParticipant() const { return *config.participant; }
    int MatchPlayerId() const { return matchPlayerId; }
    const player::IPlayerProfile& PlayerProfile() const { return MatchParticipant().PlayerProfile(); }
    const player::CharacterDefinition& TheCharacterDefinition() const { return *config.character; }
    int Seed() const { return config.seed; }
    bool IsLocalPlayer() const { return config.isLocalPlayer; }

    int Hitpoints() const { return hitPoints.GetHitPoints(false); }  // never below 0
    int MaxHitpoints() const { return hitPoints.maxHitPoints; }
    int StartHitPoints() const { return hitPoints.startHitPoints; }
    int StartMaxHitPoints() const { return hitPoints.startMaxHitPoints; }
    void SetHitpoints(int newHitpoints);
    void AdjustHitpoints(int delta);
    void Heal(int healPower);  // up to the maximum
    void ClampHitpoints();     // called at the end of a tick: negative hit points become 0
    void ChangeMaxHp(int delta);
    void SetSuddenDeathMode();  // the maximal hit points become 1 for the rest of the match

    bool IsKilled() const { return isKilled; }
    bool HasComittedSuicide() const { return hasComittedSuicide; }
    void SetKilled(bool hasCommittedSuicide);  // can't be undone

    // Experience and levels. Without a `PlayerLevelService` they never change.
    int XP() const { return xp; }
    int Level() const { return level; }
    bool HasMaxLevel() const;
    int GetTotalRequiredXpForNextLevel() const;
    int GetRemainingRequiredXpForLevelUp() const;
    void EarnXp(int xpEarned);  // gains at most one level
    void SetLevel(int newLevel);

    std::string ToString() const;
    std::string ToShortString() const;

    friend bool operator==(const QuintaraPlayer& a, const QuintaraPlayer& b) {
        return a.matchPlayerId == b.matchPlayerId;
    }

    EPlayerTypes playerType;  // changes when a bot takes over or gives the control back

    // The data of this player's turn handshakes.
    int reportedTurn = 0;
    double reportedTurnTime = 0;  // in seconds of game time
    std::vector<std::int64_t> reportedGameHashes;

private:
    void CalculateLevelUp();

    const Config config;
    const int matchPlayerId;
    HitPointStorage hitPoints;
    int xp = 0;
    int level = 1;
    bool isInSuddenDeath = false;
    bool isKilled = false;
    bool hasComittedSuicide = false;
};

}
