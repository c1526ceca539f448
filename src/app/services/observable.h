#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "engine/signal.h"

namespace quintara::app {

// A value that notifies its listeners of each assignment, even of an equal value, with the old and the new value.
template<class T> class Observable {
public:
    explicit Observable(const std::string& name, T value = {}) : listeners("OBS-" + name), value(std::move(value)) {}

    const T& Value() const { return value; }
    void SetValue(T newValue) {
        const T oldValue = std::exchange(value, newValue);
        listeners.Dispatch(oldValue, newValue);
    }

    // Const, so that code with read access can also subscribe.
    void Subscribe(engine::Callback<T, T> listener) const { listeners.AddListener(std::move(listener)); }
    void Unsubscribe(const engine::Callback<T, T>& listener) const { listeners.RemoveListener(listener); }
    void Dispose() { listeners.Dispose(); }  // nobody can subscribe afterwards

    friend bool operator==(const Observable& observable, const T& other) { return observable.value == other; }

private:
    mutable engine::Signal<T, T> listeners;
    T value{};
};

// A list that notifies its listeners of each added or removed element, but not when it is replaced as a whole.
template<class T> class ObservableList {
public:
    explicit ObservableList(const std::string& name)
        : listenersOnAdd("OBS-List-Add-" + name),
          listenersOnRemove("OBS-List-Remove-" + name) {}

    const std::vector<T>& Value() const { return value; }
    void SetValue(std::vector<T> newValue) { value = std::move(newValue); }

    void Add(T element) {
        value.push_back(element);
        listenersOnAdd.Dispatch(element);
    }
    // Removes the first equal element. The listeners are called even if there was none.
    bool Remove(T element) {
        const auto found = std::find(value.begin(), value.end(), element);
        const bool wasThere = found != value.end();
        if (wasThere) value.erase(found);
        listenersOnRemove.Dispatch(element);
        return wasThere;
    }
    void Clear() {
        for (auto i = value.size(); i > 0; --i) {  // a listener may change the list
            if (i <= value.size()) Remove(value[i - 1]);
        }
    }

    void SubscribeOnAdd(engine::Callback<T> listener) { listenersOnAdd.AddListener(std::move(listener)); }
    void UnsubscribeOnAdd(const engine::Callback<T>& listener) { listenersOnAdd.RemoveListener(listener); }
    void SubscribeOnRemove(engine::Callback<T> listener) { listenersOnRemove.AddListener(std::move(listener)); }
    void UnsubscribeOnRemove(const engine::Callback<T>& listener) { listenersOnRemove.RemoveListener(listener); }
    void Dispose() {
        listenersOnAdd.Dispose();
        listenersOnRemove.Dispose();
    }

private:
    std::vector<T> value;
    engine::Signal<T> listenersOnAdd, listenersOnRemove;
};

}
