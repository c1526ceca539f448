/*
 * Adds small helpers for vectors: access by an index that may be invalid, adding without
 * duplicates, and conversion to text.
 */
#pragma once

#include <algorithm>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/text.h"

namespace quintara::toolbox {

template<class T> bool IsIndexInRange(const std::vector<T>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size());
}
template<class T> T GetSafe(const std::vector<T>& list, int index) {  // a default T if the index is out of range
    return IsIndexInRange(list, index) ? list[index] : T();
}
// Returns whether the element was added, after a linear search. T is deduced from the list alone,
// so a string literal can be added to a list of strings.
template<class T> bool AddIfNotIncluded(std::vector<T>& list, const std::type_identity_t<T>& element) {
    if (std::ranges::find(list, element) != list.end()) return false;
    list.push_back(element);
    return true;
}
template<class T> std::vector<std::string> ToStringArray(const std::vector<T>& list) {
    std::vector<std::string> texts;
    for (const T& item : list) texts.push_back(engine::FormatArgument(item).ToString());
    return texts;
}

}
