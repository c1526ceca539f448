#pragma once

#include <utility>

#include "core/messaging/game_context.h"

namespace quintara::match {

// Binds a function to a signal for as long as the match.
template<class Signal, class F> void BindSignal(core::ContextBinder& binder, F&& function) {
    binder.GetSignalBinder().Bind(core::GlobalContext::GetSignal<Signal>(), std::forward<F>(function));
}

}
