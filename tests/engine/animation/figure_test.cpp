/*
 * Plays the clips of a small two-bone figure in a test world and compares where a point on the
 * hand ends up after each step, then loads broken skeletons and compares their error messages. The
 * steps of the first test share one figure and build on each other, so the time and the tracks
 * that one leaves behind are where the next begins. Moving, removing or retiming a step changes
 * what the later ones have to expect.
 */
#include "engine/animation/figure.h"

#include <gmock/gmock.h>

#include <functional>

#include "engine/scene_object.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

// A hand at (10, 0) on an arm that hangs at the origin. "Idle" sinks it by 1 within a second, "Wave" turns the arm.
const char* const skeletonData = R"({"type": "Skeleton",
    "bones": [{"name": "Arm"}, {"name": "Hand", "parent": "Arm", "position": [10, 0]}],
    "parts": [{"name": "Glove", "bone": "Hand", "area": [0, 0, 4, 4]}],
    "clips": {
        "Idle": {"type": "AnimationClip", "curves": {"Hand:position.y": [[0, 0, -1, -1], [1, -1, -1, -1]]}},
        "Wave": {"type": "AnimationClip", "length": 0.5, "curves": {"Arm:rotation": 90, "Glove:alpha": 0.5}}}})";

TEST(Figure, PlaysOneClipAfterTheOther) {
    TestWorld world;
    TestAssets files;
    files.Write("arm.json", skeletonData);
    files.Write("figure.json", R"({"name": "Figure", "components": [
        {"type": "Figure", "skeleton": "arm", "startClip": "Idle", "fade": 0}]})");
    auto& figure = *Instantiate(The<Assets>().LoadTemplate("figure")).Get<Figure>();
    const struct {
        const char* what;
        std::function<void()> act;
        double seconds;
        const char* clip;
        Vector2 hand;
    } steps[] = {
        {"the first clip loops", [] {}, 1.25, "Idle", {10, -0.25f}},
        {"a clip that it does not have", [&] { figure.Play("Dance", true); }, 0, "Idle", {10, -0.25f}},
        {"once, and then on as before",
         [&] {
             // Wave lasts 0.5 seconds, so this step ends halfway through it. The next step spends
             // 0.25 seconds on the rest and 0.5 on the queued Idle, which gives -0.5.
             figure.Play("Wave", false);
             figure.Queue("Idle", true);
         },
         0.25,
         "Wave",
         {0, 10}},
        {"from the start", [] {}, 0.75, "Idle", {10, -0.5f}},
        {"frozen", [&] { figure.SetEnabled(false); }, 0.25, "Idle", {10, -0.5f}},
        {"at double speed",
         [&] { figure.SetEnabled(true), figure.Play("Idle", true, 0, 2); },
         0.25,
         "Idle",
         {10, -0.5f}},
        {"a second track leaves alone what it does not name",
         [&] { figure.Play("Wave", true, 1); },
         0.125,
         "Idle",
         {0.75f, 10}},
    };
    for (const auto& step : steps) {
        step.act();
        // The durations are multiples of 1/64, so no frame is lost in the cast. A step of 0
        // seconds runs no frame and shows what the call alone does.
        world.Frames(static_cast<int>(step.seconds * 64), 1.0 / 64);
        // The point is given where it lies in the resting skeleton, not relative to the hand.
        const Vector2 hand = figure.Carry(1, {10, 0});
        EXPECT_EQ(figure.CurrentClip(), step.clip) << step.what;
        EXPECT_NEAR(hand.x, step.hand.x, 0.02) << step.what;
        EXPECT_NEAR(hand.y, step.hand.y, 0.02) << step.what;
    }
    EXPECT_EQ(figure.GetSkeleton()->AlphaOf(figure.GetPose(), 0), 0.5f);
}

TEST(Skeleton, TellsWhatLeadsNowhere) {
    TestWorld world;
    TestAssets files;
    const std::pair<const char*, const char*> cases[] = {
        {R"("bones": [{"name": "Hand", "parent": "Arm"}])", "'Hand' hangs on the unknown bone 'Arm'"},
        {R"("bones": [{"name": "Hand", "parent": "Arm"}, {"name": "Arm"}])", "'Hand' stands before its parent"},
        {R"("clips": {"Idle": {"type": "AnimationClip", "curves": {"Arm:rotation": 1}}})", "no 'Arm:rotation'"},
        {R"("bones": [{"name": "Arm"}], "clips": {"Idle": {"type": "AnimationClip", "curves": {"Arm": 1}}})",
         "no 'Arm'"},
    };
    int number = 0;
    for (const auto& [data, fault] : cases) {
        const std::string name = "broken" + std::to_string(++number);
        // The cases leave out the outer braces and the type, which are added here.
        files.Write(name + ".json", std::string(R"({"type": "Skeleton", )") + data + "}");
        EXPECT_THAT([&] { The<Assets>().Load<Skeleton>(name); },
                    testing::ThrowsMessage<DataError>(testing::HasSubstr(fault)));
    }
}

}
}
