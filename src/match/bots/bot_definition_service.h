#pragma once

#include <memory>
#include <string>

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

// Chooses bots and their strength: a rating belongs to a match category, which sets the power level of its bots. The
// random choices are not reproducible from a match's seed.
class BotDefintionService : public core::IService {
public:
    static constexpr int MaxLevel = 15;  // bots above it are bosses

    // Null only when the game has no bots.
    const BotDefinition* GetRandomBot() const;
    // The bot with the player's spell tree whose deck shares the most spells with his.
    const BotDefinition* GetAppropriatedBotByPlayer(const QuintaraPlayer& player) const;
    const BotDefinition* GetAppropriatedBot(const player::AreaDefinition* area, int heroElo) const;
    const BotDefinition* GetAppropriateBotForLocalPlayer() const;
    // Or null.
    const BotDefinition* GetAppropriateBotByCharacter(const player::CharacterDefinition* character, int elo) const;

    // Creates an opponent for a player. If `bot` is null, one that suits the local player is chosen.
    std::shared_ptr<BotConfig> CreateBotConfig(const player::IPlayerProfile& profile, const BotDefinition* bot,
                                               int botElo, int eloModifier) const;
    std::shared_ptr<BotConfig> CreateBotConfig(const player::IPlayerProfile& profile, int eloModifier) const;
    // A boss is that of the current area. Where there is none, this creates an ordinary bot.
    std::shared_ptr<BotConfig> CreateBossBotConfig() const;
    std::string GetFallbackName() const;

    float GetCategoryPowerLevelByElo(int elo) const;
    int GetPowerLevelByElo(int elo, bool capToMaxLevel = false) const;
    // A random level near the exact one. Pass the same `deviationSum` for all bots of a group: it keeps their average
    // right.
    int GetPowerLevelByElo(int elo, float& deviationSum, float randomness, bool capToMaxLevel) const;
    static float GetProfilePowerLevel(const player::IPlayerProfile& profile, bool doIncludeSpellLevel);
    bool IsBossBot(int elo) const { return GetCategoryPowerLevelByElo(elo) > MaxLevel; }
    // How far the bot exceeds an ordinary opponent, or 0.
    static float GetBossBotPowerCorrection(float playerPower, float botPower);
};

}
