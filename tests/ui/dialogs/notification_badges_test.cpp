/*
 * Checks that a notification badge is made from its template on the first request and not before.
 * The button has two badge places, but only the news badge is asked for.
 */
#include "ui/dialogs/notification_badges.h"

#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::ui {
namespace {

TEST(NotificationBadgeController, MakesABadgeWhenItIsAskedFor) {
    TestWorld world;
    TestAssets files;
    // The JSON files name these types, so they must be known before the template is loaded.
    engine::Classes::Register<NotificationBadge, NotificationBadgeController>();
    files.Write("badge.json", R"({"name": "Badge", "components": [{"type": "NotificationBadge"}]})");
    files.Write("button.json", R"({"name": "Button", "components": [{"type": "NotificationBadgeController",
        "starBadge": {"parent": "@Button", "template": "badge"}, "newsBadge": {"parent": "@Corner", "template": "badge"}}],
        "children": [{"name": "Corner"}]})");
    auto& button = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("button"));
    auto& badges = *button.Get<NotificationBadgeController>();
    EXPECT_EQ(button.GetBelow<NotificationBadge>(), nullptr);
    EXPECT_EQ(badges.NewsBadget().Object().Parent()->name, "Corner");
    // The second call has to return the same badge. The count of one below also shows that the
    // star badge was not made along with it.
    EXPECT_EQ(&badges.NewsBadget(), &badges.NewsBadget());
    EXPECT_EQ(button.GetAllBelow<NotificationBadge>().size(), 1u);
}

}
}
