/*
 * Decides by a dialog's class name which types of banner may appear over it. Loading checks the
 * listed names, and lookups then return either the matching entry or the shared fallback.
 */
#include "meta/menu/ingame_notification_config.h"

#include <algorithm>

#include "ui/dialogs/adialog.h"

namespace quintara::meta {

void NotificationSetupPreset::Describe(engine::Description<NotificationSetupPreset>& d) {
    using D = NotificationSetupPreset;
    d.Fields<&D::type, &D::icon, &D::titleKey, &D::buttonKey, &D::lifetime>();
}

void BlacklistEntry::Describe(engine::Description<BlacklistEntry>& d) {
    d.Fields<&BlacklistEntry::target, &BlacklistEntry::notifications, &BlacklistEntry::showCallbackButton>();
}

bool BlacklistEntry::IsValid() const {
    const engine::Class* const type = engine::Classes::Find(target);
    return type && type->IsA(engine::TypeKey::Of<ui::ADialog>());
}

// Joins the listed types as bits, and wants all bits of the asked type among them. If the list
// holds values 1 and 4, the sum is 5: type 4 passes and type 2 does not.
bool BlacklistEntry::HasFlag(ui::ENotificationType type) const {
    int allowed = 0;
    for (const ui::ENotificationType each : notifications) allowed |= static_cast<int>(each);
    return (allowed & static_cast<int>(type)) == static_cast<int>(type);
}

void IngameNotificationConfig::Describe(engine::Description<IngameNotificationConfig>& d) {
    d.Base<Asset>().Fields<&IngameNotificationConfig::blacklist, &IngameNotificationConfig::otherDialogs>();
}

// One wrong name rejects the whole asset. The fallback is not checked, since no lookup compares
// its target.
void IngameNotificationConfig::OnLoaded() {
    for (const BlacklistEntry& entry : blacklist) {
        if (!entry.IsValid()) throw engine::DataError(engine::Format("{0}: {1} is no dialog", Path(), entry.target));
    }
}

// The name must match exactly, and the first of several equal entries wins. The result refers into
// this asset, so it must not outlive it.
const BlacklistEntry& IngameNotificationConfig::GetEntry(std::string_view dialogClass) const {
    const auto found = std::ranges::find(blacklist, dialogClass, &BlacklistEntry::target);
    return found == blacklist.end() ? otherDialogs : *found;
}

}
