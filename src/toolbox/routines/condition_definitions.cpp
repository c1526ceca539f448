/*
 * Combines authored conditions into one and offers a wait for a shared flag. Loading rejects null
 * entries, and the first query builds the matching core condition, which answers that query and
 * later ones.
 */
#include "toolbox/routines/condition_definitions.h"

#include <algorithm>

namespace quintara::toolbox {

void CompositeConditionDefinition::Describe(engine::Description<CompositeConditionDefinition>& d) {
    d.Base<ConditionDefinition>()
        .Fields<&CompositeConditionDefinition::conditions>()
        .Field<&CompositeConditionDefinition::type>("operation");
}

void CompositeConditionDefinition::OnLoaded() {
    if (std::ranges::count(conditions, nullptr) > 0) {
        throw engine::DataError(Path() + ".json: one of the conditions is null");
    }
}

bool CompositeConditionDefinition::IsFullfilled() const {
    if (!runtimeCondition) {
        if (type == ETypes::And)
            runtimeCondition = std::make_unique<core::AndCondition>();
        else if (type == ETypes::Or)
            runtimeCondition = std::make_unique<core::OrCondition>();
        else
            runtimeCondition = std::make_unique<core::ExclusiveOrCondition>();
        // An empty owner makes these shared pointers non-owning, so destroying the runtime
        // condition does not delete the assets.
        for (const auto* each : conditions) runtimeCondition->conditions.emplace_back(std::shared_ptr<void>(), each);
    }
    return runtimeCondition->IsFullfilled();
}

engine::Until WaitForBool(core::StructReference<bool> flag, bool targetState) {
    // The lambda keeps its own copies, because it is evaluated after this function has returned.
    // The flag is read anew at each check.
    return engine::Until([flag, targetState] { return flag.GetValue() == targetState; });
}

}
