/*
 * Checks four small parts of the dialog layer, each in a world of its own: sorting numbers for
 * canvases and sprites, overlay switches, badges made on request and the back key. The scenes are
 * built in code or from small JSON files, and the results are read from the components or counted
 * by a signal listener. Sorting and key handling happen during a frame, so those tests must step
 * the world before they look, while overlay signals and badge requests take effect at once.
 */
#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "engine/draw/window.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/input.h"
#include "engine/ui/world_graphics.h"
#include "tutorial/tutorial_service.h"
#include "ui/dialogs/canvas_sorting.h"
#include "ui/dialogs/keystroke_listener.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/dialogs/overlay_controller.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;
using engine::NewObject;

TEST(CanvasSorter, NumbersWhatSortsItselfAfterItsCanvas) {
    TestWorld world;
    // The return type is written out because a lambda would otherwise deduce a value and try to
    // copy the object.
    const auto makeDialog = [](int order) -> engine::SceneObject& {
        auto& dialog = NewObject("dialog");
        dialog.Add<engine::Canvas>().SetSorting({engine::ESortingLayer::Popup, order});
        dialog.Add<CanvasSorter>();
        return dialog;
    };
    auto& dialog = makeDialog(1000);
    auto& sprite = NewObject("sprite", &dialog);
    sprite.Add<engine::SpriteRenderer>();
    sprite.Add<CanvasSortable>();
    auto& nested = NewObject("nested", &dialog);
    nested.Add<engine::Canvas>();
    FromJson(nested.Add<CanvasSortable>(), R"({"sortingOffset": 5})");
    const auto orders = [&] {
        return std::to_string(sprite.Get<engine::SpriteRenderer>()->GetSorting().order) + " " +
               std::to_string(nested.Get<engine::Canvas>()->GetSorting().order);
    };
    world.Frames(1);
    // The sprite comes first and gets 1000 + 1. The nested canvas comes second and adds its
    // offset: 1000 + 2 + 5.
    EXPECT_EQ(orders(), "1001 1007");
    // The test gave the nested canvas no sorting, so both its own sorting and its layer must come
    // from the dialog around it.
    EXPECT_TRUE(nested.Get<engine::Canvas>()->HasOwnSorting());
    EXPECT_EQ(nested.Get<engine::Canvas>()->GetSorting().layer, engine::ESortingLayer::Popup);
    auto& other = makeDialog(2000);
    // Lets the second dialog's sorter run once before the sprite arrives, so that it has to notice
    // a later change among its children.
    world.Frames(1);
    sprite.SetParent(&other);
    // Moving alone changes no number; the new dialog's sorter does it in the next frame, giving
    // 2000 + 1.
    EXPECT_EQ(orders(), "1001 1007");
    world.Frames(1);
    // The nested canvas keeps 1007 although the sprite before it has left, so the gap is not
    // closed.
    EXPECT_EQ(orders(), "2001 1007") << "late in the frame";
}

TEST(OverlayController, SwitchesWhatTheSignalMentions) {
    TestWorld world;
    TestAssets files;
    engine::Classes::Register<OverlayController>();
    files.Write("scenes/Menu.json", R"({"objects": [{"name": "Overlay", "components": [
        {"type": "OverlayController", "activityIndicator": "@Wait", "interactionBlocker": "@Lock"}],
        "children": [{"name": "Wait"}, {"name": "Lock"}]}]})");
    engine::The<engine::SceneSystem>().Load("Menu");
    world.Frames(1);
    // This refers to the list inside the loaded scene and is valid only while that scene stays
    // loaded.
    const auto& parts = engine::The<engine::SceneSystem>().FindScene("Menu")->Roots()[0]->Children();
    const struct {
        std::optional<bool> indicator, blocker;
        const char* shown;
    } cases[] = {{{}, {}, "00"}, {{}, true, "01"}, {true, {}, "11"}, {false, false, "00"}};
    // The first signal mentions nothing and finds both parts off, though the file doesn't switch
    // them off: the controller must have done so at its start. Later cases keep what they don't
    // mention, so the third gives "11".
    for (const auto& [indicator, blocker, shown] : cases) {
        GetSignal<ToggleOverlaySignal>().Dispatch(indicator, blocker);
        EXPECT_EQ(std::to_string(parts[0]->IsActive()) + std::to_string(parts[1]->IsActive()), shown);
    }
}

TEST(NotificationBadgeController, MakesABadgeWhenItIsAskedFor) {
    TestWorld world;
    TestAssets files;
    engine::Classes::Register<NotificationBadge, NotificationBadgeController>();
    files.Write("badge.json", R"({"name": "Badge", "components": [{"type": "NotificationBadge"}]})");
    // The names are looked up within the button itself: "@Button" is its root, "@Corner" its
    // child.
    files.Write("button.json", R"({"name": "Button", "components": [{"type": "NotificationBadgeController",
        "starBadge": {"parent": "@Button", "template": "badge"}, "newsBadge": {"parent": "@Corner", "template": "badge"}}],
        "children": [{"name": "Corner"}]})");
    auto& button = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("button"));
    auto& badges = *button.Get<NotificationBadgeController>();
    // Instantiating the button alone makes no badge.
    EXPECT_EQ(button.GetBelow<NotificationBadge>(), nullptr);
    EXPECT_EQ(badges.NewsBadget().Object().Parent()->name, "Corner");
    EXPECT_EQ(&badges.NewsBadget(), &badges.NewsBadget());
    // Three requests for the news badge made one object, and none was made for the star badge.
    EXPECT_EQ(button.GetAllBelow<NotificationBadge>().size(), 1u);
}

struct FakeTutorial : tutorial::TutorialService {
    bool IsGuidedTutorialActive() const override { return isActive; }
    bool isActive = false;
};

TEST(KeystrokeListener, TellsOnceOfThePressedBackKey) {
    TestWorld world;
    const auto tutorial = std::make_shared<FakeTutorial>();
    int told = 0;
    GetSignal<app::BackButtonPressedSignal>().AddListener([&] { ++told; });
    NewObject("keys").Add<KeystrokeListener>();
    // A second listener in the same world must not lead to a second signal.
    NewObject("again").Add<KeystrokeListener>();
    const auto press = [&] {
        for (const bool isRepeat : {false, true}) {
            engine::The<engine::Input>().Add(engine::KeyEvent{"Escape", true, isRepeat, true, false, false});
        }
        world.Frames(1);
        // Resets the counter, so each press is judged alone.
        return std::exchange(told, 0);
    };
    EXPECT_EQ(press(), 1);
    // Bound under the service's type and not the fake's, since that is the type it is looked up
    // by. Until here the key had to work with no such service bound.
    BindService<tutorial::TutorialService>(tutorial);
    EXPECT_EQ(press(), 1);
    tutorial->isActive = true;
    EXPECT_EQ(press(), 0);
}

}
}
