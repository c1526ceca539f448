/*
 * Collects the animators below the object once, on creation, and sends each trigger or state to
 * all of them.
 */
#include "ui/widgets/abstract_template.h"

#include "engine/scene_object.h"

namespace quintara::ui {

using engine::Animator;

void AbstractTemplate::Describe(engine::Description<AbstractTemplate>& d) {
    d.Base<Component>().Call<&AbstractTemplate::Trigger>("Trigger");
}

void AbstractTemplate::OnCreated() {
    // The list is not refreshed, so animators that are added or activated later receive nothing.
    const auto found = Object().GetAllBelow<Animator>(false);
    animationControllers.assign(found.begin(), found.end());
}

void AbstractTemplate::Trigger(const std::string& id) {
    for (const auto& animator : animationControllers) animator->SetTrigger(id);
}

void AbstractTemplate::SetState(const std::string& id, bool isTrue) {
    for (const auto& animator : animationControllers) animator->SetBool(id, isTrue);
}

}
