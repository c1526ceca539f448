#pragma once

#include <utility>

#include "core/messaging/game_context.h"

namespace quintara::core {

// Binds a function to a signal for as long as the context is installed.
template<class Signal, class F> void BindSignal(ContextBinder& binder, F&& function) {
    binder.GetSignalBinder().Bind(GlobalContext::GetSignal<Signal>(), std::forward<F>(function));
}

}
