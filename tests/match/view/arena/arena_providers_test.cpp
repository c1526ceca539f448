/*
 * Checks that the arena follows from the players' seeds, whatever their order.
 */
#include "match/view/arena/arena_providers.h"

#include <gtest/gtest.h>

#include "match/test_match.h"
#include "player/area_definitions.h"

namespace quintara::match {

TEST(ArenaProviders, ChooseTheSameArenaOnAllDevices) {
    player::AreaDefinition area;
    for (int i = 0; i < 20; ++i) area.arenas.emplace_back("arena" + std::to_string(i));
    const DefinedAreaArenaProvider provider(&area);
    // The ids must change before Setup, which creates the players from them.
    const auto choose = [&](int firstSeed, int secondSeed) {
        TestMatch match;
        match.first->id = firstSeed;  // which is his seed, too
        match.second->id = secondSeed;
        match.Setup();
        return provider.GetArenaAssetPath().RuntimeKey();
    };
    EXPECT_EQ(choose(7, 12), choose(12, 7));
    EXPECT_EQ(choose(1, 12), choose(7, 12)) << "the highest seed decides";
    std::set<std::string> arenas;
    for (int seed = 2; seed < 20; ++seed) arenas.insert(choose(1, seed));
    // Several of the 18 seeds may share an arena, but they must not all crowd into a few.
    EXPECT_GT(arenas.size(), 5u);
}

}
