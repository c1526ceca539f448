#pragma once

#include <memory>
#include <vector>

#include "engine/callback.h"

namespace quintara::engine {

namespace detail {

// A list of callbacks that may be changed or destroyed while they are called. A caller holds the list during its loop,
// and a change in the meantime makes a copy.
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

// Calls each callback as often as it was added, and Remove takes out one of them. Signal differs in this. A callback
// that is added during a call is not called until the next one; one that is removed is still called this time.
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
