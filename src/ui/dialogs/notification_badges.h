#pragma once

#include <array>
#include <vector>

#include "engine/animation/animator.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// A small mark on a button that shows that there is something new. It can contain a number or a text.
class NotificationBadge : public engine::Component {
public:
    static void Describe(engine::Description<NotificationBadge>& d);

    void SetVisible(bool isVisible) { animator->SetBool("BadgeVisible", isVisible); }
    void SetAnimated(bool animated) { animator->SetBool("BadgeAnimated", animated); }
    void SetText(const SharedText& text);
    void SetNoText() { SetTextVisible(false); }
    void SetTextVisible(bool isVisible);

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<LocalizedTextComponent> badgeTxt;
    std::vector<engine::Ref<engine::SceneObject>> textVisuals;
};

// The badges of a button. Each is created when it is first used.
class NotificationBadgeController : public AWidget {
public:
    struct Badge {
        static void Describe(engine::Description<Badge>& d);
        NotificationBadge& Instance();

        engine::Ref<engine::SceneObject> parent;
        engine::Ref<NotificationBadge> badgeTemplate;
        engine::Ref<NotificationBadge> instance;
    };
    static void Describe(engine::Description<NotificationBadgeController>& d);

    NotificationBadge& StarBadge() { return starBadge.Instance(); }
    NotificationBadge& CollectBadge() { return collectBadge.Instance(); }
    NotificationBadge& ExlamationBadge() { return exclamationBadge.Instance(); }
    NotificationBadge& NewsBadget() { return newsBadge.Instance(); }
    std::array<NotificationBadge*, 4> GetBadges();  // in this order

private:
    Badge starBadge, collectBadge, exclamationBadge, newsBadge;
};

}
