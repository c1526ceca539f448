/*
 * Checks small widgets and their helpers together: touches inside and outside of panels, toggling
 * of effects, canvas and camera conversions, links by tag, and the spell scroll of the match. The
 * tests act through the simulated finger or direct calls and collect what the callbacks tell in a
 * string, so that the order and the number of events are checked as well. Fields that a scene
 * would fill are set by name with Author before the widget is used.
 */
#include "ui/widgets/small_widgets.h"

#include "core/messaging/global_context.h"
#include "engine/ui/finger.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "match/view/hud/spell_scroll.h"
#include "toolbox/layout/test_list.h"
#include "ui/dialogs/tooltip_signals.h"
#include "ui/widgets/panels.h"
#include "ui/widgets/rectangles.h"

namespace quintara::ui {
namespace {

using engine::Canvas;
using engine::NewObject;
using engine::Rect;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using toolbox::Author;

class SmallWidgetsTest : public engine::TouchTest {
protected:
    SmallWidgetsTest() {
        engine::Classes::Register<QuickTouchOutside, RectTransformLink, match::UIScrollObjectScript>();
    }
};

TEST_F(SmallWidgetsTest, HearsOfTouchesOutsideOfIt) {
    SceneObject& menu = AddPanel("menu", {100, 100, 300, 300});
    SceneObject& entry = AddPanel("entry", {50, 50, 100, 50}, &menu);
    auto& outside = menu.Add<QuickTouchOutside>();
    std::string told;
    outside.OnTouchStartOutside.Add([&] { told += "start "; });
    outside.OnTapOutside.Add([&] { told += "tap "; });
    // Touches on children belong to the menu too, so nothing may be told yet.
    finger.Tap(entry);
    EXPECT_EQ(told, "");
    finger.Down({700, 700});
    EXPECT_EQ(told, "start ");
    // The tap is told on release, after the start that was told on the press.
    finger.Up();
    EXPECT_EQ(told, "start tap ");
    // Once disabled, the widget must add nothing to the string, although this touch is outside of
    // the menu as well.
    outside.SetEnabled(false);
    finger.Tap(AddPanel("elsewhere", {600, 600, 100, 100}));
    EXPECT_EQ(told, "start tap ");
}

TEST_F(SmallWidgetsTest, ClickablePanelTellsOfItsTouches) {
    SceneObject& object = AddPanel("panel", {100, 100, 300, 300});
    auto& panel = object.Add<ClickablePanel>();
    std::string told;
    // These events hold a single function that is assigned, unlike the signals of
    // QuickTouchOutside, to which listeners are added.
    panel.OnPointerDownEvent = [&] { told += "down "; };
    panel.OnClickedEvent = [&] { told += "click "; };
    finger.Down(object);
    // The panel counts as pressed from the press to the release, and the click comes with the
    // release.
    EXPECT_TRUE(panel.IsPointerDown());
    finger.Up();
    EXPECT_FALSE(panel.IsPointerDown());
    EXPECT_EQ(told, "down click ");
}

TEST_F(SmallWidgetsTest, TogglesWhatIsLeftOfItsParts) {
    SceneObject& object = NewObject("effects");
    auto& sprite = NewObject("sprite", &object).Add<engine::SpriteRenderer>();
    SceneObject& gone = NewObject("gone", &object);
    SceneObject& sparks = NewObject("sparks", &object);
    gone.Add<engine::ParticleSystem>();
    sparks.Add<engine::ParticleSystem>();
    auto& toggle = object.Add<MultiComponentToggleWidget>();
    // The parts are collected here once. Destroying one afterwards leaves the widget with a
    // reference to an object that is gone, which the toggle has to skip.
    toggle.FetchComponents();
    engine::Destroy(&gone);
    // The frame lets the destruction take effect before the toggle runs.
    world.Frames(1);
    toggle.ToggleComponents(false);
    // Sprites are switched by their renderer, but particle systems by their whole object. Both
    // must be off for this to hold.
    EXPECT_FALSE(sprite.IsEnabled() || sparks.IsActive());
    toggle.ToggleComponents(true);
    EXPECT_TRUE(sprite.IsEnabled() && sparks.IsActive());
}

TEST_F(SmallWidgetsTest, RootCanvasIsTheOutermostThatIsEnabled) {
    SceneObject& middle = NewObject("middle", &canvas);
    auto& inner = middle.Add<Canvas>();
    // The component is on a child without a canvas of its own, so the search has to go up through
    // its parents.
    auto& component = NewObject("widget", &middle).Add<QuickTouchOutside>();
    auto& outer = *canvas.Get<Canvas>();
    // Both canvases are enabled, and the outer one wins although the inner one is nearer.
    EXPECT_EQ(GetRootCanvas(component), &outer);
    outer.SetEnabled(false);
    EXPECT_EQ(GetRootCanvas(component), &inner);
    inner.SetEnabled(false);
    EXPECT_EQ(GetRootCanvas(component), nullptr);
}

// A camera at (1000, 0) that shows half a unit of the world as a pixel.
TEST_F(SmallWidgetsTest, ConvertsBetweenScreenWorldAndCanvas) {
    auto& camera = NewObject("camera").Add<engine::Camera>();
    camera.GetTransform().SetPosition({1000, 0, 0});
    // 960 units fill the 1920 pixels of the screen's height, which gives half a unit per pixel.
    camera.SetHeight(960);
    EXPECT_EQ(PixelToScreenRect(camera, {540, 100, 200, 200}, false), (Rect{1000, -430, 100, 100}));
    // Only y differs from the case above: the rectangle's lower edge is now 1920 - 100 - 200 =
    // 1620 pixels above the bottom.
    EXPECT_EQ(PixelToScreenRect(camera, {540, 100, 200, 200}, true), (Rect{1000, 330, 100, 100}));

    SceneObject& panel = AddPanel("panel", {100, 200, 300, 300});
    const Vector2 onPanel =
        WorldToLocalPointInRectTransform(*canvas.Get<Canvas>(), camera, panel.GetTransform(), {1050, 10, 0});
    // The camera shows the point 100 pixels right of the screen's centre and 20 above it. The
    // panel's corner is then subtracted.
    EXPECT_FLOAT_EQ(onPanel.x, 540 + 100 - 100);
    EXPECT_FLOAT_EQ(onPanel.y, 960 + 20 - 200);
    EXPECT_EQ(GetWorldRect(panel.GetTransform()), (Rect{100 - 540, 200 - 960, 300, 300}));

    SceneObject& copy = NewObject("copy", &canvas);
    CopyProperties(panel.GetTransform(), copy.GetTransform(), true);
    EXPECT_EQ(GetWorldRect(copy.GetTransform()), GetWorldRect(panel.GetTransform()));
    // Expanding replaces the copied rectangle, so the copy now covers the whole canvas.
    ExpandToParent(copy.GetTransform());
    EXPECT_EQ(GetWorldRect(copy.GetTransform()), GetWorldRect(canvas.GetTransform()));
}

TEST_F(SmallWidgetsTest, GoesToTheObjectWithItsTag) {
    AddPanel("place", {300, 400, 10, 10}).tag = "card place";
    SceneObject& card = NewObject("card");
    Author(card.Add<RectTransformLink>(), "LinkTag", std::string("card place"));
    // The link finds its target during a frame, so the card has not moved before this.
    world.Frames(1);
    EXPECT_EQ(card.GetTransform().Position(), (engine::Vector3{300 - 540, 400 - 960, 0}));
}

TEST_F(SmallWidgetsTest, SpellScrollShowsItsSpellAndAsksForTheTooltip) {
    match::ManaDefinition mana;
    // The two areas differ, so that a mix-up of icon and background would show.
    mana.spellCardBackground.area = {0, 0, 10, 20};
    match::SpellDefinition spell;
    spell.manaType = &mana;
    spell.visuals.icon.area = {0, 0, 30, 40};

    auto& icon = NewObject("icon").Add<engine::SpriteRenderer>();
    auto& background = NewObject("background").Add<engine::SpriteRenderer>();
    auto& scroll = NewObject("scroll").Add<match::UIScrollObjectScript>();
    Author(scroll, "ScrollSpriteRenderer", Ref(&icon));
    Author(scroll, "cardBackground", Ref(&background));
    // Init takes the icon from the spell itself, but the background from its mana type, so
    // manaType must be set before.
    scroll.Init(spell);
    EXPECT_EQ(icon.GetSprite().area, spell.visuals.icon.area);
    EXPECT_EQ(background.GetSprite().area, mana.spellCardBackground.area);

    const match::SpellDefinition* shown = nullptr;
    core::GlobalContext::GetSignal<ShowSpellTooltipSignal>().AddListener([&](auto* asked) { shown = asked; });
    scroll.UserActionTooltip();
    // The signal carries the address of the spell given to Init, not of a copy.
    EXPECT_EQ(shown, &spell);
}

}
}
