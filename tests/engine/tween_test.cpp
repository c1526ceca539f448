/*
 * Tests tweens, which move a value from a start to an end over time and hand it to a setter. The
 * fixture's Frame advances the clock, runs code as a frame would and then updates the tweens,
 * while `shown` and `events` record values and callbacks. A playing tween goes on without its
 * Tween object: several tests start one on a temporary.
 */
#include "engine/tween.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {
namespace {

using testing::ElementsAre;

struct TweenTest : testing::Test {
    World world;
    World::Use use{world};
    std::vector<float> shown;
    std::string events;
    Callback<float> show = [this](float value) { shown.push_back(value); };

    // One frame: what happens in it before the tweens move, then the tweens.
    void Frame(double seconds, Callback<> before = nullptr) {
        auto& clock = The<Clock>();
        clock.Advance(seconds);
        // Runs after the clock has moved, so a tween started here meets an Update whose time
        // passed before it began.
        before();
        The<Tweens>().Update(clock.DeltaTime(), clock.UnscaledDeltaTime());
    }
    Callback<> Note(const char* text) {
        return [this, text] { events += text; };
    }
};

TEST_F(TweenTest, BeginsInItsFirstFrameAndEndsExactly) {
    Tween tween;
    Frame(10, [&] {
        tween.Start(
            1.0f, 1.1f, 0.5f, show,
            {.ease = Ease::Linear, .delay = 0.5f, .onBegan = Note("began "), .onCompleted = Note("completed ")});
    });
    Frame(0.25);
    EXPECT_TRUE(shown.empty());
    EXPECT_TRUE(tween.IsPlaying());
    for (int i = 0; i < 5; ++i) Frame(0.25);
    // The 10 seconds before the start do not count. The delay ends with the second frame of 0.25,
    // which shows the start, the next shows the middle, and the last must be exactly the end.
    EXPECT_THAT(shown, ElementsAre(1.0f, testing::FloatEq(1.05f), 1.1f));
    EXPECT_EQ(events, "began completed ");
    EXPECT_FALSE(tween.IsPlaying());
    tween.Complete();
    tween.Kill();
    EXPECT_EQ(shown.size(), 3u);
}

TEST_F(TweenTest, RepeatsForwardsOrBothWays) {
    struct {
        int loops;
        bool isYoyo;
        std::vector<float> shown;
    } cases[] = {
        {2, false, {5, 0, 5, 10}},
        {2, true, {5, 10, 5, 0}},
        {-1, true, {5, 10, 5, 0, 5, 10}},
    };
    // Between loops the value jumps to the next loop's start: at second 1 it shows 0, not 10. With
    // yoyo, the second loop runs back, so two loops end at 0.
    for (const auto& c : cases) {
        shown.clear();
        Tween tween;
        tween.Start(0, 10, 1, show, {.ease = Ease::Linear, .loops = c.loops, .isYoyo = c.isYoyo});
        for (int i = 0; i < 6; ++i) Frame(0.5);
        EXPECT_EQ(shown, c.shown);
        tween.Kill();
    }
}

TEST_F(TweenTest, MovesAnyKindOfValue) {
    struct Node : virtual Living {
        Vector3 scale;
        Color color;
        int amount = 0;
        void SetScale(Vector3 value) { scale = value; }
    } node;
    Tween().Start(node.scale, {2, 4, 6}, 1, Bind<&Node::SetScale>(&node), {.curve = Curve::Linear({{0, 0}, {1, 1}})});
    Tween().Start(Color{1, 1, 1, 0}, Color{1, 0, 1, 1}, 1, Bind(&node, [&](Color value) { node.color = value; }),
                  {.ease = Ease::Linear});
    Tween().StartCounting(-2'000'000'000, 2'000'000'001, 1, Bind(&node, [&](int value) { node.amount = value; }),
                          {.ease = Ease::Linear});
    Frame(0.5);
    EXPECT_EQ(node.scale, Vector3(1, 2, 3));
    EXPECT_EQ(node.color, (Color{1, 0.5f, 1, 0.5f}));
    // The span of 4,000,000,001 is too large for an int. Half of it leads to 0.5, which is rounded
    // to 1.
    EXPECT_EQ(node.amount, 1);
    Frame(0.5);
    EXPECT_EQ(node.amount, 2'000'000'001);
}

TEST_F(TweenTest, EndsAtOnceWithoutDurationAndMayStartAgainFromItsEnd) {
    auto tween = std::make_unique<Tween>();
    // With no duration Start sets the end and completes before it returns, so the callback starts
    // the same tween from inside its own Start.
    tween->Start(0, 1, 0, show, {.onCompleted = [&] { tween->Start(1, 2, 1, show, {.onCompleted = Note("second")}); }});
    EXPECT_THAT(shown, ElementsAre(1));
    EXPECT_TRUE(tween->IsPlaying());
    Frame(1);
    EXPECT_THAT(shown, ElementsAre(1, 2));
    EXPECT_EQ(events, "second");
    tween->Start(0, 1, 0, [&](float) { tween.reset(); });
    EXPECT_FALSE(tween);
}

TEST_F(TweenTest, KillingLeavesTheValueAndCompletingGoesToTheEnd) {
    Tween killed, completed, killsItself;
    const TweenOptions options{.ease = Ease::Linear, .onCompleted = Note("completed ")};
    killed.Start(0, 4, 1, show, options);
    completed.Start(0, 8, 1, show, options);
    killsItself.Start(
        0, 1, 0.1f, [&](float) { killsItself.Kill(); }, options);
    Frame(0.5);
    killed.Kill();
    completed.Complete();
    Frame(0.5);
    EXPECT_THAT(shown, ElementsAre(2, 4, 8));
    // Neither Kill reports completion, not even the one from the setter at the end.
    EXPECT_EQ(events, "completed ");
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
    struct Node : virtual Living {};
    auto node = std::make_unique<Node>();
    Tween early, last;
    early.Start(0, 1, 1, Bind(node.get(), [&](float value) { show(value); }), {.onCompleted = Note("early")});
    last.Start(0, 1, 0.1f, Bind(node.get(), [&](float) { node.reset(); }), {.onCompleted = Note("last")});
    Frame(0.5);
    early.Complete();
    Frame(1);
    // `early` was shown once before `last` took the node away; after that Complete neither sets
    // nor reports.
    EXPECT_EQ(shown.size(), 1u);
    EXPECT_FALSE(early.IsPlaying());
    EXPECT_EQ(events, "");
}

TEST_F(TweenTest, StandsStillWithGameTimeUnlessUnscaled) {
    The<Clock>().SetTimeScale(0);
    Tween().Start(0, 1, 1, show);
    Tween().Start(0, 5, 1, show, {.isUnscaled = true});
    Frame(1);
    // The scaled tween still takes part, with no time passed, and shows its start.
    EXPECT_THAT(shown, ElementsAre(0, 5));
}

TEST_F(TweenTest, AnExceptionEndsOneTweenOnly) {
    int calls = 0;
    Tween().Start(0, 1, 1, [&](float) {
        ++calls;
        throw Error("broken setter");
    });
    Tween().Start(0, 1, 1, show);
    Frame(0.5);
    Frame(0.5);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(shown.size(), 2u);
}

}
}
