/*
 * Plays match results in the dialog, in the widget that runs by itself, through the debugger and
 * in the hero runes widget. The main test crosses each outcome with the time at which the reward
 * arrives and with tapping or watching, and demands exactly one ending for each combination. The
 * endings are counted by callbacks that refer to local variables, while helpers of the fixture
 * make rewards, send them and run the frames.
 */
#include "cheats/debug/match_result_dialog_debugger.h"
#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/pages/hero_runes_reward_widget.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/sample_rewards.h"
#include "player/game_database.h"

namespace quintara::meta {
namespace {

using match::EMatchResults;
using player::ERewardType;

struct MatchResults : DialogDevices {
    static std::shared_ptr<const match::GameMode> BossMode() {
        return match::GameModeBuilder(4, match::EMatchTypes::BossMatch)
            .With(*player::Database().gameModeDatabase->bossGameMode)
            .Build();
    }
    // The losses are subtracted from 10 stage points and rank 5: Loss(3, 1) leads to 7 points and
    // rank 4, shown as "-3" and "4".
    static std::shared_ptr<player::MatchReward> Loss(int stagePoints, int ranks) {
        const auto reward = SampleReward({});
        reward->previousProfileState.worldState.stagePoints = 10;
        reward->newProfileState.worldState.stagePoints = 10 - stagePoints;
        reward->previousProfileState.hero = {.rank = 5};
        reward->newProfileState.hero = {.rank = 5 - ranks};
        return std::make_shared<player::MatchReward>(reward);
    }
    // A null reward still counts as an answer, which differs from sending no signal at all.
    static void Complete(const std::shared_ptr<player::MatchReward>& reward) {
        core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch({}, reward);
    }

    // Returns the number of frames until the result has ended. Without `taps`, it taps once at the end.
    int PlayUntil(const int& endings, bool taps) {
        constexpr int longest = 600;
        for (int frame = 0; frame <= longest; ++frame) {
            if (endings > 0) return frame;
            // With taps, the button is pressed before every frame. Otherwise the only press comes
            // at frame 599, which leaves one frame to end before the last check.
            if (taps || frame == longest - 1) PressBack();
            Frames(1);
        }
        return longest;
    }
    static void PressBack() { core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch(); }
};

TEST_F(MatchResults, EndOnceWhetherWatchedOrTappedThrough) {
    const struct {
        const char* name;
        EMatchResults result;
        bool isBossFight;
        std::shared_ptr<player::MatchReward> reward;
        std::vector<std::string> texts;
    } cases[] = {
        {"points lost", EMatchResults::Defeat, false, Loss(3, 0), {"-3"}},
        {"a rank lost, too", EMatchResults::Defeat, false, Loss(3, 1), {"-3", "4"}},
        {"only a rank lost", EMatchResults::Defeat, false, Loss(0, 1), {"4"}},
        {"nothing lost", EMatchResults::Defeat, false, Loss(0, 0), {}},
        {"a defeat without an answer", EMatchResults::Defeat, false, nullptr, {}},
        {"a draw", EMatchResults::Draw, false, nullptr, {}},
        {"a boss beaten",
         EMatchResults::Victory,
         true,
         std::make_shared<player::MatchReward>(SampleReward({{ERewardType::HARD_CURRENCY, 50}})),
         {"50"}},
        {"a boss beaten, refused reward", EMatchResults::Victory, true, nullptr, {}},
        {"a boss standing", EMatchResults::Defeat, true, nullptr, {}},
    };
    enum { beforeOpening, later, never };
    // Nine cases, three arrivals and two ways to play make 54 runs. The rewards are made once and
    // shared by all runs of their case.
    for (const auto& c : cases) {
        for (const int arrival : {beforeOpening, later, never}) {
            for (const bool taps : {false, true}) {
                SCOPED_TRACE(engine::Format("{0}, arrival {1}, taps {2}", c.name, arrival, taps));
                int endings = 0;
                const auto context = std::make_shared<MatchResultDialogContext>();
                context->matchResult = c.result;
                if (c.isBossFight) context->gameMode = BossMode();
                context->hero = player::LocalUser().heroStorage.ActiveHero();
                context->resultShownCallback = [&] { ++endings; };
                core::GlobalContext::GetSignal<match::MatchFinishedSignal>().Dispatch({.isDraw = true});
                if (arrival == beforeOpening) Complete(c.reward);
                ui::OpenDialog(context);
                Frames(20);
                // The dialog has been open for 20 frames by now, so the answer meets a running
                // intro.
                if (arrival == later) Complete(c.reward);

                const int frames = PlayUntil(endings, taps);
                // Further taps after the end must not call the callback a second time.
                for (int tap = 0; tap < 5; ++tap) Back();
                EXPECT_EQ(endings, 1);
                if (arrival != never && taps) {
                    // Tapping has to save time, but only where an answer came; without one the
                    // dialog may go on waiting.
                    EXPECT_LT(frames, 180);
                }
                if (arrival != never && !taps) {
                    // Looked at only when watched to the end. Other texts may stand beside the
                    // expected ones, so a case with an empty list passes with any.
                    EXPECT_THAT(TextsBelow(Front().Object()), testing::IsSupersetOf(c.texts));
                }
                // The callback refers to the counter of this run, so the dialog has to be closed
                // before the counter goes out of scope.
                ui::CloseDialog<MatchResultDialog>();
                Frames(5);
            }
        }
    }
}

TEST_F(MatchResults, EndByThemselvesWhereNobodyWatches) {
    const std::string path = "match/result/auto";
    auto& widget = *engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path)).Get<MatchResultWidget>();
    int endings = 0;
    widget.OnFinished.Add([&] { ++endings; });
    widget.ShowIntro(nullptr);
    Frames(230);  // the clip takes 1 s
    // Nothing is tapped here: the widget has to end by itself between frame 230 and frame 250.
    EXPECT_EQ(endings, 0);
    Frames(20);
    EXPECT_EQ(endings, 1);
}

