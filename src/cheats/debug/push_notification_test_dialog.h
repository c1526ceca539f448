#pragma once

#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// A developer tool that posts sample reminders. They appear after half a minute.
class PushNotificationTestDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<PushNotificationTestDialog>& d);

    void SendQuestNotStartedNotification();
    void SendQuestStartedNotification();
    void SendDWCReadyNotification();
    void SendSpellRequestNotification();
    void ClearNotifications();  // posts a notification, and then removes all that are shown
    void PromptForNotifications();
};

}
