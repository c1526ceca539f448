/*
 * Sets progress on bars that draw it in different ways and checks the size, fill or percentage
 * that results. Bars find their parts through references in the JSON, where "@Bar" may be the
 * object that carries the bar itself. Most checks follow SetProgress directly, because the plain
 * bars apply it at once. Animated bars and late layouts need frames, whose length is given so that
 * the values in between can be worked out.
 */
#include "toolbox/views/progress_bar.h"

#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::Image;

using ProgressBarTest = ViewTest;

TEST_F(ProgressBarTest, CirclesRoundToTheEvenPercent) {
    engine::SceneObject& object = Make(R"({
        "name": "Bar", "components": [{"type": "CircleGraphic"}, {"type": "MeshCircle"},
                                      {"type": "UICircleProgressBar", "circle": "@Bar"},
                                      {"type": "MeshCircleProgressBar", "circle": "@Bar"}]})");
    // A half goes to the even neighbour: 12.5 becomes 12 and 37.5 becomes 38. Values outside 0 to
    // 1 are held at the ends.
    struct {
        float progress;
        int percent;
    } cases[] = {{0.125f, 12}, {0.375f, 38}, {0.996f, 100}, {-1, 0}, {2, 100}};
    for (const auto& c : cases) {
        for (ProgressBar* bar : object.GetAll<ProgressBar>()) bar->SetProgress(c.progress);
        EXPECT_EQ(object.Get<engine::CircleGraphic>()->FillPercent(), c.percent) << c.progress;
        EXPECT_EQ(object.Get<MeshCircle>()->FillPercent(), c.percent) << c.progress;
    }
}

TEST_F(ProgressBarTest, RectanglesGrowToTheWidthOfTheirContainer) {
    engine::SceneObject& object = Make(R"({
        "components": [
            {"type": "RectTransformProgressBar", "progressBar": "@Filled", "container": "@Container",
             "minimalBarWidth": 20, "maxState": "@Full"},
            {"type": "RectTransformProgressBar", "progressBar": "@Filled", "container": "@Container",
             "axis": "Vertical"}],
        "children": [{"name": "Container", "transform": {"size": [200, 50]}, "children": [{"name": "Filled"}]},
                     {"name": "Full"}]})");
    const auto bars = object.GetAll<ProgressBar>();
    const auto& full = *object.Find("Full");
    // The minimal width is the start of the range and not a lower limit: 20 + 0.5 * (200 - 20) =
    // 110.
    bars[0]->SetProgress(0.5f);
    // The vertical bar too is measured by the container's width, so its height is 0.25 * 200 = 50
    // and not a quarter of the container's height.
    bars[1]->SetProgress(0.25f);
    EXPECT_EQ(object.Find("Container/Filled")->GetTransform().Size(), (engine::Vector2{110, 50}));
    // Zero hides the bar completely; the minimal width of 20 does not apply to it.
    bars[0]->SetProgress(0);
    EXPECT_EQ(object.Find("Container/Filled")->GetTransform().Size().x, 0);
    bars[0]->SetProgress(1);
    EXPECT_FALSE(full.IsActive());
    // Being full does not bring up the full state by itself. It takes the second argument, and
    // then the container gives way to it.
    bars[0]->SetProgress(1, true);
    EXPECT_TRUE(full.IsActive());
    EXPECT_FALSE(object.Find("Container")->IsActive());
}

TEST_F(ProgressBarTest, RectanglesFollowALayoutThatCameLater) {
    engine::SceneObject& object = Make(R"({
        "name": "Bar", "transform": {"size": [100, 50]},
        "components": [{"type": "RectTransformProgressBar", "progressBar": "@Filled", "container": "@Bar"}],
        "children": [{"name": "Filled"}]})");
    object.Get<ProgressBar>()->SetProgress(1);
    // The width changes after the progress was set. The bar has to follow in the next frame
    // without being told its progress again.
    object.GetTransform().SetWidth(300);
    world.Frames(1, 0.25);
    EXPECT_EQ(object.Find("Filled")->GetTransform().Size().x, 300);
}

