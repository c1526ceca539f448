/*
 * Converts a list item by item, keeping its order; an empty list gives an empty one.
 */
#pragma once

#include <functional>
#include <ranges>
#include <type_traits>
#include <vector>

namespace quintara::backend::NetworkParser {

// Returns a new list with all items converted.
template<class List, class Convert> auto ParseList(const List& list, const Convert& convert) {
    using Item = std::invoke_result_t<const Convert&, std::ranges::range_reference_t<const List>>;
    // Decayed, because a vector cannot hold references if the converter returns one.
    std::vector<std::decay_t<Item>> converted;
    for (const auto& item : list) converted.push_back(std::invoke(convert, item));
    return converted;
}

}
