#pragma once

#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/events/event_pass.h"
#include "player/cooldowns.h"

namespace quintara::meta {

class EventPassChangedSignal : public engine::Signal<bool> {};  // true if the player now has the pass

// Enables the features of the event pass while the player has one. Starts with the first login.
class EventPassService : public core::IService {
public:
    using Features = std::vector<std::shared_ptr<IEventPassFeature>>;

    EventPassService(player::Cooldown& lifetime, Features features);

    bool HasPass() const { return hasPass; }
    engine::TimeSpan GetRemainingPassTime() const { return eventPassLifeTime.TimeLeft(); }

private:
    void Init();
    void UpdateState();
    void SwitchFeatures();

    player::Cooldown& eventPassLifeTime;
    const Features features;
    EventPassNotificationHandler notifier{engine::TimeSpan::FromDays(7), engine::TimeSpan::FromDays(7)};
    bool hasPass = false;  // as announced last
    bool initialized = false;
};

}
