#pragma once

#include "tracking/tracking_event_binder.h"

namespace quintara::tracking {

// Attach all events of the game: to signals, and to the values of the user.
void BindSignalEvents(TrackingEventBinder& events);
void BindUserEvents(TrackingEventBinder& events, player::User& user);

// Each family of events lies in a file of its own, below events/, which ends with what it listens to.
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
