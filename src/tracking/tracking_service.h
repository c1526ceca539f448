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

// Delivers each record to the trackers that are registered for its name, in their order; nobody else hears of it.
// A tracker that throws is logged and does not disturb the others.
// The service also keeps the events, which make records of what happens in the game.
class TrackingService : public core::IService, public engine::IDisposable {
public:
    void Init();  // begins to listen to the game
    void Dispose() override;

    void RegisterTrackingService(std::string_view trackingName, Tracker tracker);
    void SendTrackingData(const TrackingData& record) const;

private:
    void PostPlayerLoaded(const player::User& user);

    std::map<std::string, std::vector<Tracker>, std::less<>> trackers;
    std::unique_ptr<TrackingEventBinder> signalEvents;
    std::unique_ptr<TrackingEventBinder> userEvents;  // from the first update of the user on
};

}
