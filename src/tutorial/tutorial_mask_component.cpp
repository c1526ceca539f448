/*
 * Moves the marked objects below this one while it is enabled, and puts them back into their old
 * places when it is disabled.
 */
#include "tutorial/tutorial_mask_component.h"

#include <ranges>

#include "engine/scene_object.h"
#include "tutorial/tutorial_service.h"

namespace quintara::tutorial {

void TutorialMaskComponent::OnEnabled() {
    for (const TutorialComponent* const part : FindComponents(componentIdentifier)) {
        engine::SceneObject& object = part->Object();
        // Parent and index are noted before the move changes them. If siblings 2 and 3 are taken
        // in that order, both are noted at index 2.
        maskedComponents.push_back({&object, object.Parent(), object.SiblingIndex()});
        object.SetParent(&Object());
    }
}

// In reverse order, so that each sibling index is valid again when it is restored.
void TutorialMaskComponent::OnDisabled() {
    for (const MaskedComponent& each : std::exchange(maskedComponents, {}) | std::views::reverse) {
        if (!each.object || !each.parent) continue;
        each.object->SetParent(each.parent.Get());
        each.object->SetSiblingIndex(each.siblingIndex);
    }
}

}
