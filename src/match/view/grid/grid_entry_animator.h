#pragma once

#include "engine/animation/animator.h"
#include "match/grid/entry_interaction_events.h"
#include "match/grid/grid_entry.h"
#include "match/view/arena/animation_triggers.h"

namespace quintara::match {

// Controls the animator of a card. All changes of the card's look go through this class.
class GridEntryAnimator : public engine::Component {
public:
    static void Describe(engine::Description<GridEntryAnimator>& d);

    bool IsSpawned() const { return animator->GetBool("IsVisible"); }
    bool IsHidden() const;  // true if nothing of the card is visible
    void Spawn(ESpawnSources source);
    void Destroy();

    void SetSelected(bool isSelected, bool isSpecial);
    void SetCandidateState(ECandidateStates state);
    void SetIsMoving(bool isMoving) { animator->SetBool("IsMoving", isMoving); }
    void SetLevelVisible(bool isVisible) { animator->SetBool("ShowLevel", isVisible); }
    void TriggerLevelUp() { animator->SetTrigger("LevelUp"); }

    void StartCasting(float lockInDelay);  // in seconds; a pause stops the delay
    void Cast();                           // locks the card in at once; can't be interrupted
    void InterruptCasting();
    void TriggerInvalidInteraction();

    void Reset();  // prepares it for the next card

private:
    engine::Routine LockIn(float delay);

    engine::Ref<engine::Animator> animator;
};

// Shakes a visible card when a player is hit hard.
class GridEntryBlastTrigger : public DistancedDamageAnimationTrigger {
public:
    static void Describe(engine::Description<GridEntryBlastTrigger>& d);

protected:
    void TriggerAnimation(const QuintaraPlayer& target) override;

private:
    engine::Ref<GridEntryAnimator> entryAnimator;
};

}
