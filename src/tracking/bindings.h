#pragma once

#include "tracking/tracking_event_binder.h"

namespace quintara::tracking {

// Bind all tracking events: to signals, and to the observable values of the user.
void BindSignalEvents(TrackingEventBinder& events);
void BindUserEvents(TrackingEventBinder& events, player::User& user);

// Each family of events has a file in events/, which ends with its bindings.
void BindMatchEvents(TrackingEventBinder& events);
void BindShopEvents(TrackingEventBinder& events);
void BindAdEvents(TrackingEventBinder& events);
void BindProgressionEvents(TrackingEventBinder& events);
void BindQuestEvents(TrackingEventBinder& events);
void BindClanEvents(TrackingEventBinder& events);
void BindAccountEvents(TrackingEventBinder& events);
void BindRewardEvents(TrackingEventBinder& events);

void BindUserProgressionEvents(TrackingEventBinder& events, player::User& user);  // stage and area
void BindUserAccountEvents(TrackingEventBinder& events, player::User& user);      // progress of the tutorial
void BindUserRewardEvents(TrackingEventBinder& events, player::User& user);       // win count, runes and currencies

}
