#pragma once

#include "engine/signal.h"
#include "ui/dialogs/ingame_notification.h"

namespace quintara::ui {

// For the banners that slide in over the menu's screens.
class ShowIngameNotificationSignal : public engine::Signal<IngameNotificationContext> {};
class CancelIngameNotificationSignal : public engine::Signal<int> {};  // by id, also before it is shown
class HideIngameNotificationsSignal : public engine::Signal<ENotificationType, bool> {};  // true: scheduled ones, too

}
