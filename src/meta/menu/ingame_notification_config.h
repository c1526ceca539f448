#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets.h"
#include "engine/ui/sprites.h"
#include "ui/dialogs/ingame_notification.h"

namespace quintara::meta {

// The defaults for banners of one type. The context of a banner can override them.
struct NotificationSetupPreset {
    static void Describe(engine::Description<NotificationSetupPreset>& d);

    ui::ENotificationType type = ui::ENotificationType::None;
    engine::Sprite icon;
    std::string titleKey, buttonKey;
    float lifetime = 0;  // in seconds
};

// Which banners may appear over one dialog. A dialog that is an INotificationHandler is asked instead.
struct BlacklistEntry {
    static void Describe(engine::Description<BlacklistEntry>& d);
    bool IsValid() const;  // the dialog's class exists
    bool HasFlag(ui::ENotificationType type) const;

    std::string target;  // the dialog's class
    std::vector<ui::ENotificationType> notifications{ui::ENotificationType::All};
    bool showCallbackButton = false;
};

class IngameNotificationConfig : public engine::Asset {
public:
    static void Describe(engine::Description<IngameNotificationConfig>& d);
    const BlacklistEntry& GetEntry(std::string_view dialogClass) const;

private:
    void OnLoaded() override;  // throws for an entry that is not valid

    std::vector<BlacklistEntry> blacklist;
    BlacklistEntry otherDialogs;  // for dialogs without an entry
};

}
