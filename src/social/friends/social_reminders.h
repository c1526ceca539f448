#pragma once

namespace quintara::meta {
class INotificationService;
}
namespace quintara::player {
struct User;
}

// Schedules the local notifications about friends and clans when the game goes to the background.
namespace quintara::social {

void AddPushNotification_CollectedFriendBonusCommand(meta::INotificationService& service);
void AddPushNotification_SpellRequestAvailable(meta::INotificationService& service, const player::User& user);

}
