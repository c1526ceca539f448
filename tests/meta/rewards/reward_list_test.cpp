/*
 * Builds a reward list from two templates written as JSON and checks how it hands out cells: one
 * for each type, kept for later requests, and placed into the containers in order until they are
 * full. The state of the animator reveals how many cells the layout counts.
 */
#include "meta/rewards/reward_list.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::meta {
namespace {

TEST(RewardList, HasOneCellForEachTypeAsLongAsThereArePlaces) {
    TestWorld world;
    // The templates name these classes, so they are registered before anything is loaded.
    engine::Classes::Register<RewardCell, RewardCellFactory, RewardList>();
    TestAssets files;
    files.Write("cell.json", R"({"name": "Cell", "components": [{"type": "RewardCell"}]})");
    // Three types have a cell template but there are two containers, so one type has to go
    // without.
    files.Write("list.json", R"({"name": "List", "components": [
        {"type": "RewardCellFactory", "rendererPrefabs": {"SOFT_CURRENCY": "cell", "CREDITS": "cell", "EMOTE": "cell"}},
        {"type": "RewardList", "animator": "@List", "cellFactory": "@List", "containers": ["@First", "@Second"]},
        {"type": "Animator", "graph": {"type": "AnimatorGraph", "layers": [{"states": [
            {"name": "RewardList_1"}, {"name": "RewardList_2"}]}]}}],
        "children": [{"name": "First"}, {"name": "Second"}]})");
    const auto& original = engine::The<engine::Assets>().LoadTemplate("list");
    auto& list = engine::Instantiate(*original.Get<RewardList>());
    const auto shows = [&](const char* state) {
        list.UpdateLayout(false);
        return list.Object().Get<engine::Animator>()->CurrentStateHash() == engine::StateHash(state);
    };

    using enum player::ERewardType;
    world.Frames(1);
    EXPECT_TRUE(shows("RewardList_1"));
    EXPECT_EQ(list.GetCell(HERO_KEYS), nullptr) << "has no template";
    const RewardCell* const gold = list.GetCell(SOFT_CURRENCY);
    EXPECT_EQ(list.GetCell(SOFT_CURRENCY), gold);
    // Credits land in the second container, which shows that neither the type without a template
    // nor the repeated request for gold has used up a place.
    EXPECT_EQ(list.GetCell(CREDITS)->Object().Parent()->name, "Second");
    EXPECT_TRUE(shows("RewardList_2"));
    EXPECT_EQ(list.GetCell(EMOTE), nullptr) << "has no place";
}

}
}
