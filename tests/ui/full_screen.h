/*
 * Builds a heavy screen for tests, with animated cards above a scrolling list. The constructor
 * fills the animator graph, then the grid and the list, and runs a few frames so that callers
 * start from a settled screen. After that a caller drives it from outside: SetPulsing switches the
 * card animations, Change alters texts, bars and the scroll position, and frames run on the public
 * world make either take effect. Objects are found again by their names, so the names in the
 * graph, in FillGrid and in Change must agree.
 */
#pragma once

#include <cmath>
#include <string>

#include "engine/animation/animator.h"
#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "toolbox/layout/test_list.h"
#include "ui/lists/dynamic_list.h"

namespace quintara::ui {

// A screen as full as any: 48 cards in a grid, and a long list of which 12 rows can be seen. That makes 300 graphics.
class FullScreen {
public:
    FullScreen() {
        engine::Classes::Register<DynamicListScroller, ScrollRectScroller>();
        // Filled before FillGrid hands its address to the animators. Each curve key names a child
        // of the card and a property of it, so renaming Icon or Bar would leave a curve without
        // its target. Resting has no clip.
        engine::FromJson(graph, R"({
            "parameters": {"IsPulsing": false},
            "layers": [{"states": [
                {"name": "Resting", "transitions": [{"to": "Pulsing", "when": "IsPulsing"}]},
                {"name": "Pulsing", "transitions": [{"to": "Resting", "when": "not IsPulsing"}],
                 "clip": {"type": "AnimationClip", "loops": true, "curves": {
                     "Icon:scale": [[0, 1], [0.5, 1.2], [1, 1]], "Bar:Image.color.a": [[0, 1], [0.5, 0.5], [1, 1]]}}}
            ]}]})");
        canvas.Add<engine::Canvas>();
        FillGrid();
        FillList();
        world.Frames(3);
    }

    void SetPulsing(bool value) {
        for (const auto& card : grid.Children()) card->Get<engine::Animator>()->SetBool("IsPulsing", value);
    }
    // What changes on a busy screen beside that: numbers count, bars grow, the list scrolls.
    void Change() {
        ++step;
        // At step 150 the labels read 150 and the bars are half full. The labels start over at 200
        // and the bars at 100.
        for (const auto& card : grid.Children()) {
            card->Find("Header/Level")->Get<engine::Label>()->SetText(std::to_string(step % 200));
            card->Find("Bar")->Get<engine::Image>()->SetFillAmount(static_cast<float>(step % 100) / 100);
        }
        // The sine keeps this between 0 and 2, so the list swings between 0 and 4000 and never
        // leaves its start by a negative offset.
        const float place = 1 + std::sin(static_cast<float>(step) / 100);
        list.content.GetTransform().SetAnchoredPosition({0, place * 2000});
    }

    // The order of these members matters: they are initialised from top to bottom, the objects are
    // made while that happens, and the grid needs the address of the canvas.
    TestWorld world;
    engine::SceneObject& canvas = engine::NewObject("canvas");
    engine::SceneObject& grid = engine::NewObject("grid", &canvas);

private:
    template<class T>
    static T& Add(engine::SceneObject& parent, const char* name, engine::Vector2 place, engine::Vector2 size) {
        engine::SceneObject& object = engine::NewObject(name, &parent);
        object.GetTransform().SetAnchoredPosition(place);
        object.GetTransform().SetSizeDelta(size);
        return object.Add<T>();
    }

    void FillGrid() {
        grid.GetTransform().SetAnchoredPosition({0, 380});
        grid.GetTransform().SetSizeDelta({1080, 1120});
        auto& layout = grid.Add<engine::GridLayoutGroup>();
        // Six columns take 6 * 170 + 5 * 10 = 1070 of 1080, and eight rows 8 * 130 + 7 * 8 = 1096
        // of 1120, so the 48 cards just fit.
        layout.cellSize = {170, 130};
        layout.spacing = {10, 8};

        engine::SceneObject& card = engine::NewObject("card", &grid);
        card.Add<engine::Image>().SetSprite(frame);
        card.Add<engine::Animator>().SetGraph(&graph);
        auto& header = Add<engine::HorizontalLayoutGroup>(card, "Header", {0, 45}, {150, 30});
        header.controlsWidth = header.controlsHeight = header.forceExpandWidth = true;
        // The labels get no place or size of their own because the header's layout controls both.
        Add<engine::Label>(header.Object(), "Name", {}, {}).SetText("Spell");
        Add<engine::Label>(header.Object(), "Level", {}, {}).SetText("0");
        // Shares the picture with the card's background, but not the other values that frame was
        // given.
        Add<engine::Image>(card, "Icon", {}, {50, 50}).SetSprite(engine::Sprite(frame.picture));
        Add<engine::Image>(card, "Bar", {0, -45}, {150, 16}).SetFillKind(engine::EFillKind::FromLeft);
        // Starts at 1 because the card built above is the first. The copies are taken from it as
        // it is now, so whatever a card needs must be added before this loop. Each card has five
        // graphics, 240 in all.
        for (int i = 1; i < 48; ++i) engine::Instantiate(card, &grid);
    }

    void FillList() {
        list.canvas.SetParent(&canvas, false);
        list.canvas.GetTransform().SetAnchoredPosition({0, -580});
        list.viewport.GetTransform().SetSizeDelta({1000, 580});
        // The rows are modelled on this one, so its parts are added before SetRows is called
        // below. With five graphics each, 12 visible rows bring the other 60.
        engine::SceneObject& row = list.row->Object();
        row.Add<engine::Image>().SetSprite(frame);
        Add<engine::Image>(row, "Icon", {-120, 0}, {40, 40});
        Add<engine::Label>(row, "Name", {-20, 0}, {150, 40}).SetText("Maren");
        Add<engine::Label>(row, "Score", {80, 0}, {50, 40}).SetText("1204");
        Add<engine::Image>(row, "Button", {125, 0}, {40, 40});

        auto& view = list.viewport.Add<engine::ScrollView>();
        view.SetContent(list.content.GetTransform());
        view.SetScrollable(false, true);
        list.viewport.Add<engine::Mask>();
        toolbox::Author(list.viewport.Add<DynamicListScroller>(), "layout", engine::Ref(list.layout));
        list.SetRows(1000);
    }

    const engine::Sprite frame{std::make_shared<engine::Picture>(engine::Bitmap(64, 64, {90, 60, 120, 255})),
                               {0, 0, 64, 64},
                               {0.5f, 0.5f},
                               {12, 12, 12, 12}};
    engine::AnimatorGraph graph;
    toolbox::TestList list = toolbox::TestList::Make();
    int step = 0;
};

}
