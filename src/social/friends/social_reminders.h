#pragma once

namespace quintara::platform {
class INotificationService;
}
namespace quintara::player {
struct User;
}

// Schedules the local notifications about friends and clans when the game goes to the background.
namespace quintara::social {

void AddPushNotification_CollectedFriendBonusCommand(platform::INotificationService& service);
void AddPushNotification_SpellRequestAvailable(platform::INotificationService& service, const player::User& user);

}
