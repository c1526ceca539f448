#pragma once

#include "engine/time.h"
#include "meta/rewards/pages/reward_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::engine {
class Animator;
}

namespace quintara::meta {

class ContinueOverlay;

// The time that the event pass gained runs over into the time that is left of the pass. The animator has the states
// "Hidden", "Lerp", "Idle" and "Hide" and the bool "IsVisible"; counting takes as long as "Lerp".
class EventPassRewardWidget : public RewardWidgetOf<EventPassReward> {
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
    void ApplyDuration(engine::TimeSpan moved);  // from the gained time to that of the pass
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
