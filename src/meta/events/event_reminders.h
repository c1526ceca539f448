#pragma once

#include "engine/time.h"

// The local notifications about live events, scheduled when the game goes to the background.
namespace quintara::meta {

class INotificationService;

void AddPushNotification_GameEvents(INotificationService& service);
void AddPushNotification_EventPassEnding(INotificationService& service, engine::TimeSpan remainingDuration);

}
