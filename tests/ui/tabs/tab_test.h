/*
 * Provides the pages and the view for the tab tests. Panels are 400 wide with gaps of 20, so one
 * step is 420 and the content rests at 0, -420, -840 and so on. Pages log what the view tells
 * them, while changes collects the indices it announces.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/ui/finger.h"
#include "toolbox/layout/test_list.h"
#include "ui/tabs/tab_bar.h"
#include "ui/tabs/tab_view_input.h"

namespace quintara::ui {

// Notes what it is told, and whether its button is selected.
class TabPage : public TabPanel {
public:
    static void Describe(engine::Description<TabPage>& d) { d.Base<TabPanel>(); }

    // One word for each call, in order, so a test can check the sequence and not just the fact.
    std::string log;
    bool isSelected = false;

protected:
    void SetupTabBarButton(TabBarButton& button) override {
        // The lambda holds a bare pointer to the page, so it must not be called once the page is
        // gone.
        button.OnSelected = [this](bool value) { isSelected = value; };
    }
    void OnBecomeVisible() override { log += "visible "; }
    void OnBecomeInvisible() override { log += "hidden "; }
    void OnBecomeFocused() override { log += "focused "; }
    void OnBecomeUnfocused() override { log += "unfocused "; }
};

// A view of 400 x 300 whose panels lie 20 apart.
class TabTest : public engine::TouchTest {
protected:
    TabTest() {
        engine::Classes::Register<TabPage, TabView, TabViewInput, TabBar, TabBarButton>();
        toolbox::Author(view, "spacing", 20.0f);
        toolbox::Author(view, "content", engine::Ref(&engine::NewObject("content", &object).GetTransform()));
        view.OnTabChanged.Add([this](int index) { changes.push_back(index); });
        world.Frames(1);
    }

    TabPage& NewPage() { return engine::NewObject("page").Add<TabPage>(); }
    void AddPages(int count) {
        for (int i = 0; i < count; ++i) view.AddTab(NewPage());
        // Adding the first page to an empty view already focuses it and announces 0; tests count
        // from after that.
        changes.clear();
    }
    // The index must exist, and a panel of another class throws std::bad_cast.
    TabPage& Page(int index) { return dynamic_cast<TabPage&>(*view.GetTabAtIndex(index)); }
    std::vector<int> Visible() {
        std::vector<int> visible;
        for (int i = 0; i < view.TabCount(); ++i) {
            if (Page(i).IsVisible()) visible.push_back(i);
        }
        return visible;
    }
    float Place() { return view.ContentPosition().x; }

    engine::SceneObject& object = AddPanel("tabs", {100, 100, 400, 300});
    TabView& view = object.Add<TabView>();
    std::vector<int> changes;
};

}
