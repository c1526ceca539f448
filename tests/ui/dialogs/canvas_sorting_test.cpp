/*
 * Checks how sprites and nested canvases under a dialog get sorting orders that follow the
 * dialog's own canvas. Two dialogs with different base orders are used, so that moving a part from
 * one to the other shows when the numbers are renewed.
 */
#include "ui/dialogs/canvas_sorting.h"

#include <gmock/gmock.h>

#include "engine/scene_object.h"
#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/world_graphics.h"

namespace quintara::ui {
namespace {

using engine::NewObject;

TEST(CanvasSorter, NumbersWhatSortsItselfAfterItsCanvas) {
    TestWorld world;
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
    // Counting starts after the canvas's 1000: the sprite is first and gets 1001, the nested
    // canvas is second, and 1002 plus its offset of 5 makes 1007.
    EXPECT_EQ(orders(), "1001 1007");
    EXPECT_TRUE(nested.Get<engine::Canvas>()->HasOwnSorting());
    EXPECT_EQ(nested.Get<engine::Canvas>()->GetSorting().layer, engine::ESortingLayer::Popup);
    auto& other = makeDialog(2000);
    world.Frames(1);
    sprite.SetParent(&other);
    // A new parent does not change the number at once; the next frame gives 2001. The nested
    // canvas keeps 1007 although it is now the only one left.
    EXPECT_EQ(orders(), "1001 1007");
    world.Frames(1);
    EXPECT_EQ(orders(), "2001 1007") << "late in the frame";
}

}
}
