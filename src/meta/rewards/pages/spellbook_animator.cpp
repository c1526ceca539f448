/*
 * Drives the book through one animator and passes its state changes on to the callback lists. The
 * animator is enabled only from Spawn until "Hide" has been left or StopAnimations is called.
 */
#include "meta/rewards/pages/spellbook_animator.h"

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void SpellbookAnimator::Describe(engine::Description<SpellbookAnimator>& d) {
    d.Base<Component>().Fields<&SpellbookAnimator::animator>().Call<&SpellbookAnimator::Event_Shake>("Event_Shake");
}

void SpellbookAnimator::OnCreated() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateEntered, "Closed Idle", engine::Bind(this, [this] { OnSpawned(); }));
    toolbox::AddEventListener(*animator, StateEntered, "Open Idle", engine::Bind(this, [this] { OnOpened(); }));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&SpellbookAnimator::OnHideLeft>(this));
    StopAnimations();
}

// Listeners are told before the animator is switched off, so a Spawn made directly in one of them
// would be stopped again.
void SpellbookAnimator::OnHideLeft() {
    OnHidden();
    StopAnimations();
}

void SpellbookAnimator::Spawn(bool openImmediately) {
    animator->SetEnabled(true);
    animator->SetBool("IsOpen", openImmediately);
    animator->Play("Spawn");
}

void SpellbookAnimator::StopAnimations() {
    if (!animator->IsEnabled()) return;
    animator->Play("Hidden");
    // Applies "Hidden" at once, because a disabled animator would no longer do it.
    animator->Advance(0);
    animator->SetEnabled(false);
}

}
