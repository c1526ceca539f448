#pragma once

#include <memory>
#include <vector>

#include "engine/callback.h"

namespace quintara::engine {

namespace detail {

// Callbacks that may change the list, or destroy its owner, while they are called: whoever walks the list holds it,
// and a change then makes a new one.
class SharedCallbacks {
public:
    using List = std::vector<AnyCallback>;

    std::shared_ptr<const List> Hold() const { return list; }
    std::size_t Size() const { return list ? list->size() : 0; }

    bool Contains(const AnyCallback& callback) const;
    void Add(AnyCallback callback);
    void RemoveLast(const AnyCallback& callback);
    void Clear();

private:
    List& Own();

    std::shared_ptr<List> list;
};

}

// Callbacks that are called as often as they were added; one removal takes out one. See Signal for the other kind.
// Who is added during a call is called from the next one on; who is removed is still called this time.
template<class... A> class CallbackList {
public:
    void Add(Callback<A...> callback) { callbacks.Add(std::move(callback)); }
    void Remove(const Callback<A...>& callback) { callbacks.RemoveLast(callback); }
    void Clear() { callbacks.Clear(); }
    std::size_t Size() const { return callbacks.Size(); }

    void operator()(Passed<A>... arguments) const {
        const auto held = callbacks.Hold();  // a callback may destroy this list
        if (!held) return;
        for (const auto& callback : *held) callback.template Call<A...>(arguments...);
    }

private:
    detail::SharedCallbacks callbacks;
};

}
