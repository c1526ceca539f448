#pragma once

#include "match/players/quintara_player.h"
#include "player/match_profiles.h"

namespace quintara::match {

class PlayerStartHealthDefinition;

constexpr int BotMatchPlayerId = 777;  // of every bot

// A bot as it is offered to the player, with its profile. What is missing is chosen when the match is made.
struct BotConfig : player::BotPlayerProfile {
    BotConfig() { skinId = -1; }

    int botPowerElo = 0;         // its strength, while the elo of the profile is how well it plays
    float matchStartDamage = 0;  // the share of its hit points that it has lost already
    bool isStrongBot = false;    // above the level of the player
};

class ABotMatchParticipant : public IMatchParticipant {
public:
    int MatchPlayerId() const override { return BotMatchPlayerId; }
    int ResultMatchPlayerId() const override { return BotMatchPlayerId; }
    const player::IPlayerProfile& PlayerProfile() const override { return profile; }
    void UpdateResultMatchPlayerId(int) override {}

protected:
    // Makes the player, and the bot that plays for him.
    QuintaraPlayer* CreatePlayer(MatchStore& store, const BotDefinition& bot, int hitPoints, int maxHitPoints);

    player::BotPlayerProfile profile;
};

class BotMatchParticipant : public ABotMatchParticipant {
public:
    // Without a definition it starts with the hit points of its hero.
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
