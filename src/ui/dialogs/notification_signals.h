#pragma once

#include "engine/signal.h"
#include "ui/dialogs/ingame_notification.h"

namespace quintara::ui {

// Control the banners that slide in over the menu's screens.
class ShowIngameNotificationSignal : public engine::Signal<IngameNotificationContext> {};
// With the banner's id; also works before it is shown.
class CancelIngameNotificationSignal : public engine::Signal<int> {};
class HideIngameNotificationsSignal : public engine::Signal<ENotificationType, bool> {};  // true: scheduled ones, too

}
