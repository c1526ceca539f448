/*
 * Builds a made-up reward from a config and the heroes of a given user. Create fills a Creator
 * with pointers to these heroes and then calls its methods in a fixed order, which is also the
 * order of the items in the reward. The items refer to the user's own heroes, skins and spells,
 * and many of these are set to their state after the reward. So a call changes the user's data,
 * although the user is passed as const. CreateSeasonIntro stands apart: it makes the intro of a
 * season reward from fixed values and the game database.
 */
#include "cheats/debug/dummy_reward_creator.h"

#include <algorithm>
#include <cmath>

#include "cheats/random_between.h"
#include "core/collections/list_tools.h"
#include "engine/log.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_tree.h"
#include "meta/events/season_event.h"
#include "meta/seasons/season_reward_intro.h"
#include "player/game_database.h"
#include "player/hero.h"
#include "player/reward_definitions.h"
#include "player/shared/reward.h"
#include "player/user.h"

namespace quintara::cheats::DummyRewardCreator {

using namespace meta;
using player::Hero;
using player::HeroSkin;

void CurrencyConfig::Describe(engine::Description<CurrencyConfig>& d) {
    using D = CurrencyConfig;
    d.Fields<&D::softCurrency, &D::hardCurrency, &D::stagePoints, &D::credits, &D::unlockTokens>();
}

void UnlockingHero::Describe(engine::Description<UnlockingHero>& d) {
    d.Fields<&UnlockingHero::hero, &UnlockingHero::previousProgress, &UnlockingHero::newProgress>();
}

void HeroConfig::Describe(engine::Description<HeroConfig>& d) {
    d.Fields<&HeroConfig::unlockingHeroes, &HeroConfig::unlockedHeroes>();
}

void SkinConfig::Describe(engine::Description<SkinConfig>& d) {
    d.Fields<&SkinConfig::skinFragments, &SkinConfig::unlockedSkins, &SkinConfig::discoveredSkins>();
}

void SpellConfig::Describe(engine::Description<SpellConfig>& d) {
    using D = SpellConfig;
    d.Fields<&D::spells, &D::spellPoints, &D::newSpells, &D::newSpellPoints, &D::allowSpellConversion>();
}

void RewardConfig::Describe(engine::Description<RewardConfig>& d) {
    using D = RewardConfig;
    d.Fields<&D::rewardDefinitionId, &D::conditionType, &D::heroKeys, &D::currency, &D::heroes, &D::skins, &D::spells,
             &D::emotes, &D::eventPassDuration>();
}

namespace {

// Removes the first element that passes the test from the list, and returns it. Null if there is none.
template<class T, class Test> T Take(std::vector<T>& pool, const Test& test) {
    const auto found = std::ranges::find_if(pool, test);
    if (found == pool.end()) return nullptr;
    // Copied before the erase, which invalidates the iterator.
    const T taken = *found;
    pool.erase(found);
    return taken;
}

template<class T> T TakeAny(std::vector<T>& pool) {
    // Draws a value first, and then finds and removes it by comparison. The pool holds different
    // pointers, so the entry that goes is the one that was drawn.
    return Take(pool, [any = core::SelectRandomEntry(pool)](const T& each) { return each == any; });
}

struct Creator {
    template<class T> T& Add() {
        // The list shares the ownership of the item, so the returned reference stays valid while
        // the list grows.
        const auto item = std::make_shared<T>();
        rewards.push_back(item);
        return *item;
    }

    void AddCurrency(player::ERewardType type, int amount) {
        // A currency that is left at 0 does not appear in the reward at all.
        if (amount <= 0) return;
        auto& item = Add<player::SimpleValueReward>();
        item.rewardType = type;
        item.value = amount;
    }

    void AddCurrencyRewards(const CurrencyConfig& config) {
        AddCurrency(player::ERewardType::SOFT_CURRENCY, config.softCurrency);
        AddCurrency(player::ERewardType::HARD_CURRENCY, config.hardCurrency);
        AddCurrency(player::ERewardType::CREDITS, config.credits);
        AddCurrency(player::ERewardType::UNLOCK_TOKENS, config.unlockTokens);
        AddCurrency(player::ERewardType::STAGE_POINTS, config.stagePoints);
    }

    // The hero gets the state after the reward, while the item tells how many runes came with it.
    void AddRunes(Hero& hero, int level, int runes, int received) {
        hero.level = level;
        hero.runes.SetValue(runes);
        auto& item = Add<player::HeroRunesReward>();
        item.hero = &hero;
        item.runes = received;
    }

