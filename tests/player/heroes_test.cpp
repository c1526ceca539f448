/*
 * Follows a hero through levels, health, rank and skins, and checks how the player's collection
 * picks the active one. The heroes come from PlayerWorld: MakeHero gives one that stands outside
 * the collection, while AddHero also puts it into the user's storage. Several tests rest on that
 * difference, since a hero or skin from elsewhere must be refused even when it has the same
 * character. Skin changes are followed through the update signal and through the requests caught
 * by a held connection.
 */
#include "player/hero.h"

#include <gmock/gmock.h>

#include "backend/requests/held_connection.h"
#include "engine/recorded_log.h"
#include "player/player_world.h"
#include "player/shared/match_categories.h"

namespace quintara::player {
namespace {

using core::GlobalContext::GetSignal;
using testing::ElementsAre;

class HeroTest : public testing::Test, public PlayerWorld {};

TEST_F(HeroTest, ReachesOneLevelAtATime) {
    const auto hero = MakeHero();
    hero->level = 0;
    // The rows build on each other. The levels cost 100 and 200, and a call gains at most one
    // level: 350 at level 1 pays 100 and leaves 250, which is 250 / 200 = 1.25 of the next. Adding
    // 0 then takes the waiting level and leaves 50. Level 3 is the last, so progress stays at 1
    // while experience still adds up.
    const struct {
        int xp, level, xpLeft;
        float progress;
    } steps[] = {
        {0, 1, 0, 0},
        {350, 2, 250, 1.25f},
        {0, 3, 50, 1},
        {10, 3, 60, 1},
    };
    EXPECT_EQ(hero->GetLevelProgress(), 0);
    for (const auto& step : steps) {
        hero->AddXp(step.xp);
        EXPECT_EQ(hero->level, step.level);
        EXPECT_EQ(hero->xp, step.xpLeft);
        EXPECT_EQ(hero->GetLevelProgress(), step.progress);
    }
}

TEST_F(HeroTest, GetsAFifthMoreHitPointsWithEachLevel) {
    // Health is 1000 * 1.2^(level - 1) with the fraction cut off, so level 5 has 2073 from 2073.6.
    // Levels below 1 count as 1. For a huge level the result stops at 2147483520, the largest
    // float that still fits into an int.
    const std::pair<int, int> cases[] = {{-1, 1000}, {0, 1000}, {1, 1000},
                                         {2, 1200},  {4, 1728},  // 1727 in double precision
                                         {5, 2073},  {6, 2488}, {2'000'000'000, 2147483520}};
    for (const auto& [level, hitPoints] : cases) {
        EXPECT_EQ(MakeHero()->Definition().GetHealthPoints(level), hitPoints) << level;
    }
}

TEST_F(HeroTest, HasTheRankOfItsRating) {
    MatchCategoryDatabase categories;
    for (const int ranking : {1, 2, 3}) {
        auto& category = MakeDefinition<MatchCategoryDefinition>(ranking);
        category.ranking = ranking;
        category.minElo = ranking * 100;
        categories.matchCategoryDefinitions.push_back(&category);
    }
    // The database keeps a pointer to this local object, which must therefore outlive the calls to
    // Rank below.
    database.matchCategoryDatabase = &categories;
    const auto hero = MakeHero();
    // The categories begin at 100, 200 and 300. A rating belongs to the highest one whose minimum
    // it reaches, the minimum included, and a rating below them all still has the first rank.
    for (const auto& [elo, rank] : {std::pair(0, 1), {199, 1}, {200, 2}, {5000, 3}}) {
        hero->elo = elo;
        EXPECT_EQ(hero->Rank(), rank) << elo;
    }
}

TEST_F(HeroTest, PlaysWhenItIsUnlockedAndChosen) {
    HeroStorage& heroes = user.heroStorage;
    const auto locked = AddHero(7), other = AddHero(8);
    locked->level = 0;
    EXPECT_TRUE(locked->IsActive()) << "the first one";
    heroes.SetActiveHero(MakeHero(8).get());
    EXPECT_TRUE(locked->IsActive()) << "that was not one of them";
    // 8 is accepted. 7 is refused because its level is 0, and 99 because there is no such hero, so
    // 8 stays active.
    heroes.SetActiveHero(8);
    heroes.SetActiveHero(7);
    heroes.SetActiveHero(99);
    EXPECT_EQ(heroes.ActiveHero(), other.get());
    EXPECT_EQ(heroes.UnlockedHeroCount(), 1);
}

TEST_F(HeroTest, ANewCollectionHasAllHeroesForPlayers) {
    // The new definition is a copy of hero 7, tree, levels and skins included, so that isNpc is
    // what keeps it out of the collection.
    const auto add = [&](int id) -> CharacterDefinition& {
        auto& character = MakeDefinition<CharacterDefinition>(id);
        character = *database.characterDatabase.GetCharacter(7);
        return character;
    };
    UserDefinition setup;
    setup.startHero = database.characterDatabase.GetCharacter(8);
    database.userSetup = &setup;
    auto& boss = add(20);
    boss.isNpc = true;
    database.characterDatabase.characters.push_back(&boss);
    std::vector<std::pair<std::string, int>> heroes;
    for (const auto& hero : database.characterDatabase.GenerateUnlockedCharacters()) {
        heroes.emplace_back(hero->id, hero->level);
    }
    // Hero 8 was chosen as the start hero and comes first, at level 1, although hero 7 precedes it
    // in the database. Hero 7 follows at level 0, and the boss is missing.
    EXPECT_THAT(heroes, ElementsAre(std::pair("StartHero", 1), std::pair("", 0)));
}

TEST_F(HeroTest, ChangesItsSkin) {
    const auto connection = backend::HeldConnection::Bind();
    int updates = 0;
    GetSignal<HeroUpdatedSignal>().AddListener([&](const Hero&) { ++updates; });
    const auto hero = AddHero();
    HeroSkinStorage& skins = hero->skinStorage;
    HeroSkin& skin = *skins.GetSkin(71);
    EXPECT_FALSE(skin.ActivateSkin());
    skin.isUnlocked = true;
    EXPECT_FALSE(MakeHero()->skinStorage.SetActiveSkin(&skin)) << "it is another hero's";
    EXPECT_TRUE(skin.ActivateSkin());
    EXPECT_TRUE(skin.ActivateSkin());
    // Both activations succeed and the signal is heard twice, but a single request is sent:
    // choosing the skin that is already active does not reach the backend again.
    EXPECT_EQ(updates, 2);
    EXPECT_THAT(connection->TakeSent(), ElementsAre(R"(hero/setskin {"valueOne":"","valueTwo":71})"));

    // The data names 99 as the active skin, which the hero does not have, so the default skin
    // takes over even though 71 is unlocked. Loading data raises no update signal.
    skins.SetData({71}, {}, 99);
    EXPECT_EQ(hero->ActiveSkin(), skins.DefaultSkin());
    EXPECT_THAT(skins.GetUnlockedSkinIds(), ElementsAre(71));
    EXPECT_EQ(updates, 2);
}

TEST_F(HeroTest, SkinsShowWhatThePlayerHasOfThem) {
    const auto hero = AddHero();
    HeroSkin& skin = *hero->skinStorage.GetSkin(71);
    auto& definition = const_cast<SkinDefinition&>(*skin.Definition());
    definition.requiredFragments = 10;
    definition.pricePerFragment = 50;
    user.credits.SetAmount(100);
    const auto states = [&] { return std::pair(skin.GetState(), hero->ActiveSkin().GetState()); };
    EXPECT_EQ(states(), std::pair(ESkinStates::NotFound, ESkinStates::Active));
    EXPECT_FALSE(skin.CanFragmentsBePurchased());
    skin.fragments = 3;
    EXPECT_EQ(skin.GetState(), ESkinStates::Locked);
    EXPECT_EQ(skin.RemainingFragments(), 7);
    // Two fragments cost 2 * 50 = 100, which is all the player has; a third would make it 150.
    EXPECT_TRUE(skin.CanFragmentsBePurchased(2));
    EXPECT_FALSE(skin.CanFragmentsBePurchased(3));
    skin.isUnlocked = true;
    EXPECT_EQ(skin.GetState(), ESkinStates::Unlocked);
    // A hero at level 0 hides the state of its skins: the unlocked one and the active one both
    // count as not found.
    hero->level = 0;
    EXPECT_EQ(states(), std::pair(ESkinStates::NotFound, ESkinStates::NotFound));
}

}
}
