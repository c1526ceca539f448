/*
 * Translates what happens to a card into animator parameters, so that the state machine decides
 * what is seen. Casting is the one part that takes time here: StartCasting runs LockIn, which
 * counts down and then fires a trigger. Starting, interrupting and resetting all stop the running
 * routines first, so at most one countdown is active.
 */
#include "match/view/grid/grid_entry_animator.h"

#include "match/engine/match_state_model.h"

namespace quintara::match {

void GridEntryAnimator::Describe(engine::Description<GridEntryAnimator>& d) {
    d.Base<Component>().Fields<&GridEntryAnimator::animator>();
}

// Asks for the state being played and not for "IsVisible", which already turns false when the
// destruction begins.
bool GridEntryAnimator::IsHidden() const { return animator->CurrentStateHash() == engine::StateHash("Hidden"); }

void GridEntryAnimator::Spawn(ESpawnSources source) {
    animator->SetInteger("SpawnSource", static_cast<int>(source));
    animator->SetBool("IsVisible", true);
    // So that the effects on the card are active and hear of its arrival, which may follow in this frame.
    animator->Advance(0);
}

void GridEntryAnimator::Destroy() {
    animator->SetTrigger("Destroy");
    animator->SetBool("IsVisible", false);
}

void GridEntryAnimator::SetSelected(bool isSelected, bool isSpecial) {
    animator->SetBool("IsSelected", isSelected);
    animator->SetBool("IsSpecialSelection", isSpecial);
    // Deselecting fires no trigger; the flags above are enough for it.
    if (isSelected) animator->SetTrigger("Select");
}

void GridEntryAnimator::SetCandidateState(ECandidateStates state) {
    // A state that arrives while the object is inactive is dropped, not kept for later.
    if (Object().IsActiveInHierarchy()) animator->SetInteger("CandidateState", static_cast<int>(state));
}

void GridEntryAnimator::StartCasting(float lockInDelay) {
    animator->SetBool("IsCasting", true);
    // A second cast replaces the countdown of the first, which would otherwise lock the card in as
    // well.
    StopAllRoutines();
    StartRoutine(LockIn(lockInDelay));
}

engine::Routine GridEntryAnimator::LockIn(float delay) {
    // A delay of 0 skips the loop. With 0.05 seconds and frames of 0.02, it takes three frames:
    // 0.03, 0.01, -0.01. Frames during a pause do not count.
    while (delay > 0) {
        co_await engine::NextFrame();
        if (!IsMatchPaused()) delay -= engine::The<engine::Clock>().DeltaTime();
    }
    animator->SetTrigger("CastLockedIn");
}

void GridEntryAnimator::Cast() {
    // Replaces a countdown that may still run, so the lock-in is not left behind the confirmation.
    StartCasting(0);
    animator->SetTrigger("CastConfirmed");
}

void GridEntryAnimator::InterruptCasting() {
    StopAllRoutines();
    animator->SetBool("IsCasting", false);
}

void GridEntryAnimator::TriggerInvalidInteraction() {
    // Otherwise a pending lock-in could still fire after the rejection.
    InterruptCasting();
    animator->SetTrigger("IsInvalid");
}

void GridEntryAnimator::Reset() {
    // Comes before the rebind, so that no old countdown sets a trigger on the fresh animator.
    StopAllRoutines();
    animator->Rebind();
    animator->Advance(0);
}

void GridEntryBlastTrigger::Describe(engine::Description<GridEntryBlastTrigger>& d) {
    d.Base<DistancedDamageAnimationTrigger>().Fields<&GridEntryBlastTrigger::entryAnimator>();
}

void GridEntryBlastTrigger::TriggerAnimation(const QuintaraPlayer& target) {
    // Cards that are not spawned take no part in the blast.
    if (entryAnimator->IsSpawned()) DistancedDamageAnimationTrigger::TriggerAnimation(target);
}

}
