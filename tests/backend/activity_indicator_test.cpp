/*
 * Checks when the activity indicator blocks input, shows itself and lets go while requests are
 * under way. Each signal and each answer is written into a story together with the game time since
 * the start, so a single text holds both order and timing. Requests go through the network of the
 * Devices base, whose delay sets how long they take.
 */
#include "app/assets/view_components.h"
#include "backend/activity_indicator_service.h"
#include "backend/devices.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::backend {
namespace {

class ActivityIndicatorTest : public testing::Test, protected Devices {
protected:
    ActivityIndicatorTest() {
        Login();
        // Taken after the login, so the time the login needed does not appear in the story.
        start = engine::The<engine::Clock>().GameTime();
        core::GlobalContext::GetSignal<ui::ToggleOverlaySignal>().AddListener(
            [this](std::optional<bool> indicator, std::optional<bool> blocker) {
                // The indicator is asked first, so "blocked" means that input is held back with
                // nothing shown yet.
                Note(indicator == true ? "shown" : blocker == true ? "blocked" : "free");
            });
    }

    void Note(std::string_view what) {
        story += engine::Format("{0} {1:0.0}, ", what, engine::The<engine::Clock>().GameTime() - start);
    }
    engine::Promise<> SendFor(double seconds) {
        // The delay belongs to the network and is set anew before each request.
        Current().network->delay = seconds;
        return Send(routes.updateCorvalAttributes, {""}, {.withIndicator = true}).Then([this] { Note("answer"); });
    }

    double start = 0;
    std::string story;
};

TEST_F(ActivityIndicatorTest, BlocksAtOnceShowsLateAndNeverFlickers) {
    const struct {
        // Without a second request its start is -1. The indicator appears after 0.5 seconds and
        // then stays for at least another 0.5, so a request of 0.6 seconds is answered at 1.0.
        // Answers wait for the release: in the third case the first is ready at 0.2 but arrives at
        // 2.0 together with the second. In the last, a request sent at 0.9 keeps the indicator up
        // until 1.4, without a gap.
        double firstTakes, secondStartsAt, secondTakes;
        const char* story;
    } cases[] = {
        {0.3, -1, 0, "blocked 0.0, free 0.3, answer 0.3, "},
        {0.6, -1, 0, "blocked 0.0, shown 0.5, free 1.0, answer 1.0, "},
        {0.2, 0, 2, "blocked 0.0, shown 0.5, free 2.0, answer 2.0, answer 2.0, "},
        {0.8, 0.9, 0.5, "blocked 0.0, shown 0.5, free 1.4, answer 1.4, answer 1.4, "},
    };
    for (const auto& c : cases) {
        start = engine::The<engine::Clock>().GameTime();
        const auto first = SendFor(c.firstTakes);
        if (c.secondStartsAt >= 0) {
            // The 0.9 seconds become 54 frames.
            Frames(static_cast<int>(c.secondStartsAt * 60));
            SendFor(c.secondTakes);
        }
        Await(first);
        // Empties the story for the next case while comparing it.
        EXPECT_EQ(std::exchange(story, ""), c.story);
    }
}

TEST_F(ActivityIndicatorTest, CoversTheSceneWhileItShows) {
    engine::The<engine::SceneSystem>().Load("Dialogs");
    Frames(2);
    const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    const auto request = SendFor(2);
    // One second in, the indicator is past its delay of 0.5 and the request of 2 seconds is still
    // running.
    Frames(60);
    EXPECT_TRUE(dialogs->IsDialogOpen<app::OverlayDialog>());
    Await(request);
    EXPECT_FALSE(dialogs->IsDialogOpen<app::OverlayDialog>());
}

TEST_F(ActivityIndicatorTest, IsReleasedBeforeAFailureIsHandled) {
    core::GlobalContext::GetSignal<BackendRequestFailedSignal>().AddListener(
        [this](const std::string&, const std::exception&) { Note("failed"); });
    Current().network->isDown = true;
    AwaitFailure(SendFor(0));
    // Input is free again before the failure is announced, so a handler can open a dialog that is
    // usable. No "answer" is noted, as that step runs on success alone.
    EXPECT_EQ(story, "blocked 0.0, free 0.0, failed 0.0, ");
}

TEST_F(ActivityIndicatorTest, AWaitingCallerMayUseItAgain) {
    const auto indicator = core::GlobalContext::GetService<ActivityIndicatorService>();
    const engine::Living first, second;
    indicator->StartIndicator(first);
    indicator->StartIndicator(second);
    // Stays pending because the second caller is still busy. The continuation then starts the
    // indicator anew while the service is still working through its release.
    const auto again = indicator->StopIndicator(first).Then([&] {
        indicator->StartIndicator(first);
        return indicator->StopIndicator(first, 7);
    });
    // No frame has passed and nothing was shown, so there is no minimum time to wait out and the
    // last stop completes at once.
    EXPECT_FALSE(indicator->StopIndicator(second).IsPending());
    // The value given to StopIndicator comes out of the promise when the indicator is free.
    EXPECT_EQ(Await(again), 7);
}

}
}
