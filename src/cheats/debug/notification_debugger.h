#pragma once

#include "engine/component.h"
#include "meta/notifications/notification_service.h"

namespace quintara::cheats {

// A developer tool that logs and changes the badges of new content. The content itself is not changed.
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

    // Mark all content of the player's heroes as new; for skins also the locked ones.
    void UnlockHeroes();
    void UnlockSpells();
    void UnlockSkins();

private:
    meta::ENotificationEvents eventType = meta::ENotificationEvents::SpellUnlocked;
    int definitionId = 0;
};

}
