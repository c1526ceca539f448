/*
 * Shows and hides a figure in step with its animator. The methods make it visible and set the
 * animator going, and a listener switches it off once the state "Hidden" is entered.
 */
#include "meta/shop/packs/celestial_animator.h"

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void CelestialAnimator::Describe(engine::Description<CelestialAnimator>& d) {
    d.Base<Component>().Fields<&CelestialAnimator::animator, &CelestialAnimator::figure>();
}

void CelestialAnimator::OnCreated() {
    SetVisible(false);
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "Hidden",
                              engine::Bind(this, [this] { SetVisible(false); }));
}

void CelestialAnimator::PlayIntro() {
    SetVisible(true);
    // Clears what an earlier PlayOutro has set before the intro begins.
    animator->SetBool("IsInOutro", false);
    animator->Play("Intro");
}

void CelestialAnimator::PlayOutro() {
    SetVisible(true);
    animator->SetBool("IsInOutro", true);
}

void CelestialAnimator::Hide() {
    // Doesn't switch the figure off itself, but leaves that to the listener for "Hidden".
    SetVisible(true);
    animator->SetBool("IsInOutro", false);
}

void CelestialAnimator::SetVisible(bool isVisible) {
    figure->SetEnabled(isVisible);
    figure->Object().Get<engine::Figure>()->SetEnabled(isVisible);
}

}
