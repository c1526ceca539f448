#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/input/pointer.h"
#include "meta/rewards/results/match_result_widget.h"
#include "meta/rewards/sequencer.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;
class ContinueOverlay;

// The base of results that show the player's hero and then a sequence. A tap skips the sequence; after that, a tap
// closes the result.
class AHeroResultWidget : public MatchResultWidget, public engine::IPointerPress {
public:
    static void Describe(engine::Description<AHeroResultWidget>& d);

    void ShowIntro(const player::Hero* hero) override;
    void Step() override;
    void OnPointerDown(const engine::Pointer&) override { Step(); }

protected:
    void InitializeWidget() override;
    void Present(Sequencer::Steps steps);
    void AllowToContinue();  // lets the player close the result before the sequence has ended

    engine::Ref<engine::Animator> animator;

private:
    void OnPresented();

    // The animator's clips call these.
    void Event_PlayHeroDefeatAnimation();
    void Event_PlayHeroVictoryAnimation();
    void Event_HideWinnerHero();

    engine::Ref<SequencerController> sequencer;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ContinueOverlay> continueOverlay;

    enum class EStates { Hidden, Intro, Showing, WaitForClick } state = EStates::Hidden;
};

}
