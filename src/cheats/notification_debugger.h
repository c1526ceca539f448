#pragma once

#include "engine/component.h"
#include "platform/notifications/notification_service.h"

namespace quintara::cheats {

// For developers: looks at the badges of new content, and changes them. The content itself stays as it is.
class NotificationDebugger : public engine::Component {
public:
    static void Describe(engine::Description<NotificationDebugger>& d);

    void LogNotificationCountForEvent();
    void LogTotalNotificationCount();
    void AddNotification();
    void ClearNotification();
    void ClearNotificationsOfEvent();
    void ClearAllNotifications();
    void CleanUp();

    // Mark all content of the heroes that the player has; of the skins also the locked ones.
    void UnlockHeroes();
    void UnlockSpells();
    void UnlockSkins();

private:
    platform::ENotificationEvents eventType = platform::ENotificationEvents::SpellUnlocked;
    int definitionId = 0;
};

}