TEST_F(MatchResults, CanBeTriedWithoutAMatch) {
    auto& debugger = engine::NewObject("Debugger").Add<cheats::MatchResultDialogDebugger>();
    engine::FromJson(debugger, R"({"result": "Defeat", "previousState": {"rank": 3, "stagePoints": 8},
                                   "newState": {"rank": 2, "stagePoints": 5}})");
    // The second round shows that the same debugger can be used again. Both times 8 points become
    // 5, shown as "-3", beside the new rank 2.
    for (int presentation = 0; presentation < 2; ++presentation) {
        debugger.DebugIt();
        Frames(300);
        EXPECT_THAT(TextsBelow(Front().Object()), testing::IsSupersetOf({"-3", "2"}));
    }
}

TEST_F(MatchResults, RunesShowTheHeroesThatTheyDidNotUnlock) {
    const auto reward = std::make_shared<player::Reward>();
    for (const auto& hero : player::LocalUser().heroStorage.GetHeroes()) {
        if (!hero->IsLocked()) continue;
        // Puts each locked hero at half of the runes it needs: of 100, it owns 50. The reward of
        // 10 is not added to that, so the widget is expected to show "50%". An odd number would be
        // rounded down, to a little less than half.
        hero->runes.SetValue(hero->Definition().runesToUnlock / 2);
        const auto runes = std::make_shared<player::HeroRunesReward>();
        runes->hero = hero.get();
        runes->runes = hero->Definition().runesToUnlock / 10;
        reward->rewards.push_back(runes);
    }
    const auto heroes = reward->rewards.size();
    // With a single hero the step from one to the next would never be tried, so the test stops
    // here.
    ASSERT_GT(heroes, 1);
    for (const bool taps : {false, true}) {
        auto& widget = *engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("rewards/widgets/hero_runes"))
                            .Get<HeroRunesRewardWidget>();
        int endings = 0;
        widget.Initialize();
        widget.SetReward(reward);
        widget.ShowRewards([&] { ++endings; });
        // Each hero takes one round: its bar is either watched for 120 frames or cut short by a
        // first step, and another step leads on. The ending is due only after the last hero, so
        // the count must still be 0 at the start of every round.
        for (std::size_t shown = 0; shown < heroes; ++shown) {
            EXPECT_EQ(endings, 0);
            Frames(taps ? 1 : 120);
            if (taps) widget.Step();
            EXPECT_THAT(TextsBelow(widget.Object()), testing::Contains("50%"));
            widget.Step();
            Frames(30);
        }
        EXPECT_EQ(endings, 1);
    }
}

}
}
