/*
 * Follows the win count reward from charging through collecting to its cooldown and back. One test
 * reads the state from the user's data while time passes, one sends the collect signal in the
 * started game and waits for the refusal, and one drives the widget alone and reads its animator,
 * fill and texts.
 */
#include "meta/menu/menu_action_service.h"
#include "meta/profile/dialog_devices.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/rewards/rewards_dialog.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

struct DailyChest : DialogDevices {
    // The widget gets a canvas of its own as parent, and two frames to start before a test calls
    // it.
    WinCountRewardWidget& MakeWidget() {
        auto& screen = engine::NewObject("Screen");
        screen.Add<engine::Canvas>();
        auto& object = Instantiate(engine::The<engine::Assets>().LoadTemplate("widgets/win_count_reward"), &screen);
        Frames(2);
        return *object.Get<WinCountRewardWidget>();
    }
    static std::string StateOf(const WinCountRewardWidget& widget) {
        return widget.Object().Get<engine::Animator>()->CurrentState()->name;
    }
    static int FillOf(const WinCountRewardWidget& widget) {
        return widget.Object().GetBelow<engine::CircleGraphic>(false)->FillPercent();
    }
};

TEST_F(DailyChest, ItsRestEndsWithoutNewsFromTheBackend) {
    using enum EWinCountRewardStates;
    const player::User& user = player::LocalUser();
    EXPECT_EQ(WinCountRewardHelper::GetState(user), Charging);
    Cheat("finishWinCountReward");
    EXPECT_EQ(WinCountRewardHelper::GetState(user), Collectable);

    CollectWinCountRewardCommand().Execute();
    Settle();
    // Stops 10 seconds before the end of the cooldown; the 11 seconds below then reach one second
    // beyond it. The user isn't fetched in between.
    Pass(engine::TimeSpan::FromSeconds(WinCountRewardHelper::CooldownDuration - 10));
    EXPECT_EQ(WinCountRewardHelper::GetState(user), Cooldown);
    Pass(engine::TimeSpan::FromSeconds(11));
    EXPECT_EQ(WinCountRewardHelper::GetState(user), Charging);
}

TEST(DailyChestInTheMenu, ARefusalIsToldAndLeavesTheMenuFree) {
    StartedDevices devices;
    devices.StartGame();
    // Idle means that Menu is the only scene and that actions may run. The same condition is
    // awaited at the start and again after the refusal.
    const auto isMenuIdle = [] {
        return StartedDevices::Scenes() == std::vector<std::string>{"Menu"} &&
               core::GlobalContext::GetService<MenuActionService>()->CanExecuteActions();
    };
    devices.RunUntil(isMenuIdle);

    core::GlobalContext::GetSignal<CollectWinCountRewardSignal>().Dispatch();  // without a single win
    // The dialog opens at once, before the answer is known, and has to give way to the popup.
    EXPECT_TRUE(devices.IsOpen<RewardsDialog>());
    devices.RunUntil([&] { return devices.IsOpen<ui::PopupDialog>(); });
    devices.Frames(30);
    EXPECT_FALSE(devices.IsOpen<RewardsDialog>());
    devices.Press();
    devices.Frames(30);
    devices.RunUntil(isMenuIdle);
}

TEST_F(DailyChest, TheWidgetFillsWithVictoriesAndCountsItsRestDown) {
    WinCountRewardWidget& widget = MakeWidget();
    int gains = 0;
    widget.FinishedPointGain.Add([&] { ++gains; });
    widget.SetCurrentPoints(3);
    widget.SetState(EWinCountRewardStates::Charging, true);
    // Five points are the goal: 4 of 5 fill 80 percent, and the fifth win makes the reward
    // collectable.
    for (const auto& [points, fill, state] : {std::tuple(4, 80, "Charging"), std::tuple(5, 100, "Collectable")}) {
        widget.Victory(points);
        Frames(120);
        EXPECT_EQ(FillOf(widget), fill);
        EXPECT_EQ(StateOf(widget), state);
    }
    // One gain for each call of Victory; SetCurrentPoints and SetState add none.
    EXPECT_EQ(gains, 2);

    widget.SetCurrentPoints(0);
    widget.SetCooldown(5);
    widget.CollectReward();
    Frames(120);
    EXPECT_EQ(StateOf(widget), "Cooldown");
    // After 120 frames the widget still rests; 300 more take it past the cooldown of 5, back to an
    // empty count.
    Frames(300);
    EXPECT_THAT(TextsBelow(widget.Object()), testing::Contains("0/5"));
    EXPECT_EQ(StateOf(widget), "Charging");
}

}
}
