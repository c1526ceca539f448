#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/callback.h"

namespace quintara::engine {

namespace detail {

// Callbacks that may change the list, or destroy its owner, while they are called: whoever walks the list holds it,
// and a change then makes a new one.
template<class... A> class SharedCallbacks {
public:
    using List = std::vector<Callback<A...>>;

    std::shared_ptr<const List> Hold() const { return list; }
    std::size_t Size() const { return list ? list->size() : 0; }
    auto begin() const { return list ? list->begin() : typename List::const_iterator(); }
    auto end() const { return list ? list->end() : typename List::const_iterator(); }

    bool Contains(const Callback<A...>& callback) const { return std::find(begin(), end(), callback) != end(); }
    void Add(Callback<A...> callback) {
        List& own = Own();
        std::erase_if(own, [](const auto& each) { return !each.IsAlive(); });
        own.push_back(std::move(callback));
    }
    bool RemoveLast(const Callback<A...>& callback) {
        if (!Contains(callback)) return false;
        List& own = Own();
        own.erase(std::find(own.rbegin(), own.rend(), callback).base() - 1);
        return true;
    }
    void Clear() {
        if (Size() > 0) Own().clear();
    }

private:
    List& Own() {
        if (!list) {
            list = std::make_shared<List>();
        } else if (list.use_count() > 1) {
            list = std::make_shared<List>(*list);
        }
        return *list;
    }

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
        for (const auto& callback : *held) callback(arguments...);
    }

private:
    detail::SharedCallbacks<A...> callbacks;
};

}
