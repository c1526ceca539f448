/*
 * Sends sample notifications through the notification service. Four of the buttons hand a type and
 * a text key to PostSample, which schedules the notification and confirms it with a toast.
 * ClearNotifications posts a sample in the same way before it clears. Where no service is found,
 * the buttons have no effect and show no toast.
 */
#include "cheats/debug/push_notification_test_dialog.h"

#include "cheats/cheat_kinds.h"
#include "meta/notifications/local_notifications.h"
#include "ui/localization/localized_text.h"

namespace quintara::cheats {

using meta::FindNotificationService;
using meta::NotificationStorage;

void PushNotificationTestDialog::Describe(engine::Description<PushNotificationTestDialog>& d) {
    using D = PushNotificationTestDialog;
    d.Base<ADialog>()
        .Call<&D::SendQuestNotStartedNotification>("SendQuestNotStartedNotification")
        .Call<&D::SendQuestStartedNotification>("SendQuestStartedNotification")
        .Call<&D::SendDWCReadyNotification>("SendDWCReadyNotification")
        .Call<&D::SendSpellRequestNotification>("SendSpellRequestNotification")
        .Call<&D::ClearNotifications>("ClearNotifications")
        .Call<&D::PromptForNotifications>("PromptForNotifications");
}

// The type and the text key belong together, so a new sample needs a matching pair of both.
static void PostSample(const std::string& type, const std::string& textKey) {
    auto* const service = FindNotificationService();
    if (!service) return;
    // The 30 is the delay in seconds. The toast below comes at once and confirms the scheduling,
    // not the appearance of the notification.
    service->SchedulePushNotification(type, ui::LocalizedText(textKey), 30, true);
    ShowCheatToast("Posted Notification");
}

void PushNotificationTestDialog::SendQuestNotStartedNotification() {
    PostSample(NotificationStorage::QUEST_READY_TO_START, "notification_quest_ready_to_start_message");
}

void PushNotificationTestDialog::SendQuestStartedNotification() {
    PostSample(NotificationStorage::QUEST_READY_TO_COLLECT, "notification_quest_ready_to_collect_message");
}

void PushNotificationTestDialog::SendDWCReadyNotification() {
    PostSample(NotificationStorage::DWC_READY_TO_COLLECT, "notification_dwc_ready_to_collect_message");
}

void PushNotificationTestDialog::SendSpellRequestNotification() {
    PostSample(NotificationStorage::SPELL_REQUEST_READY_TO_START, "notification_spell_request_ready_to_start_message");
}

void PushNotificationTestDialog::ClearNotifications() {
    // Posting comes first, so two toasts are requested, one for the sample and one for the
    // clearing. The service is looked up again because PostSample keeps its pointer to itself.
    SendQuestNotStartedNotification();
    auto* const service = FindNotificationService();
    if (!service) return;
    service->ClearNotificationShade();
    ShowCheatToast("Cleared Notification");
}

void PushNotificationTestDialog::PromptForNotifications() {
    if (auto* const service = FindNotificationService()) service->RegisterForPushNotifications();
}

}
