/*
 * Copies the authored entries into game actions, sends them together in one request and logs
 * whether it succeeded.
 */
#include "cheats/debug/game_action_debugger.h"

#include "engine/log.h"
#include "meta/events/event_requests.h"

namespace quintara::cheats {

void GameActionDebugger::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::actionType, &Entry::count, &Entry::parameters>();
}

void GameActionDebugger::Describe(engine::Description<GameActionDebugger>& d) {
    d.Base<Component>().Fields<&GameActionDebugger::actions>().Call<&GameActionDebugger::SendAction>("SendAction");
}

void GameActionDebugger::SendAction() {
    std::vector<player::GameAction> sent;
    for (const Entry& entry : actions) sent.push_back({entry.actionType, entry.count, entry.parameters});
    // The callbacks capture nothing, so they don't depend on this component still existing when
    // the answer arrives. On failure, the exception's text is logged.
    meta::CaptureGameActionRequest::SendRequest(sent, true)
        .Done([] { engine::Log::Message("DONE!"); },
              [](const std::exception& failure) { engine::Log::Error(failure.what()); });
}

}
