/*
 * The check decides only about the wait of one frame; the callback follows either way.
 */
#include "core/common/delegate_routine.h"

namespace quintara::core {

engine::Routine DelegateRoutine(engine::Callback<> callback, std::function<bool()> checkAction) {
    const bool isReady = checkAction();
    if (!isReady) co_await engine::NextFrame();
    callback();
}

}
