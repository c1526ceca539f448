#pragma once

#include "engine/time.h"

namespace quintara::platform {
class INotificationService;
}

// The local notifications about live events, scheduled when the game goes to the background.
namespace quintara::meta {

void AddPushNotification_GameEvents(platform::INotificationService& service);
void AddPushNotification_EventPassEnding(platform::INotificationService& service, engine::TimeSpan remainingDuration);

}
