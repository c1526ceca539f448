#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "sdk/rooms/custom_value.h"

namespace quintara::server {

// The filter of a player who searches for a room. It resembles SQL, but is never passed to a database:
//
//     C0 = 2 AND C1 IN ('ABC', 'O''Neil') AND (4 <= C8 OR C6 >= -1.5)
//
// AND binds tighter than OR. The comparisons are =, ==, !=, <=, >= and IN, whose list may be empty. An operand is a
// property key, a number or a text. If one side is a float, both are compared in single precision. Comparisons with a
// missing key, or between a text and a number, are false. An empty filter matches every room.
class Filter {
public:
    // Throws a `DataError` if the text is invalid, longer than 2 KB, or nested more than 16 levels deep.
    explicit Filter(std::string_view text);

    bool Matches(const sdk::Properties& properties) const { return Holds(root, properties); }

private:
    class Parser;

    struct Key {
        std::string name;
    };
    using Operand = std::variant<Key, std::int64_t, float, std::string>;

    struct Condition {
        enum class EKind { Any, All, In, NotEqual, AtMost, AtLeast } kind = EKind::All;
        std::vector<Condition> parts;   // for Any and All
        std::vector<Operand> operands;  // for the others: left operand first; an equality is an In with one element
    };

    static bool Holds(const Condition& condition, const sdk::Properties& properties);

    Condition root;
};

}
