#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "core/modifiers/modifier.h"

namespace quintara::core {

// Applies the modifiers with the highest priority first, and equal ones in the order of adding.
template<class T> class PrioritizedCompositeModifier : public IModifier<T> {
public:
    void Add(std::shared_ptr<IModifier<T>> modifier, int priority) {
        const auto lower = std::ranges::find_if(entries, [&](const Entry& e) { return e.priority < priority; });
        entries.insert(lower, {std::move(modifier), priority});
    }
    // Takes out the first of equal ones.
    void Remove(const std::shared_ptr<IModifier<T>>& modifier) {
        const auto found = std::ranges::find(entries, modifier, &Entry::modifier);
        if (found != entries.end()) entries.erase(found);
    }

    T Modify(T value) override {
        for (const auto& entry : entries) value = entry.modifier->Modify(value);
        return value;
    }

private:
    struct Entry {
        std::shared_ptr<IModifier<T>> modifier;
        int priority;
    };
    std::vector<Entry> entries;
};

// Holds one modifier for each key, and applies them in the order of the keys.
template<class TKey, class TValue> class KeyedCompositeModifier : public IModifier<TValue> {
public:
    void Set(const TKey& key, std::shared_ptr<IModifier<TValue>> modifier) { entries[key] = std::move(modifier); }
    void Remove(const TKey& key) { entries.erase(key); }

    TValue Modify(TValue value) override {
        for (const auto& [key, modifier] : entries) value = modifier->Modify(value);
        return value;
    }

private:
    std::map<TKey, std::shared_ptr<IModifier<TValue>>> entries;
};

}
