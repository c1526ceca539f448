/*
 * Makes rewards and dialog contexts for the tests of this folder. SampleReward lists plain
 * amounts, MadeUpReward has the dummy creator build items for the local user, and ContextWith puts
 * either of them into a context for the rewards dialog.
 */
#pragma once

#include "cheats/debug/dummy_reward_creator.h"
#include "match/spells/owned_spell.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero.h"

namespace quintara::meta {

// Items keep the given order, and equal types are not merged. An empty list gives a reward without
// items.
inline std::shared_ptr<player::Reward> SampleReward(
    std::initializer_list<std::pair<player::ERewardType, int>> amounts) {
    const auto reward = std::make_shared<player::Reward>();
    for (const auto& [type, amount] : amounts) {
        const auto item = std::make_shared<player::SimpleValueReward>();
        item->rewardType = type;
        item->value = amount;
        reward->rewards.push_back(item);
    }
    return reward;
}

// Fits the local user, who gets all heroes when he has none.
inline std::shared_ptr<player::Reward> MadeUpReward(const cheats::DummyRewardCreator::RewardConfig& config) {
    player::User& user = player::LocalUser();
    // Heroes that a test has already set up are left as they are.
    if (user.heroStorage.GetHeroes().empty()) {
        std::vector<std::shared_ptr<player::Hero>> heroes;
        for (const auto* character : player::Database().characterDatabase.characters) {
            if (!character->isNpc) heroes.push_back(std::make_shared<player::Hero>("", character));
        }
        for (const auto& hero : heroes) {
            for (const auto& spell : hero->SpellTree().SpellList()) {
                // Default spells are unlocked by hand, as heroes built from their definition alone
                // have not been through the backend.
                if (spell->IsDefaultSpell()) spell->UnlockSpell();
            }
        }
        user.heroStorage.SetHeroes(std::move(heroes));
    }
    return cheats::DummyRewardCreator::Create(config, user);
}

// Null: still to come.
inline std::shared_ptr<RewardsDialogContext> ContextWith(std::shared_ptr<player::Reward> reward) {
    const auto context = std::make_shared<RewardsDialogContext>();
    // For null the promise stays open, and the test can settle or reject it later through the
    // context.
    if (reward) context->rewardPromise.Resolve(std::move(reward));
    return context;
}

}
