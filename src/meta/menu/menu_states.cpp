/*
 * Keeps the list of present states and evaluates queries on it. A change signal goes out only if
 * the list really changed, so repeated calls to add or remove have no effect.
 */
#include "meta/menu/menu_states.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::meta {

bool MenuStateQuery::IsFulfilled(const std::vector<IMenuState*>& states) const {
    const auto isPresent = [&](const Entry& matches) { return std::ranges::any_of(states, matches); };
    // A query without entries is fulfilled by any list, even an empty one.
    return std::ranges::none_of(forbiddenStates, isPresent) && std::ranges::all_of(requiredStates, isPresent);
}

void MenuStateService::AddState(IMenuState& state) {
    if (std::ranges::find(currentStates, &state) != currentStates.end()) return;
    currentStates.emplace_back(&state);
    core::Logger<MenuStateService>().LogInfo("Added: {0}", state.Name());
    // Dispatched last, so that listeners which query the service already see the new list.
    core::GlobalContext::GetSignal<MenuStatesChangedSignal>().Dispatch();
}

void MenuStateService::RemoveState(IMenuState& state) {
    if (std::erase(currentStates, &state) == 0) return;
    core::Logger<MenuStateService>().LogInfo("Removed: {0}", state.Name());
    core::GlobalContext::GetSignal<MenuStatesChangedSignal>().Dispatch();
}

std::vector<IMenuState*> MenuStateService::GetStates() const {
    std::vector<IMenuState*> states;
    for (const auto& state : currentStates) {
        // References that have become empty are skipped, so callers get no null pointers.
        if (state) states.push_back(state.Get());
    }
    return states;
}

}
