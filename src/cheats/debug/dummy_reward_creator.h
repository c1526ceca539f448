#pragma once

#include <memory>
#include <vector>

#include "engine/description.h"
#include "player/currency.h"

namespace quintara::meta {
class IRewardIntroFactory;
}
namespace quintara::player {
struct Reward;
class CharacterDefinition;
struct User;
}

// Creates a sample reward to test the screens that show rewards. The user's heroes, skins and spells are changed
// accordingly, until the next update from the backend.
namespace quintara::cheats::DummyRewardCreator {

struct CurrencyConfig {
    static void Describe(engine::Description<CurrencyConfig>& d);
    int softCurrency = 0, hardCurrency = 0, stagePoints = 0, credits = 0, unlockTokens = 0;
};

struct UnlockingHero {  // a locked hero who receives some of his runes
    static void Describe(engine::Description<UnlockingHero>& d);
    const player::CharacterDefinition* hero = nullptr;  // null: any
    float previousProgress = 0, newProgress = 0.9f;     // as shares of the required runes
};

struct HeroConfig {
    static void Describe(engine::Description<HeroConfig>& d);
    std::vector<UnlockingHero> unlockingHeroes;
    int unlockedHeroes = 0;
};

// The number of skins that get further fragments, their last one, or their first one.
struct SkinConfig {
    static void Describe(engine::Description<SkinConfig>& d);
    int skinFragments = 0, unlockedSkins = 0, discoveredSkins = 0;
};

struct SpellConfig {
    static void Describe(engine::Description<SpellConfig>& d);
    int spells = 0, spellPoints = 0;  // `spellPoints` is the amount for each spell
    int newSpells = 0, newSpellPoints = 0;
    bool allowSpellConversion = false;
};

struct RewardConfig {
    static void Describe(engine::Description<RewardConfig>& d);

    int rewardDefinitionId = -1;
    player::EConditionType conditionType = player::EConditionType::NONE;
    int heroKeys = 0;  // the number of heroes who get keys
    CurrencyConfig currency;
    HeroConfig heroes;
    SkinConfig skins;
    SpellConfig spells;
    int emotes = 0;
    int eventPassDuration = 0;  // in seconds
};

std::shared_ptr<player::Reward> Create(const RewardConfig& config, const player::User& user);

std::shared_ptr<meta::IRewardIntroFactory> CreateSeasonIntro();  // for the seventh place

}
