#pragma once

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

#include "core/common/subtractive_random.h"

namespace quintara::core {

// A bag of items to pick from. With a seed, the picks are the same on every device.
template<class T> class Randomizer {
public:
    Randomizer() = default;
    explicit Randomizer(std::vector<T> items) : items(std::move(items)) {}

    int Seed() const { return seed.value_or(0); }
    // Begins the sequence of the seed; the seed that is set already changes nothing.
    void SetSeed(int newSeed) {
        if (seed == newSeed) return;
        seed = newSeed;
        random = SubtractiveRandom(newSeed);
    }

    int ItemCount() const { return static_cast<int>(items.size()); }
    void AddItem(T item) { items.push_back(std::move(item)); }
    void AddItems(const std::vector<T>& added) { items.insert(items.end(), added.begin(), added.end()); }
    void RemoveItem(const T& item) {
        const auto found = std::find(items.begin(), items.end(), item);
        if (found != items.end()) items.erase(found);
    }

    // An empty bag gives T's default and uses up no random number.
    T GetRandom() { return items.empty() ? T() : items[random.Next(0, ItemCount())]; }
    T GetRandomAndRemove() {
        T item = GetRandom();
        RemoveItem(item);
        return item;
    }
    // Uses up one random number for each item.
    void Shuffle() {
        for (int left = ItemCount(); left > 0; --left) {
            const int picked = random.Next(left);
            std::swap(items[picked], items[left - 1]);
        }
    }

private:
    std::optional<int> seed;
    std::vector<T> items;
    SubtractiveRandom random;
};

}
