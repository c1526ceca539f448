#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "match/players/player_id.h"
#include "player/emotes.h"
#include "player/shared/clan_icon.h"
#include "player/shared/player_stat_types.h"

namespace quintara::match {
class SpellCardDeck;
}

namespace quintara::player {

class PlayerStat;
class Clan;
class PlayerScore;

class MatchData;
struct User;

// The clan that is shown beside a player. Without a clan, the binary record is a single 0.
struct ClanInfo {
    ClanInfo() = default;  // means "no clan"
    explicit ClanInfo(const Clan* clan);

    friend bool operator==(const ClanInfo&, const ClanInfo&) = default;
    static void Transfer(auto& bytes, auto& info) {
        bytes(info.hasClan);
        if (info.hasClan) bytes(info.name, info.icon);
    }

    bool hasClan = false;
    std::string name;
    ClanIcon icon;
};

// A participant of a match, as others see him.
class IPlayerProfile {
public:
    virtual ~IPlayerProfile() = default;
    virtual std::string PlayerTag() const = 0;
    virtual std::string PlayerName() const = 0;
    virtual player::ClanInfo ClanInfo() const = 0;
    virtual match::EPlayerTypes PlayerType() const = 0;
    virtual int CharacterDefinitionId() const = 0;
    virtual int SkinId() const = 0;
    virtual int CharacterLevel() const = 0;
    virtual int Elo() const = 0;
    virtual int AreaId() const = 0;
    virtual match::SpellCardDeck Deck() const = 0;
    virtual player::EmoteDeck EmoteDeck() const = 0;
};

// The local player with his active hero. Always returns the current values.
class UserProfile : public IPlayerProfile {
public:
    explicit UserProfile(const User& user) : user(user) {}

    std::string PlayerTag() const override;
    std::string PlayerName() const override;
    player::ClanInfo ClanInfo() const override;
    match::EPlayerTypes PlayerType() const override { return match::EPlayerTypes::Human; }
    int CharacterDefinitionId() const override;
    int SkinId() const override;
    int CharacterLevel() const override;
    int Elo() const override;
    int AreaId() const override;
    match::SpellCardDeck Deck() const override;
    player::EmoteDeck EmoteDeck() const override;

private:
    const User& user;
};

// The content of the profile screen.
class PublicProfile {
public:
    explicit PublicProfile(bool isLocalPlayer);
    ~PublicProfile();

    PlayerStat* GetStat(EPlayerStatTypes type);  // this and the next one return null if there is none
    MatchData* GetMatch(const std::string& matchId) const;
    std::vector<PlayerStat*> GetAchievements();  // the statistics that have milestones
    int GetCollectableAchievementCount() const;

    const bool isLocalPlayer;
    std::string tag;
    std::int64_t createdAtTimestamp = 0;
    std::vector<std::shared_ptr<MatchData>> matches;
    std::vector<std::unique_ptr<PlayerStat>> stats;  // one for each authored statistic, in the same order
};

// A player's clan and his role in it.
struct PlayerClanInfo {
    std::string clanName;
    int memberLevel = 0;
    ClanIcon clanIcon;
};

// Everything that is known about a player whose profile is opened.
struct PublicPlayerProfile {
    std::shared_ptr<PublicProfile> publicProfile;
    std::shared_ptr<PlayerScore> score;
    std::optional<PlayerClanInfo> clan;
};

}
