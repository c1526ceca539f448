#pragma once

#include "engine/component.h"
#include "engine/transform.h"

namespace quintara::core {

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

}
