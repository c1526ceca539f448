/*
 * Shows button widgets on a test screen, works them through their setters and a simulated finger,
 * and reads the result from their child objects, their events and the logged errors. Frames or
 * seconds are passed between steps wherever a widget needs time to update. Several tests hide and
 * show a widget again, because its look must survive that, and others check which changes raise an
 * event and which stay silent.
 */
#include "meta/widgets/buttons.h"

#include "meta/widgets/button_setups.h"
#include "meta/widgets/list_origin_button.h"
#include "meta/widgets/region_popup_list_widget.h"
#include "meta/widgets/widget_test.h"
#include "player/shared/currency_definition.h"
#include "ui/widgets/long_press_button.h"
#include "ui/widgets/toggle_widget.h"

namespace quintara::meta {
namespace {

using ButtonsTest = WidgetTest;

TEST_F(ButtonsTest, APriceButtonShowsItsPriceAlsoAfterItWasHidden) {
    auto& button = Show<LabelWithCurrencyButton>("price_button");
    const auto& gold = engine::The<engine::Assets>().Load<player::CurrencyDefinition>("currencies/gold");
    button.SetCurrencyAndAmount(&gold, 1250);
    button.SetPurchaseable(false);
    world.Frames(2);
    // Hidden and shown without a frame in between. Text, icon and colour set earlier must all be
    // there afterwards.
    button.SetVisible(false);
    button.SetVisible(true);
    world.Frames(3);
    EXPECT_EQ(TextOf(button, "Price/Amount"), "1,250");
    EXPECT_EQ(Child(button, "Price/Icon").Get<engine::Image>()->GetSprite().picture, gold.smallIcon.picture);
    // A green part below 1 shows that the label is tinted because of SetPurchaseable(false).
    EXPECT_LT(Child(button, "Price/Amount").Get<engine::Label>()->GetColor().g, 1) << "too expensive";

    button.SetCurrency(nullptr);
    EXPECT_FALSE(Child(button, "Price/Icon").IsActive());
    const engine::Ref<LabelWithCurrencyButton> held = &button;
    // The listener destroys the button that is calling it. The tap must get through this, and the
    // reference turns empty.
    button.AddListener([&] { engine::Destroy(&button.Object()); });
    finger.Tap(button.Object());
    EXPECT_FALSE(held);
}

TEST_F(ButtonsTest, OnlyAClickTellsThatAnExpandButtonHasChanged) {
    auto& button = Show<ExpandButton>("expand_button");
    std::vector<bool> told;
    button.OnToggle.Add([&](bool isExpanded) { told.push_back(isExpanded); });
    button.SetState(true, false);
    EXPECT_TRUE(Child(button, "Collapse").IsActive());
    finger.Tap(button.Object());
    EXPECT_TRUE(Child(button, "Icon").IsActive());
    // One entry, from the tap. SetState expanded the button before without telling the listener.
    EXPECT_THAT(told, testing::ElementsAre(false));
}

TEST_F(ButtonsTest, ASetupConfiguresTheButtonThatItsLinkMakes) {
    const auto link = [&](const char* path) -> LabelButtonSetup& {
        auto& place = engine::NewObject("Place", &screen);
        // The object stays inactive until link and setup are configured, so that both begin with
        // the template and the text key in place.
        place.SetActive(false);
        place.Add<toolbox::TemplateLink>().SetTemplate(&engine::The<engine::Assets>().LoadTemplate(path));
        auto& setup = place.Add<LabelButtonSetup>();
        engine::FromJson(setup, R"({"locaKey": "button_ok_popUp"})");
        place.SetActive(true);
        world.Frames(2);
        return setup;
    };
    // This template holds no button that the setup could use, so there is no instance and exactly
    // one error is logged.
    EXPECT_FALSE(link("widgets/amount").GetInstance());
    EXPECT_THAT(faults.Errors(), testing::ElementsAre(testing::HasSubstr("[LabelButtonSetup] Could not find")));

    auto& setup = link("widgets/label_button");
    int clicks = 0;
    // The listener hangs on the setup, while the finger taps the instance made by the link. The
    // click has to be passed on.
    setup.OnClick.Add([&] { ++clicks; });
    finger.Tap(setup.GetInstance()->Object());
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(TextOf(*setup.GetInstance()), "OK");
}

TEST_F(ButtonsTest, ALongPressTicksWhileTheFingerIsOnTheButton) {
    auto& button = screen.Add<ui::LongPressButton>();
    screen.Add<engine::Image>();
    engine::FromJson(button, R"({"activationDelay": 0.5, "stepDelay": 0.24})");
    const engine::Vector2 inside{500, 500}, outside{-50, 500};
    // Ticks come at 0.5 s and then every 0.24 s. Held for 1.1 s this gives 0.5, 0.74 and 0.98, so
    // 3. After 0.6 s there has been one tick and the release adds none. A press of 0.1 s ticks
    // once on release, but not if the finger has left. Time spent outside adds no ticks: 0.6 s
    // inside and 2 s outside still give 1.
    const struct {
        double heldInside, heldOutside;
        bool comesBack;
        int ticks;
    } cases[] = {{0.1, 0, true, 1}, {0.6, 0, true, 1}, {1.1, 0, true, 3}, {0.1, 2, false, 0}, {0.6, 2, true, 1}};
    int ticks = 0;
    button.OnTick.Add([&] { ++ticks; });
    for (const auto& c : cases) {
        ticks = 0;
        finger.Down(inside);
        Wait(c.heldInside);
        finger.Move(outside);
        Wait(c.heldOutside);
        if (c.comesBack) finger.Move(inside);
        finger.Up();
        // Ticks that went on after the release would be counted here.
        Wait(1);
        EXPECT_EQ(ticks, c.ticks) << c.heldInside << " s inside, " << c.heldOutside << " s outside";
    }

    ticks = 0;
    // The counting listener from above is still attached. Held for 2 s the button would tick
    // several times, but it is disabled during the first tick and has to stop there.
    button.OnTick.Add([&] { button.SetInteractable(false); });
    finger.Down(inside);
    Wait(2);
    EXPECT_EQ(ticks, 1);
}

TEST_F(ButtonsTest, AToggleKeepsItsLookWhileItIsHiddenAndTellsOnlyOfChanges) {
    auto& object = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("controls/toggle"), &screen);
    auto& toggle = *object.Get<ui::ToggleWidget>();
    std::vector<bool> told;
    toggle.OnChanged.Add([&](bool value) { told.push_back(value); });
    toggle.SetState(true);
    // The toggle is already on, so this changes nothing and is not told. Only the tap at the end
    // appears in the list.
    toggle.UserActionActivate();
    world.Frames(2);
    object.SetActive(false);
    object.SetActive(true);
    world.Frames(2);
    // The knob lies right of the centre when the toggle is on.
    EXPECT_GT(Child(toggle, "Knob").GetTransform().AnchoredPosition().x, 0);
    finger.Tap(object);
    EXPECT_THAT(told, testing::ElementsAre(false));
}

TEST_F(ButtonsTest, TheOriginButtonLeadsBackToTheStartOfAList) {
    auto& list = Show<RegionPopupListWidget>("region_list");
    auto& origin = Show<ListOriginButton>("list_origin_button_with_news", {0, 500});
    const engine::SceneObject& button = Child(origin, "Button");
    const player::ClanRegion region{"button_ok_popUp", ""};
    const auto fill = [&](int count) {
        // All rows point to the same region, as only their number matters here.
        list.SetRegions(std::vector(count, &region), nullptr);
        world.Frames(3);
    };
    origin.SetScroller(&list.Scroller());
    fill(2);
    EXPECT_FALSE(button.IsActive()) << "the list is too short to scroll";

    fill(40);
    list.Scroller().ScrollToBottom({});
    world.Frames(3);
    EXPECT_TRUE(button.IsActive());
    EXPECT_FALSE(button.Find("News")->IsActive());
    // The list grows while it is scrolled away from its start, which is what brings up the news
    // mark.
    fill(41);
    EXPECT_TRUE(button.Find("News")->IsActive());

    finger.Tap(button);
    Wait(0.6);
    // A normalised position of 1 is the top of the list.
    EXPECT_NEAR(list.Scroller().ScrollRect().NormalizedPosition().y, 1, 0.001);
    EXPECT_FALSE(button.IsActive());
    list.Scroller().ScrollToBottom({});
    world.Frames(3);
    // Having been at the start counts as having seen the news, so scrolling away again shows the
    // button without the mark.
    EXPECT_FALSE(button.Find("News")->IsActive());
}

}
}
