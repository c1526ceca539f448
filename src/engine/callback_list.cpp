/*
 * Changes a shared list of callbacks by copy on write, so a loop that holds the list keeps seeing
 * its old items.
 */
#include "engine/callback_list.h"

#include <algorithm>

namespace quintara::engine::detail {

bool SharedCallbacks::Contains(const AnyCallback& callback) const {
    return list && std::find(list->begin(), list->end(), callback) != list->end();
}

void SharedCallbacks::Add(AnyCallback callback) {
    List& own = Own();
    // Dead callbacks are dropped here, so they don't pile up.
    std::erase_if(own, [](const auto& each) { return !each.IsAlive(); });
    own.push_back(std::move(callback));
}

void SharedCallbacks::RemoveLast(const AnyCallback& callback) {
    if (!Contains(callback)) return;
    List& own = Own();
    // base() is one past the found item: in [a, b, a] it is 3 for the last a, so index 2 goes.
    own.erase(std::find(own.rbegin(), own.rend(), callback).base() - 1);
}

void SharedCallbacks::Clear() {
    if (Size() > 0) Own().clear();
}

SharedCallbacks::List& SharedCallbacks::Own() {
    if (!list) {
        list = std::make_shared<List>();
    } else if (list.use_count() > 1) {
        list = std::make_shared<List>(*list);
    }
    return *list;
}

}
