/*
 * Plays the match result dialog to its end for differently paid matches and checks that its
 * callback fires exactly once, whether the player taps in every frame or rarely. Paid builds a
 * reward with a profile snapshot whose keys and rank stand for the time before the match. The test
 * dispatches the finished signal, opens the dialog and then sends the reward with the completed
 * signal, so the dialog has to wait for it. Rounds share one fixture, so both dialogs are closed
 * before the next begins.
 */
#include "match/engine/match_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/rewards/sample_rewards.h"
#include "player/hero.h"
#include "player/reward_definitions.h"

namespace quintara::meta {
namespace {

using player::ERewardType;

// A reward for a victory over a strong opponent, which comes in a book.
int OpponentBookId() {
    // The id is searched by content, so the test does not depend on a fixed number. The first
    // definition with opponent details and set visuals is taken, and a database without one stops
    // the test with the error below.
    for (const player::RewardDefinition* reward : player::Database().rewardDefinitions) {
        if (reward->opponentRewardDetails && reward->opponentRewardDetails->resultVisuals.IsSet()) return reward->Id();
    }
    throw engine::Error("No opponent gives a book");
}

struct PvPVictory : DialogDevices {
    // The hero had this many keys and this rank before the match.
    std::shared_ptr<player::MatchReward> Paid(int keys, int rank,
                                              std::initializer_list<std::pair<ERewardType, int>> amounts) {
        const auto reward = SampleReward(amounts);
        // The snapshot has to be assigned before keys and rank are written, or it would replace
        // them.
        reward->previousProfileState = reward->newProfileState = player::PlayerProfileSnapshot(player::LocalUser());
        reward->previousProfileState.hero->keys = keys;
        reward->previousProfileState.hero->rank = rank;
        return std::make_shared<player::MatchReward>(reward);
    }
};

TEST_F(PvPVictory, ShowsWhatWasPaidAndEndsOnceHoweverThePlayerTaps) {
    using enum ERewardType;
    const auto withKey = Paid(1, 1, {{STAGE_POINTS, 3}, {SOFT_CURRENCY, 137}, {HARD_CURRENCY, 21}});
    const auto withoutKey = Paid(0, 1, {{STAGE_POINTS, 1}});
    const auto bossWaits = Paid(0, 1, {});
    bossWaits->reward->previousProfileState.worldState.bossAvailable = true;
    const auto highestRank = Paid(1, 0, {{STAGE_POINTS, 1}, {SOFT_CURRENCY, 137}});
    highestRank->newHighestRankReached = true;
    // A copy of its own, so that the opponent reward set on it does not appear in the "with a key"
    // row.
    const auto withOpponent = std::make_shared<player::MatchReward>(*withKey);
    withOpponent->opponentReward = SampleReward({{SOFT_CURRENCY, 88}});
    const auto onlyOpponent =
        std::make_shared<player::MatchReward>(nullptr, OpponentBookId(), withOpponent->opponentReward);
    const struct {
        const char* name;
        std::shared_ptr<player::MatchReward> reward;
        std::vector<std::string> texts;  // seen on the way
    } cases[] = {
        {"with a key", withKey, {"3", "137", "21"}},
        {"without a key",
         withoutKey,
         {"1", "Your hero has no key for the chest.\nThe shop has free ones every few hours."}},
        {"while the boss waits", bossWaits, {"0", "Stage points"}},
        {"with the highest rank", highestRank, {"1", "137"}},
        {"with an opponent reward", withOpponent, {"3", "137", "21", "+88"}},
        {"with nothing but that", onlyOpponent, {"+88"}},
        {"unpaid", nullptr, {"Victory!"}},
    };
    for (const auto& c : cases) {
        for (const int framesBetweenTaps : {1, 7, 240}) {
            SCOPED_TRACE(engine::Format("{0}, a tap every {1} frames", c.name, framesBetweenTaps));
            int endings = 0;
            const auto context = std::make_shared<MatchResultDialogContext>();
            context->hero = player::LocalUser().heroStorage.ActiveHero();
            context->resultShownCallback = [&] { ++endings; };
            core::GlobalContext::GetSignal<match::MatchFinishedSignal>().Dispatch({.isDraw = true});
            ui::OpenDialog(context);
            Frames(5);
            // In the unpaid row this passes a null reward, and the dialog still has to come to its
            // end.
            core::GlobalContext::GetSignal<match::MatchCompletedSignal>().Dispatch({}, c.reward);

            std::set<std::string> seen;
            // The limit keeps a dialog that never ends from hanging the test: endings stays 0 and
            // the check below fails. At a tap every 240 frames it leaves room for 13 taps, in
            // frames 0 to 2880.
            for (int frame = 0; frame < 3000 && endings == 0; ++frame) {
                if (frame % framesBetweenTaps == 0) {
                    // Texts are gathered before the tap, which may already replace them.
                    for (const std::string& text : TextsBelow(Front().Object())) seen.insert(text);
                    core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
                }
                Frames(1);
            }
            EXPECT_EQ(endings, 1);
            // Quick taps can rush past a text, so the full list is demanded just of the slowest
            // round. Other texts may have been seen as well.
            if (framesBetweenTaps == 240) {
                EXPECT_THAT(seen, testing::IsSupersetOf(c.texts));
            }
            // Late taps on a finished dialog must not call the callback again.
            for (int tap = 0; tap < 5; ++tap) Back();
            EXPECT_EQ(endings, 1);
            ui::CloseDialog<RewardsDialog>();
            ui::CloseDialog<MatchResultDialog>();
            Frames(5);
        }
    }
}

}
}
