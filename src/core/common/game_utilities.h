#pragma once

#include <functional>
#include <string>

#include "engine/callback.h"
#include "engine/component.h"
#include "engine/transform.h"

namespace quintara::core {

// Places of the scenes that others find by name.
namespace PivotDatabase {

// For as long as the transform exists and no other one takes the name.
void UseAsPivot(engine::Transform& transform, const std::string& name);
engine::Transform* GetPivot(const std::string& name);  // null, with a warning, when there is none

}

// Marks an object as development content: in the game it is removed, or just deactivated, as soon as it is created.
class DevelopmentFeatureController : public engine::Component {
public:
    enum class EActions { Destroy, Disable };

    static void Describe(engine::Description<DevelopmentFeatureController>& d);

protected:
    void OnCreated() override;

private:
    EActions action = EActions::Destroy;
};

// Calls back at once if the check says so, and otherwise in the next frame without asking again.
engine::Routine DelegateRoutine(engine::Callback<> callback, std::function<bool()> checkAction);

}
