#pragma once

#include "engine/animation/animator.h"
#include "match/grid/entry_interaction_events.h"
#include "match/grid/grid_entry.h"
#include "match/view/arena/animation_triggers.h"

namespace quintara::match {

// Leads the animator of a card. Whatever wants a card to look different goes through here.
class GridEntryAnimator : public engine::Component {
public:
    static void Describe(engine::Description<GridEntryAnimator>& d);

    bool IsSpawned() const { return animator->GetBool("IsVisible"); }
    bool IsHidden() const;  // nothing of it can be seen
    void Spawn(ESpawnSources source);
    void Destroy();

    void SetSelected(bool isSelected, bool isSpecial);
    void SetCandidateState(ECandidateStates state);
    void SetIsMoving(bool isMoving) { animator->SetBool("IsMoving", isMoving); }
    void SetLevelVisible(bool isVisible) { animator->SetBool("ShowLevel", isVisible); }
    void TriggerLevelUp() { animator->SetTrigger("LevelUp"); }

    void StartCasting(float lockInDelay);  // in seconds, without those of a pause
    void Cast();                           // locks it in at once, for good
    void InterruptCasting();
    void TriggerInvalidInteraction();

    void Reset();  // for its next card

private:
    engine::Routine LockIn(float delay);

    engine::Ref<engine::Animator> animator;
};

// Lets a card that is there tremble when a player is hit hard.
class GridEntryBlastTrigger : public DistancedDamageAnimationTrigger {
public:
    static void Describe(engine::Description<GridEntryBlastTrigger>& d);

protected:
    void TriggerAnimation(const QuintaraPlayer& target) override;

private:
    engine::Ref<GridEntryAnimator> entryAnimator;
};

}
