/*
 * Checks that the tabs of a view and the buttons of a bar agree when a TabBarController joins
 * them. A finger presses the buttons, while the focus of the view, the selection flags of the
 * pages and the count of presses show whether both sides followed.
 */
#include "ui/tabs/tab_test.h"

namespace quintara::ui {
namespace {

using testing::ElementsAre;

class TabBarTest : public TabTest {
protected:
    TabBarTest() {
        bar.OnTabSelected.Add([this](TabPanel*) { ++presses; });
        engine::SceneObject& button = AddPanel("button", {0, 0, 100, 50});
        auto& original = button.Add<TabBarButton>();
        // The template itself stays inactive, so the button of each page is switched on in the
        // loop.
        button.SetActive(false);
        for (int i = 0; i < 4; ++i) {
            TabPage& page = NewPage();
            toolbox::Author(page, "buttonTemplate", engine::Ref(&original));
            controller.AddTab(page);
            page.GetTabBarButton().Object().SetActive(true);
            page.GetTabBarButton().GetTransform().SetAnchoredPosition({static_cast<float>(i) * 100, 0});
        }
        world.Frames(1);
    }

    std::vector<int> Selected() {
        std::vector<int> selected;
        for (int i = 0; i < view.TabCount(); ++i) {
            if (Page(i).isSelected) selected.push_back(i);
        }
        return selected;
    }
    void Press(int index) {
        finger.Tap(Page(index).GetTabBarButton().Object());
        // 40 frames let the scroll run to its end before anything is checked.
        world.Frames(40);
    }

    TabBar& bar = AddEmpty("bar", {100, 500, 400, 50}).Add<TabBar>();
    TabBarController controller{view, bar};
    int presses = 0;
};

TEST_F(TabBarTest, ViewAndBarStayInStep) {
    EXPECT_THAT(Selected(), ElementsAre(0));
    Press(3);
    EXPECT_THAT(Selected(), ElementsAre(3));
    EXPECT_THAT(Visible(), ElementsAre(3));
    // Pressing the selected tab is reported too, but focusing by code is not: the count stays 2 to
    // the end.
    Press(3);
    EXPECT_EQ(presses, 2);
    controller.SetFocusedTab(1);
    EXPECT_THAT(Selected(), ElementsAre(1));
    controller.SetInteractable(false);
    Press(2);
    EXPECT_THAT(Selected(), ElementsAre(1));
    EXPECT_EQ(view.FocusedTabIndex(), 1);
    EXPECT_EQ(presses, 2);
}

TEST_F(TabBarTest, APanelGoesWithItsButton) {
    controller.SetFocusedTab(1);
    controller.RemoveTab(9);
    EXPECT_EQ(bar.ItemCount(), 4);
    controller.RemoveTab(1);
    EXPECT_EQ(bar.ItemCount(), 3);
    // The next page has moved up to index 1 and taken over the selection.
    EXPECT_THAT(Selected(), ElementsAre(1));
    controller.ClearTabs();
    EXPECT_EQ(bar.ItemCount() + view.TabCount(), 0);
}

}
}
