/*
 * Feeds a win count widget with values set by a developer. On creation it makes itself the
 * widget's controller; Apply then pushes the numbers and the state that follows from them.
 */
#include "cheats/debug/win_count_reward_debugger.h"

#include "core/logging/log_manager.h"

namespace quintara::cheats {

void WinCountRewardDebugger::Describe(engine::Description<WinCountRewardDebugger>& d) {
    using D = WinCountRewardDebugger;
    d.Base<Component>()
        .Fields<&D::widget, &D::requiredCount, &D::currentCount, &D::remainingCooldown, &D::state>()
        .Call<&D::Apply>("Apply")
        .Call<&D::ForceState>("ForceState")
        .Call<&D::GainPoint>("GainPoint");
}

void WinCountRewardDebugger::OnCreated() {
    if (!widget) widget = Object().Get<meta::WinCountRewardWidget>();
    // The pointer shares ownership with nothing, so it neither keeps this component alive nor
    // deletes it. The component must live as long as the widget uses it.
    widget->SetController({std::shared_ptr<void>(), this});  // not owned
}

void WinCountRewardDebugger::Apply(bool instant) {
    widget->SetRequiredPointCount(requiredCount);
    widget->SetCurrentPoints(currentCount);
    widget->SetCooldown(remainingCooldown);
    widget->SetState(StateOfValues(), instant);
}

void WinCountRewardDebugger::OnCollectReward() {
    core::Logger<WinCountRewardDebugger>().LogInfo("Collect reward!");
    widget->CollectReward();
}

meta::EWinCountRewardStates WinCountRewardDebugger::StateOfValues() const {
    // A cooldown outranks the points: with 3 of 3 points and 5 seconds left the state is Cooldown,
    // and at 0 seconds it is Collectable.
    if (remainingCooldown > 0) return meta::EWinCountRewardStates::Cooldown;
    return currentCount < requiredCount ? meta::EWinCountRewardStates::Charging
                                        : meta::EWinCountRewardStates::Collectable;
}

}
