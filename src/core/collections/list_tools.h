#pragma once

#include <algorithm>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/random.h"
#include "engine/world.h"

namespace quintara::core {

// The first index of an equal element, or -1.
template<class T> int GetIndex(const std::vector<T>& list, const std::type_identity_t<T>& element) {
    const auto found = std::ranges::find(list, element);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

// The first element that passes, or T's default.
template<class T, class Predicate> T Find(const std::vector<T>& list, Predicate&& predicate) {
    const auto found = std::ranges::find_if(list, predicate);
    return found == list.end() ? T() : *found;
}

// Splits a text at each delimiter and converts the pieces; an empty text is one empty piece.
template<class Converter> auto Parse(std::string_view text, char delimiter, Converter&& converter) {
    std::vector<std::decay_t<decltype(converter(text))>> list;
    for (;;) {
        const auto end = text.find(delimiter);
        list.push_back(converter(text.substr(0, end)));
        if (end == text.npos) return list;
        text.remove_prefix(end + 1);
    }
}

// Each place swaps with any other one, so some orders are likelier than others; Random::Shuffle is fair.
template<class T> void Shuffle(std::vector<T>& list) {
    auto& random = engine::The<engine::Random>();
    const int count = static_cast<int>(list.size());
    for (int i = count - 1; i >= 0; --i) std::swap(list[i], list[random.Int(0, count)]);
}

// For looks, not for a match: any entry but the excluded one, unless there is no other. An empty list gives T's
// default.
template<class T> T SelectRandomEntry(const std::vector<T>& list, int exclusion = -1) {
    const int count = static_cast<int>(list.size());
    if (count == 0) return T();
    auto& random = engine::The<engine::Random>();
    if (count == 1 || exclusion < 0 || exclusion >= count) return list[random.Int(0, count)];
    const int picked = random.Int(0, count - 1);
    return list[picked < exclusion ? picked : picked + 1];
}
template<class T> T SelectRandomEntry(const std::vector<T>& list, const std::type_identity_t<T>& exclusion) {
    return SelectRandomEntry(list, GetIndex(list, exclusion));
}

}
