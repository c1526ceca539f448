/*
 * Distributes records to the trackers registered for their name and holds two sets of bindings.
 * Those to signals exist from Init on, those to the user's values from the first user update, and
 * Dispose ends both.
 */
#include "tracking/tracking_service.h"

#include "player/game_state.h"
#include "tracking/bindings.h"

namespace quintara::tracking {

using core::GlobalContext::GetSignal;
using player::UserUpdatedSignal;

void TrackingService::Init() {
    GetSignal<UserUpdatedSignal>().AddListener(engine::Bind<&TrackingService::PostPlayerLoaded>(this));
    signalEvents = std::make_unique<TrackingEventBinder>();
    BindSignalEvents(*signalEvents);
}

void TrackingService::Dispose() {
    // With the listener removed, a later user update can't create the user's bindings again.
    GetSignal<UserUpdatedSignal>().RemoveListener(engine::Bind<&TrackingService::PostPlayerLoaded>(this));
    signalEvents.reset();
    userEvents.reset();
}

// The user's values are only observed after the first login, because its changes are not events.
void TrackingService::PostPlayerLoaded(const player::User&) {
    if (userEvents) return;
    userEvents = std::make_unique<TrackingEventBinder>();
    BindUserEvents(*userEvents, player::LocalUser());
}

void TrackingService::RegisterTrackingService(std::string_view trackingName, Tracker tracker) {
    trackers[std::string(trackingName)].push_back(std::move(tracker));
}

void TrackingService::SendTrackingData(const TrackingData& record) const {
    const auto found = trackers.find(record.TrackingName());
    // A record without a tracker for its name is dropped.
    if (found == trackers.end()) return;
    // Loops by index, because a tracker may register another one.
    for (std::size_t i = 0; i < found->second.size(); ++i) {
        // Copied, because registering another tracker for this name can move the vector's elements
        // while this one runs.
        const Tracker tracker = found->second[i];
        try {
            tracker(record);
        } catch (const std::exception& error) {
            core::Logger<TrackingService>().LogError("Exception in a tracker: {0}", error.what());
        }
    }
}

}
