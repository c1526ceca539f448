#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"

namespace quintara::player {
class AreaDefinition;
class CharacterDefinition;
class IPlayerProfile;
}

namespace quintara::match {

struct BotConfig;
class BotDefinition;
class QuintaraPlayer;

// Chooses bots, and how strong they are: a rating falls into a match category, and that says at which level its bots
// play. Nothing here is random for a match: each bot that is asked for is another one.
class BotDefintionService : public core::IService {
public:
    static constexpr int MaxLevel = 15;  // what is above is a boss

    // Null only when the game has no bots.
    const BotDefinition* GetRandomBot() const;
    const BotDefinition* GetAppropriatedBotByPlayer(const QuintaraPlayer& player) const;  // plays most like him
    const BotDefinition* GetAppropriatedBot(const player::AreaDefinition* area, int heroElo) const;
    const BotDefinition* GetAppropriateBotForLocalPlayer() const;
    // Or null.
    const BotDefinition* GetAppropriateBotByCharacter(const player::CharacterDefinition* character, int elo) const;

    // An opponent for a player. Without a definition or a rating it is one for the local player.
    std::shared_ptr<BotConfig> CreateBotConfig(const player::IPlayerProfile& profile, const BotDefinition* bot,
                                               int botElo, int eloModifier) const;
    std::shared_ptr<BotConfig> CreateBotConfig(const player::IPlayerProfile& profile, int eloModifier) const;
    std::shared_ptr<BotConfig> CreateBossBotConfig() const;  // of the area; a usual bot where there is no boss
    std::string GetFallbackName() const;

    float GetCategoryPowerLevelByElo(int elo) const;
    int GetPowerLevelByElo(int elo, bool capToMaxLevel = false) const;
    // For one of several levels that are random and yet right on the average: the sum is that of the deviations so far.
    int GetPowerLevelByElo(int elo, float& deviationSum, float randomness, bool capToMaxLevel) const;
    static float GetProfilePowerLevel(const player::IPlayerProfile& profile, bool doIncludeSpellLevel);
    bool IsBossBot(int elo) const { return GetCategoryPowerLevelByElo(elo) > MaxLevel; }
    static float GetBossBotPowerCorrection(float playerPower, float botPower);  // how far it is above the player
};

}
