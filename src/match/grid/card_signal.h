#pragma once

#include <memory>

#include "engine/signal.h"

namespace quintara::match {

// A signal that allocates its listener list only when somebody listens. A match creates hundreds of cards with a dozen
// signals each, and nearly all of them have no listeners.
template<class... A> class CardSignal {
public:
    void AddListener(engine::Callback<A...> listener) {
        if (!signal) signal = std::make_unique<engine::Signal<A...>>();
        signal->AddListener(std::move(listener));
    }
    void RemoveListener(const engine::Callback<A...>& listener) {
        if (signal) signal->RemoveListener(listener);
    }
    void ClearListeners() {
        if (signal) signal->ClearListeners();
    }
    void Dispatch(engine::Passed<A>... arguments) {
        if (signal) signal->Dispatch(arguments...);
    }

private:
    std::unique_ptr<engine::Signal<A...>> signal;
};

}
