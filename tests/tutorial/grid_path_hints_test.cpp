/*
 * Checks when the hand that traces a path over the grid is visible. The fixture instantiates the
 * tutorial controller, the tests send it a path and chain updates by signal, and frames of 0.05 s
 * then let the animation react.
 */
#include "tutorial/grid_path_hints.h"

#include <gtest/gtest.h>

#include "game_classes.h"
#include "match/engine/input_signals.h"
#include "match/engine/spell_chain.h"
#include "match/test_match.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {
namespace {

using core::GlobalContext::GetSignal;
using enum match::EActionTypes;

class GridPathHints : public match::TestMatch, public testing::Test {
protected:
    GridPathHints() { TestMatch::Setup(); }

    // Whether the hand is visible after this action of a player with a chain of this length.
    bool IsShownAfter(match::EActionTypes action, std::size_t chainLength, int player = 0) {
        match::SpellChain chain(players[player]);
        chain.entries.resize(chainLength);
        GetSignal<match::SpellChainUpdatedSignal>().Dispatch(chain, action, 0);
        world.Frames(5, 0.05);
        return hand.IsActive();
    }

    static engine::SceneObject& MakeController() {
        RegisterGameClasses();
        return engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("tutorial/controller"));
    }

    engine::SceneObject& controller = MakeController();
    engine::SceneObject& hand = *controller.Find("GridPath/Hand");
};

TEST_F(GridPathHints, StayUntilTheChainIsASpell) {
    // The hand is still hidden after 8 frames, 0.4 s, and visible after 14, 0.7 s.
    GetSignal<ShowGridPathSignal>().Dispatch({{{1, 1}, {1, 0}, {2, 0}}, 1.5f, 0.5f});
    world.Frames(8, 0.05);
    EXPECT_FALSE(hand.IsActive()) << "It waits first";
    world.Frames(6, 0.05);
    EXPECT_TRUE(hand.IsActive());
    EXPECT_TRUE(IsShownAfter(Select, 1, 1)) << "That was the opponent";
    EXPECT_FALSE(IsShownAfter(Select, 1));
    EXPECT_FALSE(IsShownAfter(LockIn, 0)) << "It waits again";
    world.Frames(10, 0.05);
    EXPECT_TRUE(hand.IsActive());
    EXPECT_FALSE(IsShownAfter(LockIn, 3));
    // The same call brought the hand back above; after a chain of three has been locked in, a
    // whole second passes without it.
    IsShownAfter(LockIn, 0);
    world.Frames(20, 0.05);
    EXPECT_FALSE(hand.IsActive());
}

// The paths are empty, one cell and the same cell twice, so none has any length. Visibility is
// checked after the last of them; the first two just have to run for 3 s each.
TEST_F(GridPathHints, MayStandOnOneCell) {
    for (const std::vector<match::GridCoordinates>& cells :
         {std::vector<match::GridCoordinates>{}, {{1, 1}}, {{1, 1}, {1, 1}}}) {
        GetSignal<ShowGridPathSignal>().Dispatch({cells});
        world.Frames(60, 0.05);
    }
    EXPECT_TRUE(hand.IsActive());
}

}
}
