/*
 * Gives typed access to the text parameters of an event. Get and GetNumbers look up the key and
 * pass the text to Parse, which picks the conversion from the requested type at compile time.
 * Whatever cannot be converted ends in Fail, whose message names the key and the text.
 */
#pragma once

#include <algorithm>
#include <boost/algorithm/string/join.hpp>
#include <cctype>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "backend/shared/wire_holders.h"
#include "engine/enum_names.h"
#include "engine/error.h"
#include "engine/text.h"

namespace quintara::meta {

// The custom parameters of an event record: texts by key. A missing key gives the default value; an unreadable value
// throws a DataError.
class StringPairStorage {
public:
    explicit StringPairStorage(std::map<std::string, std::string> values) : values(std::move(values)) {}
    explicit StringPairStorage(const std::vector<backend::BackendStringPair>& pairs) {
        // If a key occurs twice, the last value wins.
        for (const auto& [key, value] : pairs) values[key] = value;
    }

    bool HasValue(const std::string& key) const { return values.contains(key); }

    // T is a string, a bool, a number, or an enum given by name or number. Names are not case-sensitive.
    template<class T = std::string> T Get(const std::string& key, T missing = {}) const {
        const auto found = values.find(key);
        return found == values.end() ? missing : Parse<T>(key, found->second);
    }

    std::vector<int> GetNumbers(const std::string& key) const {  // separated by commas
        std::vector<int> numbers;
        if (!HasValue(key)) return numbers;
        const std::string& text = values.at(key);
        // For "7,12" the first pass cuts out "7" and moves the start behind the comma. The second
        // finds no comma, so it takes the rest, "12", and the loop ends. One unreadable piece
        // makes the whole call throw.
        for (std::size_t start = 0, end = 0; end != text.npos; start = end + 1) {
            end = text.find(',', start);
            numbers.push_back(Parse<int>(key, text.substr(start, end - start)));
        }
        return numbers;
    }

private:
    template<class T> static T Parse(const std::string& key, const std::string& text) {
        if constexpr (std::is_same_v<T, std::string>) {
            return text;
        } else if constexpr (std::is_same_v<T, bool>) {
            // Only these two words are accepted, so a 1 or 0 is an error for a bool.
            if (!IsSameName(text, "true") && !IsSameName(text, "false")) Fail(key, text);
            return IsSameName(text, "true");
        } else if constexpr (std::is_enum_v<T>) {
            for (const auto& [number, name] : engine::EnumMembers<T>()) {
                // Numbers are compared as text and must belong to a member: for a member with
                // number 2, "2" fits but "02" does not.
                if (IsSameName(text, name) || text == std::to_string(number)) return static_cast<T>(number);
            }
            // Lists the valid names, so that a typing error in the event's data is easy to
            // correct.
            Fail(key, text, "; possible are " + boost::join(engine::EnumNames<T>(), ", "));
        } else {
            const auto number = engine::ParseNumber<T>(text);
            if (!number) Fail(key, text);
            return *number;
        }
    }

    [[noreturn]] static void Fail(const std::string& key, const std::string& text, const std::string& hint = "") {
        throw engine::DataError("The event's parameter " + key + " cannot be \"" + text + '"' + hint);
    }
    static bool IsSameName(std::string_view a, std::string_view b) {
        // The letter is taken as unsigned because tolower is undefined for negative values, which
        // a plain char can have outside ASCII.
        const auto lower = [](unsigned char letter) { return std::tolower(letter); };
        // Texts of different length are never equal, so the start of a name is not enough.
        return std::ranges::equal(a, b, {}, lower, lower);
    }

    std::map<std::string, std::string> values;
};

}
