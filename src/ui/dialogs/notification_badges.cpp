#include "ui/contracts/notification_badges.h"

namespace quintara::ui {

void NotificationBadge::Describe(engine::Description<NotificationBadge>& d) {
    d.Base<Component>()
        .Field<&NotificationBadge::animator>("animator")
        .Field<&NotificationBadge::badgeTxt>("badgeTxt")
        .Field<&NotificationBadge::textVisuals>("textVisuals");
}

void NotificationBadge::SetText(const SharedText& text) {
    SetTextVisible(true);
    if (badgeTxt) badgeTxt->SetText(text);
}

void NotificationBadge::SetTextVisible(bool isVisible) {
    for (const auto& part : textVisuals) part->SetActive(isVisible);
}

void NotificationBadgeController::Badge::Describe(engine::Description<Badge>& d) {
    d.Field<&Badge::parent>("parent").Field<&Badge::badgeTemplate>("template");
}

NotificationBadge& NotificationBadgeController::Badge::Instance() {
    if (!instance) instance = &engine::Instantiate(*badgeTemplate, parent.Get());
    return *instance;
}

void NotificationBadgeController::Describe(engine::Description<NotificationBadgeController>& d) {
    d.Base<AWidget>()
        .Field<&NotificationBadgeController::starBadge>("starBadge")
        .Field<&NotificationBadgeController::collectBadge>("collectBadge")
        .Field<&NotificationBadgeController::exclamationBadge>("exclamationBadge")
        .Field<&NotificationBadgeController::newsBadge>("newsBadge");
}

std::array<NotificationBadge*, 4> NotificationBadgeController::GetBadges() {
    return {&StarBadge(), &CollectBadge(), &ExlamationBadge(), &NewsBadget()};
}

}
