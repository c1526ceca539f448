#pragma once

#include <concepts>
#include <functional>

#include "core/messaging/global_context.h"
#include "engine/log.h"

namespace quintara::match {

// Calls the handler with the arguments, or without them if it doesn't take any.
template<class View, class F, class... A> void Tell(View* view, const F& handler, A&&... arguments) {
    if constexpr (std::invocable<const F&, View*, A...>)
        std::invoke(handler, view, arguments...);
    else
        std::invoke(handler, view);
}

// Logs exceptions of the handler, because an exception inside a match signal would end the match.
template<class View, class F> auto Guarded(View* view, F handler) {
    return engine::Bind(view, [view, handler](auto&&... arguments) {
        try {
            Tell(view, handler, arguments...);
        } catch (const std::exception& exception) {
            engine::Log::Exception(exception, engine::SimpleName<View>());
        }
    });
}

// Adds a listener to a signal of the match. It is called until the view is destroyed:
//
//     Hear<PlayerLeveledUpSignal>(this, &LevelUpPopupProjector::OnPlayerLeveledUp);
template<class Signal, class View, class F> void Hear(View* view, F handler) {
    core::GlobalContext::GetSignal<Signal>().AddListener(Guarded(view, std::move(handler)));
}

}
