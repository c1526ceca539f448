#pragma once

#include "core/messaging/command.h"
#include "engine/time.h"

namespace quintara::platform {
class INotificationService;
}
namespace quintara::player {
struct User;
}

// Schedules the shop's local notifications when the game goes to the background.
namespace quintara::meta {

void AddPushNotification_HeroKeysReadyToCollect(platform::INotificationService& service, const player::User& user);
void AddPushNotification_IdleRewardCollectedCommand(platform::INotificationService& service, const player::User& user);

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
