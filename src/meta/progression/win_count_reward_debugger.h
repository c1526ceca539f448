#pragma once

#include "meta/progression/win_count_reward_widget.h"

namespace quintara::meta {

// For developers: controls the WinCountRewardWidget on the same object with its own values instead of the player's.
class WinCountRewardDebugger : public engine::Component, public WinCountRewardWidget::IController {
public:
    static void Describe(engine::Description<WinCountRewardDebugger>& d);

    void Apply(bool instant);
    void ForceState() { widget->SetState(state, true); }
    void GainPoint() { widget->GainPoint(++currentCount); }

    bool IsWinCountRewardCollectable() const override { return StateOfValues() == EWinCountRewardStates::Collectable; }
    void OnCollectReward() override;

protected:
    void OnCreated() override;

private:
    EWinCountRewardStates StateOfValues() const;

    engine::Ref<WinCountRewardWidget> widget;  // null: the one on the same object
    int requiredCount = WinCountRewardHelper::RequiredWinCount;
    int currentCount = 1;
    int remainingCooldown = 0;  // in seconds
    EWinCountRewardStates state = EWinCountRewardStates::Cooldown;
};

}
