/*
 * Starts the described clip on the object's Figure. OnStateEntered is const, so the behaviour
 * itself remembers nothing from one entry to the next.
 */
#include "ui/effects/spine_animation_script.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/scene_object.h"

namespace quintara::ui {

void SpineAnimationScript::Describe(engine::Description<SpineAnimationScript>& d) {
    using D = SpineAnimationScript;
    d.Base<StateBehaviour>().Fields<&D::animationName, &D::speed, &D::isLooping>();
}

void SpineAnimationScript::OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const {
    // Without a Figure on the object, the state is entered and nothing plays.
    if (auto* const figure = animator.Object().Get<engine::Figure>()) figure->Play(animationName, isLooping, 0, speed);
}

}
