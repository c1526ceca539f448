/*
 * Registers two config entries whose Bind calls put the notification services and their commands
 * into a context. One entry covers the reminders in the device's notification area, the other the
 * badges inside the game. Both create their service during Bind, but the badge service gets its
 * storage key only when a user has loaded.
 */
#include "meta/classes.h"

#include "app/context/application_signals.h"
#include "core/messaging/game_context.h"
#include "meta/notifications/local_notifications.h"
#include "meta/notifications/notification_service.h"
#include "meta/seasons/season_reminders.h"
#include "meta/shop/shop_reminders.h"
#include "player/game_state.h"
#include "player/shared/reward.h"

namespace quintara::meta {

namespace {

struct LocalNotificationConfig : core::IConfigEntry {
    static void Describe(engine::Description<LocalNotificationConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        const auto notifications = std::make_shared<AndroidNotificationService>();
        // Init comes before the binding, so the stored ids are loaded and the reminders of an
        // earlier run are cancelled before anyone can get the service through
        // INotificationService.
        notifications->Init();
        binder.BindService<INotificationService>(notifications);
        binder.BindCommand<app::GameFromBackgroundSignal>(std::make_shared<ClearNotificationShadeCommand>());
        binder.BindCommand<app::GameFromBackgroundSignal>(std::make_shared<RemovePushNotification_SeasonEnd>());
        binder.BindCommand<app::GameToBackgroundSignal>(std::make_shared<AddPushNotification_SeasonEnd>());
        binder.BindCommand<app::GameFromBackgroundSignal>(
            std::make_shared<RemovePushNotification_GenericCallToActionCommand>());
        binder.BindCommand<app::GameToBackgroundSignal>(
            std::make_shared<AddPushNotification_GenericCallToActionCommand>());
    }
};

struct NotificationConfig : core::IConfigEntry {
    static void Describe(engine::Description<NotificationConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        const auto service = std::make_shared<NotificationService>();
        binder.BindService(service);
        // Badges are stored per player, so Initialize has to wait for the player tag. With the tag
        // ABC the key becomes qnt-notifications-ABC.
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
            engine::Bind(service.get(), [badges = service.get()](const player::User& user) {
                badges->Initialize("qnt-notifications-" + user.playerTag);
            }));
        binder.BindCommand<player::RewardsReceivedSignal>(std::make_shared<UpdateNotificationsFromRewardCommand>());
    }
};

}

void RegisterNotificationClasses() { engine::Classes::Register<LocalNotificationConfig, NotificationConfig>(); }

}
