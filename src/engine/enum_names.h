#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace quintara::engine {

// The range of values whose names are known. Specialise it for an enum with members outside of it.
template<class E> struct EnumRange {
    static constexpr int first = -1;
    static constexpr int last = 126;
};

namespace detail {

// The compiler writes the names of all members, and "(Type)5" for a value without one, into this function's name.
template<class E, E... values> constexpr std::string_view NamesOfValues() { return __PRETTY_FUNCTION__; }

template<class E, int first, int... offsets>
constexpr std::string_view NamesInRange(std::integer_sequence<int, offsets...>) {
    return NamesOfValues<E, static_cast<E>(static_cast<std::underlying_type_t<E>>(first + offsets))...>();
}

std::vector<std::pair<int, std::string_view>> ParseEnumNames(std::string_view list, int first);

}

// All members with their names, by value.
template<class E> const std::vector<std::pair<int, std::string_view>>& EnumMembers() {
    using Range = EnumRange<E>;
    static const auto members = detail::ParseEnumNames(
        detail::NamesInRange<E, Range::first>(std::make_integer_sequence<int, Range::last - Range::first + 1>()),
        Range::first);
    return members;
}

// The member's name, or its number when it has none.
template<class E>
requires std::is_enum_v<E> std::string EnumName(E value) {
    for (const auto& [number, name] : EnumMembers<E>()) {
        if (number == static_cast<int>(value)) return std::string(name);
    }
    return std::to_string(static_cast<long long>(value));
}

template<class E> std::vector<std::string> EnumNames() {
    std::vector<std::string> names;
    for (const auto& [number, name] : EnumMembers<E>()) names.emplace_back(name);
    return names;
}

template<class E> std::optional<E> EnumFromName(std::string_view text) {
    for (const auto& [number, name] : EnumMembers<E>()) {
        if (name == text) return static_cast<E>(number);
    }
    return std::nullopt;
}

}