    void AddHeroRewards(const HeroConfig& config) {
        // A copy, because Take removes heroes from it, while skins, spells, keys and emotes still
        // need the full list.
        auto pool = heroes;
        // Take picks the first match, so the shuffle is what makes the choice random for a row
        // without a fixed hero.
        engine::The<engine::Random>().Shuffle(pool);
        const auto isUnlockable = [](const Hero* hero) { return hero->Definition().runesToUnlock > 0; };
        for (const UnlockingHero& wanted : config.unlockingHeroes) {
            // A fixed hero is recognized by the address of its definition. It can be gone already
            // if an earlier row has taken it, and then the row is skipped with a warning.
            const auto isWanted = [&](const Hero* hero) {
                return wanted.hero ? &hero->Definition() == wanted.hero : isUnlockable(hero);
            };
            Hero* const hero = Take(pool, isWanted);
            if (!hero) {
                engine::Log::Warning("No unlockable hero found.");
                continue;
            }
            // Turns a share of the needed runes into the nearest whole number. With 30 runes to
            // unlock, progress from 0.2 to 0.7 gives 6 and 21: the hero holds 21 runes at level 0,
            // and the item reports 15 as received.
            const auto share = [&](float progress) {
                return static_cast<int>(
                    std::nearbyint(progress * static_cast<float>(hero->Definition().runesToUnlock)));
            };
            const int after = share(wanted.newProgress);
            AddRunes(*hero, 0, after, after - share(wanted.previousProgress));
        }
        for (int i = 0; i < config.unlockedHeroes; ++i) {
            // The runes count as spent on the unlocking: the hero stands at level 1 with 0 runes,
            // while the item reports the full number.
            if (Hero* const hero = Take(pool, isUnlockable))
                AddRunes(*hero, 1, 0, hero->Definition().runesToUnlock);
            else
                engine::Log::Warning("No unlockable hero found.");
        }
    }

    void AddFragments(HeroSkin& skin, bool isUnlocked, int fragments, int received) {
        skin.isUnlocked = isUnlocked;
        skin.fragments = std::max(fragments, 0);  // at least 0, because a skin may need only one fragment
        auto& item = Add<player::SkinFragmentReward>();
        item.skin = &skin;
        item.amount = std::max(received, 0);
    }

    void AddSkinRewards(const SkinConfig& config) {
        // One pool serves all three groups below, so a skin is used only once, and earlier groups
        // have the first choice.
        std::vector<HeroSkin*> pool;
        for (const Hero* hero : heroes) {
            for (const auto& skin : hero->skinStorage.GetSkins()) {
                if (!skin->IsDefaultSkin()) pool.push_back(skin.get());
            }
        }
        const auto addTo = [&](int count, const auto& add) {
            for (int i = 0; i < count; ++i) {
                if (HeroSkin* const skin = TakeAny(pool)) add(*skin, skin->Definition()->requiredFragments);
            }
        };
        // If a skin needs 10 fragments, it holds 9 and has received 9, so it had none before. One
        // is still missing, which fits a locked skin.
        addTo(config.discoveredSkins, [&](HeroSkin& skin, int all) { AddFragments(skin, false, all - 1, all - 1); });
        addTo(config.unlockedSkins,
              [&](HeroSkin& skin, int all) { AddFragments(skin, true, 0, RandomBetween(1, all)); });
        // If a skin needs 10 fragments, it holds 9 and has received 8, so it had one before. If it
        // needs only one, the received number comes out as -1, and AddFragments raises it to 0.
        addTo(config.skinFragments, [&](HeroSkin& skin, int all) { AddFragments(skin, false, all - 1, all - 2); });
    }

    // Null if the pool had no spell left. Callers have to test the result before they touch the
    // spell, which is null in the same case.
    player::SpellPointsReward* AddSpellPoints(const std::shared_ptr<match::SpellVO>& spell, int held, int received) {
        if (!spell) {
            engine::Log::Message("All spells used already :(");
            return nullptr;
        }
        spell->spellPoints = held;
        auto& item = Add<player::SpellPointsReward>();
        item.spell = spell;
        item.hero = spell->owner->owner;
        item.spellPoints = received;
        return &item;
    }

