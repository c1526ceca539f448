/*
 * Combines conditions with algorithms that stop early. Without any condition, Or and ExclusiveOr
 * are false.
 */
#include "core/common/conditions.h"

#include <algorithm>

namespace quintara::core {

static bool Holds(const std::shared_ptr<const ICondition>& condition) { return condition->IsFullfilled(); }

bool AndCondition::IsFullfilled() const { return std::ranges::all_of(conditions, Holds); }

bool OrCondition::IsFullfilled() const { return std::ranges::any_of(conditions, Holds); }

bool ExclusiveOrCondition::IsFullfilled() const {
    const auto first = std::ranges::find_if(conditions, Holds);
    // Looks only behind the first one that holds: true, false, true finds a second and gives
    // false.
    return first != conditions.end() && std::none_of(first + 1, conditions.end(), Holds);
}

}