TEST_F(ProgressBarTest, SpritesMayBeMoreThanFull) {
    engine::SceneObject& object = Make(R"({
        "name": "Bar", "components": [{"type": "SpriteRenderer"},
                                      {"type": "SpriteRendererProgressBar", "spriteRenderer": "@Bar", "totalWidth": 10}]})");
    auto& bar = *object.Get<ProgressBar>();
    // The drawn width goes beyond the total, 1.5 * 10 = 15, while the progress that is reported
    // stops at 1.
    bar.SetProgress(1.5f);
    EXPECT_EQ(object.Get<engine::SpriteRenderer>()->DrawSize(), (engine::Vector2{15, 1}));
    EXPECT_EQ(bar.Progress(), 1);
}

class AnimatedBarTest : public ViewTest {
protected:
    // The fill amounts of the bar, of the preview of an increase and of that of a decrease.
    std::vector<float> Fills(int framesLater = 0) {
        world.Frames(framesLater, 0.25);
        std::vector<float> fills;
        for (const Image* image : object.GetAllBelow<Image>()) fills.push_back(image->FillAmount());
        return fills;
    }

    engine::SceneObject& object = Make(R"({
        "components": [{"type": "AnimatedProgressBarComponent", "progressBar": "@Bar", "positivePreviewBar": "@Rise",
                        "negativePreviewBar": "@Fall", "barAnimationCurve": [[0, 0, 1, 1], [1, 1, 1, 1]]}],
        "children": [{"name": "Bar", "components": [{"type": "Image"}]},
                     {"name": "Rise", "components": [{"type": "Image"}]},
                     {"name": "Fall", "components": [{"type": "Image"}]}]})");
    // Must stay below the object, since members are initialised in the order of their declaration.
    AnimatedProgressBarComponent& bar = *object.Get<AnimatedProgressBarComponent>();
};

TEST_F(AnimatedBarTest, ShowsWhereItIsHeading) {
    using Expected = std::vector<float>;
    world.Frames(1, 0.25);
    bar.SetProgress(0.8f);
    // On a rise the preview jumps to the target at once and the bar follows, by 0.2 in each frame
    // of a quarter second.
    EXPECT_EQ(Fills(), (Expected{0, 0.8f, 0}));
    EXPECT_EQ(Fills(2), (Expected{0.4f, 0.8f, 0}));
    // Were the animation started again here, the bar would not be at 0.6 after the next frame.
    bar.SetProgress(0.8f);
    EXPECT_EQ(Fills(1), (Expected{0.6f, 0.8f, 0})) << "the same again disturbs nothing";
    EXPECT_EQ(Fills(1), (Expected{0.8f, 0.8f, 0}));
    // On a fall the roles change: the bar drops at once and the other preview shrinks behind it,
    // from 0.8 to 0.4 after half a second.
    bar.SetProgress(0);
    EXPECT_EQ(Fills(2), (Expected{0, 0, 0.4f}));
    // Deactivation ends the running animation, and no preview is left standing.
    object.SetActive(false);
    EXPECT_EQ(Fills(), (Expected{0, 0, 0}));
    // Nothing can animate while the object is inactive, so the bar takes the value directly and
    // shows no preview.
    bar.SetProgress(0.5f);
    EXPECT_EQ(Fills(), (Expected{0.5f, 0, 0}));
}

TEST_F(ProgressBarTest, AnAnimatorReachesItsTarget) {
    engine::SceneObject& object = Make(R"({
        "name": "Bar", "components": [{"type": "Image"}, {"type": "ImageProgressBar", "progressBar": "@Bar"},
                                      {"type": "ProgressBarAnimator"}]})");
    auto& bar = *object.Get<ProgressBar>();
    auto& animator = *object.Get<ProgressBarAnimator>();
    animator.AnimateProgress(0.9f, 1);
    // 0.9 of the one second has passed, so the bar stands at 0.9 * 0.9 = 0.81.
    world.Frames(3, 0.3);
    EXPECT_NEAR(bar.Progress(), 0.81f, 0.001f);
    // These frames run past the end, and the bar must stop exactly at the target instead of
    // overshooting.
    world.Frames(2, 0.3);
    EXPECT_EQ(bar.Progress(), 0.9f);
    // A duration of 0 sets the value within the call, without waiting for a frame.
    animator.AnimateProgress(0.1f, 0);
    EXPECT_EQ(bar.Progress(), 0.1f);
}

}
}
