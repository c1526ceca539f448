#pragma once

#include <optional>
#include <vector>

#include "meta/menu/ingame_notification_widget.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::meta {

enum class ENotificationSpawn { First, Last };  // where a new banner goes among the others

// Shows the banners that features request with the signals of ui/dialogs/notification_signals.h. A banner waits until a
// place is free, `delayBetweenNotifications` has passed since the last one, and the dialog in front allows its type.
class IngameNotificationController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<IngameNotificationController>& d);

    void ShowNotification(const ui::IngameNotificationContext& context);  // replaces one with the same message
    void CancelNotification(int id);
    void HideNotificationsOfType(ui::ENotificationType type, bool includeScheduled);

    void OnFrame() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct ActiveNotification {
        int id;
        ui::IngameNotificationContext context;
        engine::Ref<IngameNotification> widget;  // null while it is scheduled
        engine::RoutineHandle routine;
        bool hasBeenRefused = false;  // by the dialog in the foreground
    };
    using Notifications = std::vector<ActiveNotification>;

    void DisplayNext();
    bool MayShow(ActiveNotification& notification) const;
    const NotificationSetupPreset& GetPreset(ui::ENotificationType type) const;
    engine::Routine Display(int id, engine::Ref<IngameNotification> widget);
    void Remove(int id);
    void UpdatePendingStacks();

    std::vector<NotificationSetupPreset> notificationPresets;  // the first is the default for types without a preset
    engine::Ref<IngameNotification> notificationTemplate;
    int maxSimultaneousNotifications = 3;
    float delayBetweenNotifications = 0.6f;  // in seconds
    engine::Ref<engine::SceneObject> container;
    const IngameNotificationConfig* config = nullptr;
    ENotificationSpawn spawnPosition = ENotificationSpawn::Last;

    std::optional<toolbox::ComponentPool<IngameNotification>> pool;
    Notifications activeNotifications, scheduledNotifications;
    double nextNotificationTime = 0;  // compared with Clock::GameTime()
};

}
