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
    SharedText titleText, buttonText;  // null: the default texts of the type
    ENotificationType notificationType = ENotificationType::Message;
    engine::Callback<meta::IngameNotification&> callback;  // called when the player presses the banner's button
    std::optional<float> displayTime;                      // in seconds; null: the default of the type
    std::optional<VibrationPreset> vibrationPreset;
    std::vector<std::any> data;  // for the callback, which can read it from the banner
};

// Identifies a banner, to cancel it. Banners with the same message have the same id.
inline int NotificationId(const SharedText& message) {
    return static_cast<int>(std::hash<std::string>()(message.Localize()));
}

// Implemented by dialogs that decide which banners may appear in front of them.
class INotificationHandler {
public:
    virtual ~INotificationHandler() = default;
    virtual bool NotificationAllowed(ENotificationType type) const = 0;
};

}
