#pragma once

#include "meta/progression/win_count_reward_widget.h"

namespace quintara::cheats {

// For developers: put on a meta::WinCountRewardWidget, it drives the widget with its own values in place of the
// player's.
class WinCountRewardDebugger : public engine::Component, public meta::WinCountRewardWidget::IController {
public:
    static void Describe(engine::Description<WinCountRewardDebugger>& d);

    void Apply(bool instant);
    void ForceState() { widget->SetState(state, true); }
    void GainPoint() { widget->GainPoint(++currentCount); }

    bool IsWinCountRewardCollectable() const override {
        return StateOfValues() == meta::EWinCountRewardStates::Collectable;
    }
    void OnCollectReward() override;

protected:
    void OnCreated() override;

private:
    meta::EWinCountRewardStates StateOfValues() const;

    engine::Ref<meta::WinCountRewardWidget> widget;  // by default that of its own object
    int requiredCount = meta::WinCountRewardHelper::RequiredWinCount;
    int currentCount = 1;
    int remainingCooldown = 0;  // in seconds
    meta::EWinCountRewardStates state = meta::EWinCountRewardStates::Cooldown;
};

}
