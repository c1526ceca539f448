#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/disposable.h"
#include "tracking/tracking_data.h"
#include "tracking/tracking_event_binder.h"

namespace quintara::tracking {

using Tracker = engine::Callback<const TrackingData&>;

// Passes each record to the trackers that are registered for its name, in the order of registration. Exceptions of a
// tracker are logged and don't affect the others. The service also owns the bindings of all tracking events.
class TrackingService : public core::IService, public engine::IDisposable {
public:
    void Init();  // starts to listen to the game
    void Dispose() override;

    void RegisterTrackingService(std::string_view trackingName, Tracker tracker);
    void SendTrackingData(const TrackingData& record) const;

private:
    void PostPlayerLoaded(const player::User& user);

    std::map<std::string, std::vector<Tracker>, std::less<>> trackers;
    std::unique_ptr<TrackingEventBinder> signalEvents;
    std::unique_ptr<TrackingEventBinder> userEvents;  // created at the first login
};

}
