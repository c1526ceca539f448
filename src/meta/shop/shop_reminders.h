#pragma once

#include "core/messaging/command.h"
#include "engine/time.h"

namespace quintara::player {
struct User;
}

// Schedules the shop's local notifications when the game goes to the background.
namespace quintara::meta {

class INotificationService;

void AddPushNotification_HeroKeysReadyToCollect(INotificationService& service, const player::User& user);
void AddPushNotification_IdleRewardCollectedCommand(INotificationService& service, const player::User& user);

// Invites the player to come back, after two days and after a week.
class AddPushNotification_GenericCallToActionCommand : public core::ICommand<> {
public:
    void Execute() override;
};
class RemovePushNotification_GenericCallToActionCommand : public core::ICommand<engine::TimeSpan> {
public:
    void Execute(engine::TimeSpan) override;
};

}
