/*
 * Checks the service that keeps the menu's states, without starting the game. States are added by
 * reference, each real change sends a signal, and a query combines classes that must be present,
 * or absent, with optional predicates.
 */
#include "meta/menu/menu_states.h"

#include <gtest/gtest.h>

#include "core/messaging/global_context.h"
#include "engine/test_world.h"

namespace quintara::meta {
namespace {

struct NumberedState : IMenuState {
    explicit NumberedState(int number) : number(number) {}
    std::string Name() const override { return "Numbered"; }
    int number;
};

TEST(MenuStates, AreAskedForByClassAndPredicate) {
    TestWorld world;
    MenuStateService service;
    int changes = 0;
    core::GlobalContext::GetSignal<MenuStatesChangedSignal>().AddListener([&] { ++changes; });
    NumberedState one(1), two(2), absent(3);
    MapTransitionState transition;
    for (IMenuState* state : std::initializer_list<IMenuState*>{&one, &two, &one, &transition})
        service.AddState(*state);
    service.RemoveState(absent);
    // Five calls make three changes: adding "one" again and removing a state that was not there
    // send nothing.
    EXPECT_EQ(changes, 3);
    // With two states of a class the one added first is returned.
    EXPECT_EQ(service.GetState<NumberedState>(), &one);

    const auto numbered = [](int number) { return [=](const NumberedState& state) { return state.number == number; }; };
    // An empty query is true. The transition also counts as an IAuthorityState, which makes the
    // second case true and the fifth false.
    const std::pair<MenuStateQuery, bool> cases[] = {
        {MenuStateQuery(), true},
        {MenuStateQuery().With<NumberedState>(numbered(2)).With<IAuthorityState>(), true},
        {MenuStateQuery().With<NumberedState>(numbered(3)), false},
        {MenuStateQuery().With<NumberedState>().With<MainMenuState>(), false},
        {MenuStateQuery().With<NumberedState>().Without<IAuthorityState>(), false},
        {MenuStateQuery().Without<TutorialState>(), true},
    };
    for (const auto& c : cases) EXPECT_EQ(service.Query(c.first), c.second) << &c - cases;
}

}
}
