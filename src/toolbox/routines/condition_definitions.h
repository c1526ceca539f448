#pragma once

#include <memory>
#include <vector>

#include "core/common/common_values.h"
#include "core/common/conditions.h"
#include "engine/assets.h"
#include "engine/routine.h"

namespace quintara::toolbox {

// An authored condition, such as what unlocks a skin.
class ConditionDefinition : public engine::Asset, public core::ICondition {
public:
    static void Describe(engine::Description<ConditionDefinition>& d) { d.Base<Asset>(); }
};

class CompositeConditionDefinition : public ConditionDefinition {
public:
    enum class ETypes { And, Or, Xor };  // Xor: exactly one

    static void Describe(engine::Description<CompositeConditionDefinition>& d);
    bool IsFullfilled() const override;

protected:
    void OnLoaded() override;

private:
    std::vector<const ConditionDefinition*> conditions;
    ETypes type = ETypes::And;  // "operation" in data, where the type is the asset's class
    mutable std::unique_ptr<core::CompositeCondition> runtimeCondition;  // made when first needed
};

// Waits until a shared flag has this value.
engine::Until WaitForBool(core::StructReference<bool> flag, bool targetState);

}
