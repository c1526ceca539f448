#pragma once

#include <charconv>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/enum_names.h"
#include "engine/error.h"
#include "engine/time.h"

namespace quintara::engine {

class FormatError : public Error {
public:
    using Error::Error;
};

// One argument of Format: a number, bool, text, enum (its member's name) or DateTime. A null or missing one is empty.
class FormatArgument {
public:
    FormatArgument() = default;
    FormatArgument(std::nullptr_t) {}
    FormatArgument(bool value) : value(std::string(value ? "True" : "False")) {}
    FormatArgument(DateTime value) : value(value) {}
    FormatArgument(std::signed_integral auto value) : value(static_cast<std::int64_t>(value)) {}
    FormatArgument(std::unsigned_integral auto value) : value(static_cast<std::uint64_t>(value)) {}
    FormatArgument(float value) : value(value) {}
    FormatArgument(double value) : value(value) {}
    template<class T>
    requires std::is_enum_v<T> FormatArgument(T value) : value(EnumName(value)) {}
    FormatArgument(const char* value) : value(std::string(value ? value : "")) {}
    FormatArgument(std::string_view value) : value(std::string(value)) {}
    FormatArgument(std::string value) : value(std::move(value)) {}

    std::string ToString(std::string_view format = "") const;

private:
    std::variant<std::monostate, std::int64_t, std::uint64_t, float, double, DateTime, std::string> value;
};

// Fills "{0}" with the arguments, as "{0:HH:mm:ss}", "{1:0.00}", "{2:X2}" or "{3:D2}" say. "{{" stands for a brace.
// A placeholder without argument or a brace left open is a FormatError.
std::string Format(std::string_view format, std::span<const FormatArgument> arguments);

template<class... A> std::string Format(std::string_view format, const A&... arguments) {
    const FormatArgument list[] = {FormatArgument(arguments)..., FormatArgument()};
    return Format(format, std::span(list, sizeof...(A)));
}

// The number that the whole text is, or nothing: "12 " and "+12" are none.
template<class T> std::optional<T> ParseNumber(std::string_view text) {
    T number{};
    const char* const end = text.data() + text.size();
    const auto parsed = std::from_chars(text.data(), end, number);
    if (parsed.ec != std::errc() || parsed.ptr != end) return std::nullopt;
    return number;
}

// Writes what a part of an address cannot hold as "%20" or the like.
std::string PercentEncoded(std::string_view text);

}
