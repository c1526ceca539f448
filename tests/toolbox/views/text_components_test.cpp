/*
 * Tests how a text component passes text to its label: at once, after a delay, or when its object
 * becomes active, and how it scales a new text up.
 */
#include "toolbox/views/text_components.h"

#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

class TextTest : public ViewTest {
protected:
    float ScaleAfter(int frames) {
        world.Frames(frames, 0.25);
        return label.GetTransform().LocalScale().x;
    }

    // The curve has slope 2 throughout, so the scale is twice the time until 0.9 s: two frames of
    // 0.25 s give 1, and after four it stays at 1.8. The object is declared before label and text,
    // which are read from it while the fixture is built.
    engine::SceneObject& object = Make(R"({
        "name": "Amount",
        "components": [{"type": "Label"}, {"type": "ScalingAnimationTextComponent", "textComponent": "@Amount",
                                           "animationCurve": [[0, 0, 2, 2], [0.9, 1.8, 2, 2]]}]})");
    engine::Label& label = *object.Get<engine::Label>();
    ATextComponent& text = *object.Get<ATextComponent>();
};

TEST_F(TextTest, OnlyTheLastDelayedTextComes) {
    text.SetTextDelayed("first", 0.5f);
    text.SetTextDelayed("second", engine::Color{1, 0, 0}, 1);
    world.Frames(3, 0.25);
    EXPECT_EQ(label.Text(), "");
    world.Frames(1, 0.25);
    EXPECT_EQ(label.Text(), "second");
    EXPECT_EQ(label.GetColor(), (engine::Color{1, 0, 0}));
    text.SetTextDelayed("third", 0.5f);
    // An immediate text also cancels the delayed one, which was due after two frames.
    text.SetText("now");
    world.Frames(4, 0.25);
    EXPECT_EQ(label.Text(), "now");
}

TEST_F(TextTest, EachTextGrowsToItsWholeSize) {
    world.Frames(1, 0.25);
    text.SetText("5");
    EXPECT_EQ(label.Text(), "5");
    EXPECT_EQ(ScaleAfter(0), 0);
    EXPECT_FLOAT_EQ(ScaleAfter(2), 1);
    EXPECT_FLOAT_EQ(ScaleAfter(2), 1.8f);
}

TEST_F(TextTest, WhatCannotBeSeenWaits) {
    object.SetActive(false);
    text.SetText("5");
    EXPECT_EQ(text.Text(), "5");
    EXPECT_EQ(label.Text(), "");
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "5");
    ScaleAfter(1);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_FLOAT_EQ(ScaleAfter(5), 1.8f) << "hidden on its way";
}

}
}
