#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "sdk/rooms/value.h"

namespace quintara::server {

// The condition with which a player looks for a room. It looks like SQL, but no database ever sees it:
//
//     C0 = 2 AND C1 IN ('ABC', 'O''Neil') AND (4 <= C8 OR C6 >= -1.5)
//
// AND binds tighter than OR. The comparisons are =, ==, !=, <=, >= and IN, whose list may be empty. An operand is the
// key of a property, a number or a text. If one side is a float, both are compared as single floats. A comparison with
// a missing key, or of a text with a number, is false. An empty filter matches every room.
class Filter {
public:
    explicit Filter(std::string_view text);  // throws a DataError for a broken one, or one beyond 2 KB or 16 levels

    bool Matches(const sdk::Properties& properties) const { return Holds(root, properties); }

private:
    class Parser;

    struct Key {
        std::string name;
    };
    using Operand = std::variant<Key, std::int64_t, float, std::string>;

    struct Condition {
        enum class EKind { Any, All, In, NotEqual, AtMost, AtLeast } kind = EKind::All;
        std::vector<Condition> parts;   // of Any and All
        std::vector<Operand> operands;  // of the others: the left one first; an equality is a list of one
    };

    static bool Holds(const Condition& condition, const sdk::Properties& properties);

    Condition root;
};

}
