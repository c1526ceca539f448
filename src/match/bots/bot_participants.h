#pragma once

#include "match/players/quintara_player.h"
#include "player/match_profiles.h"

namespace quintara::match {

class PlayerStartHealthDefinition;

constexpr int BotMatchPlayerId = 777;  // shared by all bots

// The profile of a bot opponent. Fields that are not set are chosen when the match is made.
struct BotConfig : player::BotPlayerProfile {
    BotConfig() { skinId = -1; }

    int botPowerElo = 0;         // how strong it is; the profile's `elo` says how well it plays
    float matchStartDamage = 0;  // the share of its hit points that is missing at the start
    bool isStrongBot = false;    // above the level of the player
};

class ABotMatchParticipant : public IMatchParticipant {
public:
    int MatchPlayerId() const override { return BotMatchPlayerId; }
    int ResultMatchPlayerId() const override { return BotMatchPlayerId; }
    const player::IPlayerProfile& PlayerProfile() const override { return profile; }
    void UpdateResultMatchPlayerId(int) override {}

protected:
    // Creates the player and attaches the bot to him.
    QuintaraPlayer* CreatePlayer(MatchStore& store, const BotDefinition& bot, int hitPoints, int maxHitPoints);

    player::BotPlayerProfile profile;
};

class BotMatchParticipant : public ABotMatchParticipant {
public:
    // Without `startHealth`, the bot starts with the hit points of its hero.
    BotMatchParticipant(std::shared_ptr<const BotConfig> newConfig, const PlayerStartHealthDefinition* startHealth)
        : config(std::move(newConfig)),
          startHealth(startHealth) {
        profile = *config;
    }

    QuintaraPlayer* Create(MatchStore& store) override;

private:
    const std::shared_ptr<const BotConfig> config;
    const PlayerStartHealthDefinition* const startHealth;
};

// The opponent in a level of the tutorial, just as it is authored.
class TutorialBotMatchParticipant : public ABotMatchParticipant {
public:
    explicit TutorialBotMatchParticipant(const BotDefinition& definition) : definition(definition) {}

    QuintaraPlayer* Create(MatchStore& store) override;

private:
    const BotDefinition& definition;
};

}
