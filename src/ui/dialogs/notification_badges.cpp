/*
 * Creates the badges of a button from their templates on demand, and shows or hides the parts of a
 * badge that belong to its text.
 */
#include "ui/dialogs/notification_badges.h"

namespace quintara::ui {

void NotificationBadge::Describe(engine::Description<NotificationBadge>& d) {
    using D = NotificationBadge;
    d.Base<Component>().Fields<&D::animator, &D::badgeTxt, &D::textVisuals>();
}

void NotificationBadge::SetText(const SharedText& text) {
    SetTextVisible(true);
    // A badge may come without a text component; then only its text visuals appear.
    if (badgeTxt) badgeTxt->SetText(text);
}

void NotificationBadge::SetTextVisible(bool isVisible) {
    for (const auto& part : textVisuals) part->SetActive(isVisible);
}

void NotificationBadgeController::Badge::Describe(engine::Description<Badge>& d) {
    // The key in data is a reserved word in C++, so the member needs another name.
    d.Fields<&Badge::parent>().Field<&Badge::badgeTemplate>("template");
}

NotificationBadge& NotificationBadgeController::Badge::Instance() {
    // The instance is kept, so later calls return the same badge with its current state.
    if (!instance) instance = &engine::Instantiate(*badgeTemplate, parent.Get());
    return *instance;
}

void NotificationBadgeController::Describe(engine::Description<NotificationBadgeController>& d) {
    using D = NotificationBadgeController;
    d.Base<AWidget>().Fields<&D::starBadge, &D::collectBadge, &D::exclamationBadge, &D::newsBadge>();
}

std::array<NotificationBadge*, 4> NotificationBadgeController::GetBadges() {
    // Each accessor goes through Instance, so this call creates the badges that do not exist yet.
    return {&StarBadge(), &CollectBadge(), &ExlamationBadge(), &NewsBadget()};
}

}
