#include "match/engine/match_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/match_result_dialog.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/sample_rewards.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using player::ERewardType;

struct RewardScreens : DialogDevices {
    static std::shared_ptr<Reward> Gold(int amount) {
        return SampleReward({{ERewardType::SOFT_CURRENCY, amount}, {ERewardType::CREDITS, 1}});
    }
    static bool Shows(const std::string& text) { return std::ranges::count(TextsBelow(Front().Object()), text) > 0; }

    void PressBackInEveryFrame(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            GetSignal<app::BackButtonPressedSignal>().Dispatch();
            Frames(1);
        }
    }
};

TEST_F(RewardScreens, TheRewardsDialogEndsOnceWhateverBecomesOfItsReward) {
    using Promise = engine::Promise<std::shared_ptr<Reward>>;
    const struct {
        const char* name;
        std::function<void(const Promise&)> settle;
        int presentations;
    } cases[] = {
        {"granted", [](const Promise& p) { p.Resolve(Gold(5)); }, 1},
        {"empty", [](const Promise& p) { p.Resolve(SampleReward({})); }, 1},
        {"refused", [](const Promise& p) { p.Reject(engine::Error("refused")); }, 0},
        {"never there", [](const Promise&) {}, 0},
    };
    for (const auto& c : cases) {
        for (const int delay : {0, 5, 120}) {
            SCOPED_TRACE(c.name + std::string(" after ") + std::to_string(delay));
            int presentations = 0, closings = 0;
            const auto context = ContextWith(nullptr);
            context->presentationFinishedCallback = [&] { ++presentations; };
            context->dialogClosedCallback = [&] { ++closings; };
            if (delay == 0) c.settle(context->rewardPromise);
            ui::OpenDialog(context);
            if (delay > 0) {
                PressBackInEveryFrame(delay);
                EXPECT_EQ(closings, 0);
                c.settle(context->rewardPromise);
            }
            PressBackInEveryFrame(450);

            EXPECT_FALSE(IsOpen<RewardsDialog>());
            EXPECT_EQ(presentations, c.presentations);
            EXPECT_EQ(closings, 1);
        }
    }
}

TEST_F(RewardScreens, QueuedRewardsFollowEachOtherAndANewContextBeginsAnew) {
    const auto service = core::GlobalContext::GetService<RewardService>();
    int closings = 0;
    const auto replaced = ContextWith(Gold(10));
    replaced->dialogClosedCallback = [&] { ++closings; };
    service->ShowReward(replaced);
    service->ShowReward(ContextWith(Gold(30)));
    service->ShowReward(ContextWith(Gold(40)));
    Frames(90);
    EXPECT_TRUE(Shows("+10"));
    ui::OpenDialog(ContextWith(Gold(20)));
    EXPECT_EQ(closings, 1);

    for (const char* amount : {"+20", "+30", "+40"}) {
        Frames(90);
        EXPECT_TRUE(Shows(amount)) << amount;
        EXPECT_FALSE(Shows("+10"));
        Back();
    }
    EXPECT_FALSE(IsOpen<RewardsDialog>());
}

TEST_F(RewardScreens, AMatchRewardReachesTheMapOnceWheneverItComes) {
    std::vector<int> scheduled;
    GetSignal<ScheduleRewardMapTransitionSignal>().AddListener([&](const std::shared_ptr<Reward>& reward) {
        scheduled.push_back(reward->GetRewardAmount(ERewardType::SOFT_CURRENCY));
    });
    enum { beforeOpening, whileOpen, afterClosing };
    for (const int arrival : {beforeOpening, whileOpen, afterClosing}) {
        SCOPED_TRACE(arrival);
        const auto payAt = [&](int moment) {
            if (moment != arrival) return;
            for (const int gold : {7, 9})
                GetSignal<match::MatchCompletedSignal>().Dispatch(
                    {}, std::make_shared<MatchReward>(Gold(gold), 1, Gold(8)));
        };
        int endings = 0;
        const auto context = std::make_shared<MatchResultDialogContext>();
        context->resultShownCallback = [&] { ++endings; };
        scheduled.clear();
        GetSignal<match::MatchFinishedSignal>().Dispatch({.isDraw = true});
        payAt(beforeOpening);
        ui::OpenDialog(context);
        PressBackInEveryFrame(30);
        EXPECT_EQ(endings, 0);
        payAt(whileOpen);
        PressBackInEveryFrame(420);
        EXPECT_EQ(endings, 1);
        EXPECT_THAT(scheduled, testing::IsEmpty());

        ui::CloseDialog<MatchResultDialog>();
        Frames(2);
        payAt(afterClosing);
        EXPECT_THAT(scheduled, testing::ElementsAre(7, 8));
    }
}

}
}
