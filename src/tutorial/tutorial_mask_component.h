#pragma once

#include <string>
#include <vector>

#include "engine/ref.h"
#include "tutorial/tutorial_component.h"

namespace quintara::tutorial {

// While enabled, reparents the objects with this identifier to itself, for instance to lift them above a shade.
class TutorialMaskComponent : public engine::Component {
public:
    static void Describe(engine::Description<TutorialMaskComponent>& d) {
        d.Base<Component>().Fields<&TutorialMaskComponent::componentIdentifier>();
    }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct MaskedComponent {
        engine::Ref<engine::SceneObject> object, parent;
        int siblingIndex;
    };

    std::string componentIdentifier;
    std::vector<MaskedComponent> maskedComponents;
};

}
