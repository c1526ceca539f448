/*
 * Opens the rewards dialog through each button of the tester and follows it over time. Shortly
 * after opening, a late reward must not show its widget yet. After a longer wait the dialog must
 * still be open if the reward was granted and closed by itself if it failed.
 */
#include "cheats/debug/reward_dialog_tester.h"

#include "meta/profile/dialog_devices.h"
#include "meta/rewards/rewards_dialog.h"

namespace quintara::cheats {
namespace {

using RewardDialogTesterTest = meta::DialogDevices;

TEST_F(RewardDialogTesterTest, OpensTheRewardsDialogHoweverTheRewardComes) {
    server->SetAccountLevel(player::LocalUser().playerTag, "DEVELOPER");
    const int goldBefore = player::LocalUser().softCurrency.Amount();
    const struct {
        const char* button;
        bool isLate, isGranted;
    } cases[] = {{"At once", false, true}, {"Late", true, true}, {"Server", false, true}, {"Failed", true, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.button);
        Open<RewardDialogTester>();
        Press(c.button);
        // The server has to answer before the frames are counted, since this case expects its
        // widget after the same 30 frames as the immediate one.
        if (c.button == std::string("Server")) Settle();
        Frames(30);
        ASSERT_TRUE(IsOpen<meta::RewardsDialog>());
        const auto& rewards = dynamic_cast<meta::RewardsDialog&>(Front());
        // The inequality means that the widget is there exactly when the reward is not late.
        EXPECT_NE(rewards.TryGetWidget<meta::RewardWidget>() != nullptr, c.isLate);
        Frames(180);
        EXPECT_EQ(IsOpen<meta::RewardsDialog>(), c.isGranted);
        ui::CloseDialog<meta::RewardsDialog>();
        Frames(30);
    }
    EXPECT_GT(player::LocalUser().softCurrency.Amount(), goldBefore);
}

}
}
