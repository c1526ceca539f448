#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/event_pass.h"
#include "player/cooldowns.h"

namespace quintara::player {

class EventPassChangedSignal : public engine::Signal<bool> {};  // true: the player has the pass now

// Switches the features of the event pass on while its lifetime runs, from the first login on.
class EventPassService : public core::IService {
public:
    using Features = std::vector<std::shared_ptr<meta::IEventPassFeature>>;

    EventPassService(Cooldown& lifetime, Features features);

    bool HasPass() const { return hasPass; }
    engine::TimeSpan GetRemainingPassTime() const { return eventPassLifeTime.TimeLeft(); }

private:
    void Init();
    void UpdateState();
    void SwitchFeatures();

    Cooldown& eventPassLifeTime;
    const Features features;
    meta::EventPassNotificationHandler notifier{engine::TimeSpan::FromDays(7), engine::TimeSpan::FromDays(7)};
    bool hasPass = false;  // as last announced
    bool initialized = false;
};

}
