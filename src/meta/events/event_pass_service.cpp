/*
 * Follows the cooldown that measures the lifetime of the pass and passes changes on to the
 * features, the signal's listeners and the notifier. Changes of the timer are ignored until the
 * user has loaded, when Init gives the notifier its starting state and runs the first update.
 */
#include "meta/events/event_pass_service.h"

#include "core/logging/log_manager.h"
#include "player/game_state.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::TimeSpan;

EventPassService::EventPassService(player::Cooldown& lifetime, Features features)
    : eventPassLifeTime(lifetime),
      features(std::move(features)) {
    lifetime.OnTimeSet.AddListener(engine::Bind(this, [this](TimeSpan, TimeSpan) { UpdateState(); }));
    lifetime.OnFinished.AddListener(engine::Bind<&EventPassService::UpdateState>(this));
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind(this, [this](const player::User&) { Init(); }));
}

void EventPassService::Init() {
    notifier.InitState(eventPassLifeTime.IsRunning());
    initialized = true;
    UpdateState();
}

void EventPassService::UpdateState() {
    if (!initialized) return;
    if (eventPassLifeTime.IsRunning() != hasPass) {
        // Changed before the dispatch, so that listeners that call HasPass already get the new
        // value.
        hasPass = !hasPass;
        GetSignal<EventPassChangedSignal>().Dispatch(hasPass);
        SwitchFeatures();
    }
    // Also runs when only the remaining time has changed, since extending a pass moves the stored
    // expiry.
    notifier.UpdatePassState(hasPass, GetRemainingPassTime());
}

void EventPassService::SwitchFeatures() {
    for (const auto& feature : features) {
        hasPass ? feature->Activate() : feature->Deactivate();
        core::Logger<EventPassService>().LogDebug(
            hasPass ? "EventPass Feature activated: {0}" : "EventPass Feature deactivated: {0}", feature->Name());
    }
}

}
