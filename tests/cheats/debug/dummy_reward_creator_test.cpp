/*
 * Checks that the dummy rewards not only describe progress but also change the user to match it,
 * using a small hand-made database with one hero and one extra skin.
 */
#include "cheats/debug/dummy_reward_creator.h"

#include <gtest/gtest.h>

#include "player/player_world.h"
#include "player/shared/match_categories.h"
#include "player/shared/reward.h"

namespace quintara::cheats {
namespace {

TEST(DummyRewardCreator, ChangesTheUserToFitTheReward) {
    player::PlayerWorld world;
    player::MatchCategoryDatabase ranks;
    ranks.matchCategoryDefinitions = {&MakeDefinition<player::MatchCategoryDefinition>(1)};
    world.database.matchCategoryDatabase = &ranks;
    auto& skin = MakeDefinition<player::SkinDefinition>(91);
    skin.requiredFragments = 1;
    auto& character = MakeDefinition<player::CharacterDefinition>(9);
    character.spellTree = &world.tree;
    character.levelDefinition = &world.levels;
    character.defaultSkin = &MakeDefinition<player::SkinDefinition>(90);
    character.skins = {&skin};
    character.runesToUnlock = 50;
    world.database.characterDatabase.characters.push_back(&character);
    const auto hero = world.AddHero(9);

    DummyRewardCreator::RewardConfig config;
    // With 50 runes to unlock, 0.25 stands for 12 runes and 0.5 for 25. The reward is the
    // difference, 13, and the hero ends at 25, which is below 50 and so still locked.
    config.heroes.unlockingHeroes = {{.hero = &character, .previousProgress = 0.25f, .newProgress = 0.5f}};
    // Asks for more skins than the hero has to offer; the surplus is dropped.
    config.skins.discoveredSkins = 2;
    const auto reward = DummyRewardCreator::Create(config, world.user);

    ASSERT_EQ(reward->rewards.size(), 2u) << "there is one skin to discover";
    EXPECT_EQ(dynamic_cast<const player::HeroRunesReward&>(*reward->rewards[0]).runes, 13) << "12.5 is rounded to 12";
    EXPECT_EQ(hero->runes.Value(), 25);
    EXPECT_TRUE(hero->IsLocked());
    // A skin that is merely discovered comes with no fragments, although it requires one.
    EXPECT_EQ(dynamic_cast<const player::SkinFragmentReward&>(*reward->rewards[1]).amount, 0);
}

}
}
