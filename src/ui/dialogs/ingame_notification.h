#pragma once

#include <any>
#include <optional>
#include <vector>

#include "engine/callback.h"
#include "ui/localization/localized_text.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::meta {
class IngameNotification;
}

namespace quintara::ui {

enum class ENotificationType { All = -1, None = 0, Message = 1, Achievement = 2, Challenge = 4, EventPass = 8 };

// A banner that slides in over whatever screen is open.
struct IngameNotificationContext {
    SharedText messageText;
    SharedText titleText, buttonText;  // none: those of its type
    ENotificationType notificationType = ENotificationType::Message;
    engine::Callback<meta::IngameNotification&> callback;  // the player has pressed its button
    std::optional<float> displayTime;                      // in seconds; none: that of its type
    std::optional<VibrationPreset> vibrationPreset;
    std::vector<std::any> data;  // the callback finds it on the banner
};

// Banners with the same message are the same banner. This is the id by which one is cancelled.
inline int NotificationId(const SharedText& message) {
    return static_cast<int>(std::hash<std::string>()(message.Localize()));
}

// A dialog that decides itself which banners may appear over it.
class INotificationHandler {
public:
    virtual ~INotificationHandler() = default;
    virtual bool NotificationAllowed(ENotificationType type) const = 0;
};

}
