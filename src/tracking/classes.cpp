/*
 * Registers two config entries that put the tracking services into a context. BindStarted creates,
 * binds and starts a service; one entry uses it for TrackingService, the other for the trackers.
 */
#include "tracking/classes.h"

#include "core/messaging/game_context.h"
#include "engine/description.h"
#include "tracking/adjust_plugin.h"
#include "tracking/amplitude_plugin.h"
#include "tracking/firebase_tracking_service.h"
#include "tracking/tracking_service.h"

namespace quintara::tracking {

namespace {

template<class T> void BindStarted(core::ContextBinder& binder) {
    const auto service = std::make_shared<T>();
    // Bound before Init, so that the service is already known to the binder when its start-up code
    // runs.
    binder.BindService(service);
    service->Init();
}

// AmplitudePlugin and AdjustPlugin look up TrackingService when a user has loaded, so it must be
// bound by then.
struct TrackingConfig : core::IConfigEntry {
    static void Describe(engine::Description<TrackingConfig>&) {}
    void Bind(core::ContextBinder& binder) override { BindStarted<TrackingService>(binder); }
};

// If several trackers are registered for a name, they receive its records in this order.
struct TrackerConfig : core::IConfigEntry {
    static void Describe(engine::Description<TrackerConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        BindStarted<FirebaseTrackingService>(binder);
        BindStarted<AmplitudePlugin>(binder);
        BindStarted<AdjustPlugin>(binder);
    }
};

}

void RegisterClasses() { engine::Classes::Register<TrackingConfig, TrackerConfig>(); }

}
