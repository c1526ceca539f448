#pragma once

#include "engine/time.h"
#include "meta/rewards/pages/reward_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::engine {
class Animator;
}

namespace quintara::meta {

class ContinueOverlay;

// Shows how the added time is transferred to the remaining time of the event pass. The animator has the states
// "Hidden", "Lerp", "Idle" and "Hide" and the bool "IsVisible". The counting takes as long as "Lerp".
class EventPassRewardWidget : public RewardWidgetOf<player::EventPassReward> {
public:
    static void Describe(engine::Description<EventPassRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override;
    void ShowRewards() override;

private:
    enum class EStates { None, Intro, LerpingDuration, Idle, Hide };

    void OnStartLerp();
    engine::Routine ExecuteLerp(float seconds);
    void ApplyDuration(engine::TimeSpan moved);  // how much of the added time has been transferred
    void ShowResult();
    void Hide();
    void JumpTo(std::string_view state, float normalizedTime);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> currentDurationTxt, receivedDurationTxt, addedDurationTxt;
    engine::Ref<ContinueOverlay> continueOverlay;

    engine::TimeSpan addedDuration, prevDuration;
    EStates currentState = EStates::None;
    bool skipOutro = false;
};

}
