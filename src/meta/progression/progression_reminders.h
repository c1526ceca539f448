#pragma once

namespace quintara::player {
struct MapReward;
struct User;
}

// The local notifications about the daily chest and quests, scheduled when the game goes to the background.
namespace quintara::meta {

class INotificationService;

struct MapSlotCollectionResult;

void AddPushNotification_DWCRReadyToCollect(INotificationService& service, const player::User& user);
void RemovePushNotification_DWCRReadyToCollect(INotificationService& service);
void AddPushNotification_WinCountRewardCommand(INotificationService& service, const player::User& user);
void AddPushNotification_QuestNotStarted(INotificationService& service, const player::User& user);
void RemovePushNotification_QuestNotStarted(INotificationService& service);
void AddPushNotification_QuestStartedCommand(INotificationService& service, const player::MapReward& quest);
void RemovePushNotification_QuestFinishedCommand(INotificationService& service,
                                                 const MapSlotCollectionResult& result);  // only if it was a quest

}
