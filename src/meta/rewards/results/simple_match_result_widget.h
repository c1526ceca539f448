/*
 * Keeps a result screen closed to clicks until its clip and the reward are both done, with one
 * flag for each.
 */
#pragma once

#include "engine/animation/clip_player.h"
#include "meta/rewards/results/match_result_widget.h"

namespace quintara::ui {
class ClickablePanel;
}

namespace quintara::meta {

class ContinueOverlay;

// Plays one animation. The player can continue when the animation has called Event_ShowContinue and the match is
// complete.
class SimpleMatchResultWidget : public MatchResultWidget {
public:
    static void Describe(engine::Description<SimpleMatchResultWidget>& d);

    void ShowIntro(const player::Hero* hero) override;
    void ShowReward(const std::shared_ptr<player::MatchReward>& reward) override;
    // Doesn't check the flags; it relies on the click area being disabled until both are set.
    void Step() override { Finish(); }

protected:
    void InitializeWidget() override;

private:
    void Event_HideMatch() { HideMatch(); }
    void Event_ShowContinue();
    // Switches the click area and the overlay together; `instant` concerns only the overlay.
    void SetMayContinue(bool mayContinue, bool instant);

    engine::Ref<ui::ClickablePanel> clickArea;
    engine::Ref<engine::ClipPlayer> animator;
    engine::Ref<ContinueOverlay> continueOverlay;

    bool hasReceivedRewards = false, hasFinishedAnimation = false;
};

}
