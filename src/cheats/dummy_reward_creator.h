#pragma once

#include <memory>
#include <vector>

#include "engine/description.h"
#include "player/currency.h"

namespace quintara::meta {
class IRewardIntroFactory;
struct Reward;
}
namespace quintara::player {
class CharacterDefinition;
struct User;
}

// Makes up a reward, to try the screens that present it. The user's heroes, skins and spells are changed to fit it,
// until the backend's next record of the user.
namespace quintara::cheats::DummyRewardCreator {

struct CurrencyConfig {
    static void Describe(engine::Description<CurrencyConfig>& d);
    int softCurrency = 0, hardCurrency = 0, stagePoints = 0, credits = 0, unlockTokens = 0;
};

struct UnlockingHero {  // he gets runes, but not all
    static void Describe(engine::Description<UnlockingHero>& d);
    const player::CharacterDefinition* hero = nullptr;  // null: any
    float previousProgress = 0, newProgress = 0.9f;     // as shares of the runes that unlock him
};

struct HeroConfig {
    static void Describe(engine::Description<HeroConfig>& d);
    std::vector<UnlockingHero> unlockingHeroes;
    int unlockedHeroes = 0;
};

// How many skins get fragments: some more, the last ones or the first ones.
struct SkinConfig {
    static void Describe(engine::Description<SkinConfig>& d);
    int skinFragments = 0, unlockedSkins = 0, discoveredSkins = 0;
};

struct SpellConfig {
    static void Describe(engine::Description<SpellConfig>& d);
    int spells = 0, spellPoints = 0;  // the points of each
    int newSpells = 0, newSpellPoints = 0;
    bool allowSpellConversion = false;
};

struct RewardConfig {
    static void Describe(engine::Description<RewardConfig>& d);

    int rewardDefinitionId = -1;
    player::EConditionType conditionType = player::EConditionType::NONE;
    int heroKeys = 0;  // as many heroes get some
    CurrencyConfig currency;
    HeroConfig heroes;
    SkinConfig skins;
    SpellConfig spells;
    int emotes = 0;
    int eventPassDuration = 0;  // in seconds
};

std::shared_ptr<meta::Reward> Create(const RewardConfig& config, const player::User& user);

std::shared_ptr<meta::IRewardIntroFactory> CreateSeasonIntro();  // for the seventh place

}
