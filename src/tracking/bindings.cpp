/*
 * Gathers the families of events behind two calls, one for signals and one for a user's observable
 * values. A new family must be added here to be bound with them.
 */
#include "tracking/bindings.h"

namespace quintara::tracking {

void BindSignalEvents(TrackingEventBinder& events) {
    BindMatchEvents(events);
    BindShopEvents(events);
    BindAdEvents(events);
    BindProgressionEvents(events);
    BindQuestEvents(events);
    BindClanEvents(events);
    BindAccountEvents(events);
    BindRewardEvents(events);
}

void BindUserEvents(TrackingEventBinder& events, player::User& user) {
    BindUserProgressionEvents(events, user);
    BindUserAccountEvents(events, user);
    BindUserRewardEvents(events, user);
}

}
