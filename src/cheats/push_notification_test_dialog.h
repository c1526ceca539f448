#pragma once

#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// For developers: posts samples of the reminders. They are due in half a minute.
class PushNotificationTestDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<PushNotificationTestDialog>& d);

    void SendQuestNotStartedNotification();
    void SendQuestStartedNotification();
    void SendDWCReadyNotification();
    void SendSpellRequestNotification();
    void ClearNotifications();  // those that are shown, after posting another one
    void PromptForNotifications();
};

}
