#include "platform/classes.h"

#include "app/context/application_signals.h"
#include "core/messaging/game_context.h"
#include "meta/rewards/reward.h"
#include "meta/seasons/season_reminders.h"
#include "meta/shop/shop_reminders.h"
#include "platform/firebase_controller.h"
#include "platform/game_services_substitutes.h"
#include "platform/ktplay_service.h"
#include "platform/notifications/local_notifications.h"
#include "platform/notifications/notification_service.h"
#include "platform/support/support_service.h"
#include "player/account/account_signals.h"
#include "player/account/local_player_commands.h"
#include "player/game_state.h"
#include "sdk/stand_in.h"
#include "ui/localization/localization_service.h"

namespace quintara::platform {

using core::ContextBinder;

namespace {

struct AnalyticsConfig : core::IConfigEntry {
    static void Describe(engine::Description<AnalyticsConfig>&) {}
    void Bind(ContextBinder&) override { FirebaseController::Initialize(); }
};

struct ThirdPartyConfig : core::IConfigEntry {
    static void Describe(engine::Description<ThirdPartyConfig>&) {}
    void Bind(ContextBinder& binder) override {
        engine::The<sdk::Translator>().translate = [](const std::string& key) {
            const auto* text = core::GlobalContext::GetService<ui::LocalizationService>()->GetTextByKey(key);
            return text ? *text : key;
        };

        const auto notifications = std::make_shared<AndroidNotificationService>();
        notifications->Init();
        binder.BindService<INotificationService>(notifications);
        binder.BindCommand<app::GameFromBackgroundSignal>(std::make_shared<ClearNotificationShadeCommand>());
        binder.BindCommand<app::GameFromBackgroundSignal>(std::make_shared<meta::RemovePushNotification_SeasonEnd>());
        binder.BindCommand<app::GameToBackgroundSignal>(std::make_shared<meta::AddPushNotification_SeasonEnd>());
        binder.BindCommand<app::GameFromBackgroundSignal>(
            std::make_shared<meta::RemovePushNotification_GenericCallToActionCommand>());
        binder.BindCommand<app::GameToBackgroundSignal>(
            std::make_shared<meta::AddPushNotification_GenericCallToActionCommand>());

        const auto gameServices = std::make_shared<GameServicesPlugin>();
        gameServices->Init();
        binder.BindService<IGameServices>(gameServices);
        binder.BindCommand<player::UpdateGameServicesIdSignal>(
            std::make_shared<player::UpdateGooglePlayGamesIdCommand>());
    }
};

struct NotificationConfig : core::IConfigEntry {
    static void Describe(engine::Description<NotificationConfig>&) {}
    void Bind(ContextBinder& binder) override {
        const auto service = std::make_shared<NotificationService>();
        binder.BindService(service);
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(
            engine::Bind(service.get(), [badges = service.get()](const player::User& user) {
                badges->Initialize("qnt-notifications-" + user.playerTag);
            }));
        binder.BindCommand<meta::RewardsReceivedSignal>(std::make_shared<UpdateNotificationsFromRewardCommand>());
    }
};

struct KTplayConfig : core::IConfigEntry {
    static void Describe(engine::Description<KTplayConfig>&) {}
    void Bind(ContextBinder& binder) override {
        binder.BindService(std::make_shared<KTplayService>(std::make_shared<KTplayController>()));
    }
};

struct SupportConfig : core::IConfigEntry {
    static void Describe(engine::Description<SupportConfig>&) {}
    void Bind(ContextBinder& binder) override { binder.BindService(std::make_shared<SupportService>()); }
};

}

void RegisterClasses() {
    engine::Classes::Register<AnalyticsConfig, ThirdPartyConfig, NotificationConfig, KTplayConfig, SupportConfig>();
    engine::Classes::Register<EditorGameServices, EditorKTplayController>();
}

}