    void AddSpellRewards(const SpellConfig& config) {
        std::vector<std::shared_ptr<match::SpellVO>> pool;
        for (const Hero* hero : heroes) {
            const auto& spells = hero->SpellTree().SpellList();
            pool.insert(pool.end(), spells.begin(), spells.end());
        }
        for (int i = 0; i < config.newSpells; ++i) {
            // Takes spells in the order of the heroes, without a shuffle. The test also lets
            // unlocked spells pass, which is why the level is checked before UnlockSpell.
            const auto spell = Take(pool, [](const auto& each) { return !each->IsDefaultSpell(); });
            // Held and received points are equal, so the spell had none before the reward.
            if (auto* const item = AddSpellPoints(spell, config.newSpellPoints, config.newSpellPoints)) {
                spell->paidSpellPoints = 0;
                if (spell->Level() < 1) spell->UnlockSpell();
                item->unlockedSpell = true;
            }
        }
        for (int i = 0; i < config.spells; ++i) {
            // Spells that the loop above has taken are no longer in the pool, so none appears as
            // both new and old.
            const auto spell = Take(pool, [](const auto& each) { return !each->IsLocked(); });
            // Holds one point more than it receives: with 20 spell points it has 21, so one was
            // there before.
            if (auto* const item = AddSpellPoints(spell, config.spellPoints + 1, config.spellPoints)) {
                item->isConvertible = config.allowSpellConversion;
            }
        }
    }

    void AddKeyRewards(int count) {
        // Drawing does not remove a hero, so the same one can get keys twice. Without heroes there
        // is nothing to draw from, and the loop does not run.
        for (int i = 0; i < count && !heroes.empty(); ++i) {
            auto& item = Add<player::HeroKeysReward>();
            item.hero = core::SelectRandomEntry(heroes);
            item.amount = RandomBetween(1, 4);
        }
    }

    void AddEmoteRewards(int count) {
        std::vector<const player::EmoteDefinition*> pool;
        for (const Hero* hero : heroes) {
            for (const player::Emote& emote : hero->emoteStorage.GetEmotes()) pool.push_back(emote.definition);
        }
        if (pool.empty()) return engine::Log::Message("No emotes available!");
        // The emotes stay in the pool, so one can appear more than once.
        for (int i = 0; i < count; ++i) Add<player::EmoteReward>().emote = core::SelectRandomEntry(pool);
    }

    // Not owned: the heroes belong to the user. The list has to be filled before the methods above
    // are called.
    std::vector<Hero*> heroes;
    player::RewardItems rewards;
};

}

std::shared_ptr<player::Reward> Create(const RewardConfig& config, const player::User& user) {
    const auto reward = std::make_shared<player::Reward>();
    reward->definitionId = config.rewardDefinitionId;
    reward->conditionType = config.conditionType;
    // Made before the creator changes the heroes. Both states are equal, so comparing them does
    // not reveal what the reward contains.
    reward->previousProfileState = reward->newProfileState = player::PlayerProfileSnapshot(user);
    Creator creator;
    for (const auto& hero : user.heroStorage.GetHeroes()) creator.heroes.push_back(hero.get());
    creator.AddCurrencyRewards(config.currency);
    creator.AddHeroRewards(config.heroes);
    creator.AddSkinRewards(config.skins);
    creator.AddSpellRewards(config.spells);
    creator.AddKeyRewards(config.heroKeys);
    creator.AddEmoteRewards(config.emotes);
    // In seconds; 0 or less means that the reward has no event pass.
    if (config.eventPassDuration > 0) {
        creator.Add<player::EventPassReward>().duration = engine::TimeSpan::FromSeconds(config.eventPassDuration);
    }
    reward->rewards = std::move(creator.rewards);
    return reward;
}

std::shared_ptr<IRewardIntroFactory> CreateSeasonIntro() {
    const auto season =
        std::make_shared<Event>("", "", EEventTypes::SeasonEvent, true,
                                std::make_shared<SeasonEventData>(5, SeasonEventResult{"Amaryllis", 4321}));
    const player::SeasonResult result{.rank = 7, .score = 1234, .topXPercent = 0.04f};
    const auto& rewards = player::Database().rewardDefinitions;
    const auto chest =
        std::ranges::find(rewards, player::EConditionType::SEASON_END_REWARD, &player::RewardDefinition::conditionType);
    // The first star reads the iterator, and the second follows the pointer to the definition. The
    // database has to hold a definition with the season's condition.
    return std::make_shared<SeasonRewardIntroFactory>(season, result, **chest);
}

}
