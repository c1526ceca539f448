#pragma once

namespace quintara::platform {
class INotificationService;
}
namespace quintara::player {
struct MapReward;
struct User;
}

// The local notifications about the daily chest and quests, scheduled when the game goes to the background.
namespace quintara::meta {

struct MapSlotCollectionResult;

void AddPushNotification_DWCRReadyToCollect(platform::INotificationService& service, const player::User& user);
void RemovePushNotification_DWCRReadyToCollect(platform::INotificationService& service);
void AddPushNotification_WinCountRewardCommand(platform::INotificationService& service, const player::User& user);
void AddPushNotification_QuestNotStarted(platform::INotificationService& service, const player::User& user);
void RemovePushNotification_QuestNotStarted(platform::INotificationService& service);
void AddPushNotification_QuestStartedCommand(platform::INotificationService& service, const player::MapReward& quest);
void RemovePushNotification_QuestFinishedCommand(platform::INotificationService& service,
                                                 const MapSlotCollectionResult& result);  // only if it was a quest

}
