/*
 * Drives the widgets that pick one of several values: number and option toggles, a page selector,
 * radio buttons and the region list. Each test shows the authored widget, operates it by finger or
 * by call, and compares what is displayed. Where a listener is attached, the list it fills also
 * shows which changes were announced and which were not.
 */
#include "meta/widgets/number_toggle_widget.h"
#include "meta/widgets/page_selector_widget.h"
#include "meta/widgets/radio_buttons.h"
#include "meta/widgets/region_popup_list_widget.h"
#include "meta/widgets/widget_test.h"

namespace quintara::meta {
namespace {

using testing::ElementsAre;
using SelectorsTest = WidgetTest;

TEST_F(SelectorsTest, ANumberToggleSelectsTheNearestStepAndStopsAtItsEnd) {
    auto& toggle = Show<NumberToggleWidget>("number_selector");
    toggle.SetRange(24, 0, 5);
    // The steps are 0, 5, 10, 15 and 20, as 25 would pass the limit of 24. So 23 goes to 20
    // although 25 is nearer, and 13 goes to 15, which is 2 away where 10 is 3 away.
    for (const auto& [asked, selected] : {std::pair{24, 20}, {7, 5}, {23, 20}, {-3, 0}, {13, 15}}) {
        toggle.SelectNumber(asked);
        EXPECT_EQ(toggle.SelectedNumber(), selected) << asked;
    }
    // Selected before the listener is added, so this 5 is missing from the numbers told.
    toggle.SelectNumber(5);
    std::vector<int> told;
    toggle.OnNumberChanged.Add([&](int number) { told.push_back(number); });
    // One long press repeats the step: from 5 it reaches 10, 15 and 20 within the two seconds,
    // then stops.
    finger.Down(Child(toggle, "Next"));
    Wait(2);
    finger.Up();
    EXPECT_THAT(told, ElementsAre(10, 15, 20));
    EXPECT_EQ(TextOf(toggle), "20");
    EXPECT_FALSE(Child(toggle, "Next").Get<engine::Selectable>()->IsInteractable());
}

TEST_F(SelectorsTest, ACyclingToggleWrapsAroundAndAnEmptyOneShowsNothing) {
    auto& toggle = Show<MultiOptionToggleWidget>("option_selector");
    const auto names = std::make_shared<ListMultiOptionDataProvider<std::string>>(
        [](const std::string& name) { return ui::FixedLocalizedText(name); });
    names->Options = {"a", "b", "c"};
    names->CyclyThrough = true;
    toggle.SetDataProvider(names);
    finger.Tap(Child(toggle, "Previous"));
    EXPECT_EQ(TextOf(toggle), "c");
    finger.Tap(Child(toggle, "Next"));
    EXPECT_EQ(TextOf(toggle), "a");

    // Without a provider the index is -1, and a tap on Next must leave it there.
    toggle.SetDataProvider(nullptr);
    finger.Tap(Child(toggle, "Next"));
    EXPECT_EQ(toggle.SelectedIndex(), -1);
    EXPECT_EQ(TextOf(toggle), "");
}

TEST_F(SelectorsTest, APageSelectorWrapsOrStopsAndFollowsThePageCount) {
    auto& pages = Show<PageSelectorWidget>("page_selector");
    std::vector<int> told;
    pages.OnPageChanged.Add([&](int page) { told.push_back(page); });
    pages.SetPageCount(3);
    finger.Tap(Child(pages, "Previous"));
    EXPECT_EQ(TextOf(pages), "3/3");
    EXPECT_TRUE(Child(pages, "Dots").Children()[2]->Find("Current")->IsActive());

    engine::FromJson(pages, R"({"wrapAround": false, "hideSelectorWhenInactive": true, "hideAllWhenInactive": true})");
    pages.NextPage();
    EXPECT_FALSE(Child(pages, "Next").IsActive());
    pages.SetPageCount(2);
    pages.SetPageCount(1);
    EXPECT_FALSE(pages.Object().IsActive());
    // The first page count tells 0 and the wrap backwards tells 2. NextPage on the last page tells
    // nothing, and the counts 2 and 1 pull the page back to 1 and 0.
    EXPECT_THAT(told, ElementsAre(0, 2, 1, 0));
}

TEST_F(SelectorsTest, AtMostOneRadioButtonIsSelected) {
    auto& group = Show<RadioButtonGroup>("radio_group");
    auto &first = Show<RadioButton>("radio_button"), &second = Show<RadioButton>("radio_button");
    // Adding the first button again returns its old index instead of a new one; the braces
    // guarantee evaluation from left to right.
    EXPECT_THAT((std::vector{group.AddButton(first), group.AddButton(second), group.AddButton(first)}),
                ElementsAre(0, 1, 0));
    std::vector<int> told;
    group.OnOptionSelected.Add([&](int index) { told.push_back(index); });
    world.Frames(1);
    for (const RadioButton* const button : {&first, &second, &second}) finger.Tap(button->Object());
    EXPECT_FALSE(Child(first, "Socket/On").IsActive());
    EXPECT_TRUE(Child(second, "Socket/On").IsActive());
    group.SelectOption(-1);
    EXPECT_FALSE(Child(second, "Socket/On").IsActive());
    // The second tap on the selected button is not told, while clearing the selection with -1 is.
    EXPECT_THAT(told, ElementsAre(0, 1, -1));
}

TEST_F(SelectorsTest, TheRegionListClosesWithAChoiceOrATapBesideIt) {
    auto& list = Show<RegionPopupListWidget>("region_list");
    const player::ClanRegion north{"button_ok_popUp", "n"}, south{"button_quit_popUp", "s"};
    std::vector<const player::ClanRegion*> told;
    list.OnOptionChanged.Add([&](const player::ClanRegion* region) { told.push_back(region); });
    list.SetRegions({&north, &south}, &north);
    const auto isOpen = [&] { return Wait(0.3), list.Object().Get<engine::CanvasGroup>()->Alpha() > 0; };

    list.Show(false);
    ASSERT_TRUE(isOpen());
    const RegionCellRenderer& cell = *list.Object().GetAllBelow<RegionCellRenderer>(false).at(1);
    finger.Tap(cell.Object());
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(Child(cell, "Mark").IsActive()) << "the owner moves the mark";
    list.SelectRegion(&south);
    EXPECT_TRUE(Child(cell, "Mark").IsActive());

    list.Show(true);
    ASSERT_TRUE(isOpen());
    TapElsewhere();
    EXPECT_FALSE(isOpen());
    // The regions are compared by address. Neither SelectRegion nor closing the list by a tap
    // beside it counts as a choice.
    EXPECT_THAT(told, ElementsAre(&south));
}

}
}
