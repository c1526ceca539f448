/*
 * Steps the rewards dialog and the match result dialog through the ways in which a reward can
 * arrive, and counts their callbacks to see that they end once. The tests put callbacks, a promise
 * and perhaps an intro into a context, open it, and then run frames with taps in between.
 * RewardScreens holds the helpers for sample gold, for texts of the front dialog and for constant
 * back presses. The other tests deal with displayed texts, the queue of the reward service, steps
 * that wait for a dialog, and the signal that hands match rewards to the map.
 */
#include "app/services/run_faults.h"
#include "match/engine/match_signals.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/intros/shop_reward_intro.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/sample_rewards.h"
#include "meta/rewards/sequence_steps.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetSignal;
using player::ERewardType;

// The items are default constructed and carry nothing but their kind. Spell points come twice, so
// the dialog also meets two items of the same kind.
std::shared_ptr<player::Reward> ItemsWithoutOwners() {
    const auto reward = std::make_shared<player::Reward>();
    reward->rewards = {std::make_shared<player::HeroKeysReward>(),     std::make_shared<player::HeroRunesReward>(),
                       std::make_shared<player::SpellPointsReward>(),  std::make_shared<player::SpellPointsReward>(),
                       std::make_shared<player::SkinFragmentReward>(), std::make_shared<player::EmoteReward>(),
                       std::make_shared<player::EventPassReward>(),    std::make_shared<player::MapSlotReward>()};
    return reward;
}

struct RewardScreens : DialogDevices {
    // One credit goes along with the gold, so the reward holds two currencies.
    static std::shared_ptr<player::Reward> Gold(int amount) {
        return SampleReward({{ERewardType::SOFT_CURRENCY, amount}, {ERewardType::CREDITS, 1}});
    }
    // Compares whole texts, so a search for "1d" is not satisfied by "61d".
    static bool Shows(const std::string& text) { return std::ranges::count(TextsBelow(Front().Object()), text) > 0; }

    // The press comes before the frame, so the first one reaches the dialog in the state in which
    // the caller left it.
    void PressBackInEveryFrame(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            GetSignal<app::BackButtonPressedSignal>().Dispatch();
            Frames(1);
        }
    }
};

TEST_F(RewardScreens, TheRewardsDialogEndsOnceWhateverBecomesOfItsReward) {
    using Promise = engine::Promise<std::shared_ptr<player::Reward>>;
    const struct {
        const char* name;
        std::function<void(const Promise&)> settle;
        // Expected calls of the presentation callback. An empty reward still counts as presented,
        // while a refused or missing one does not. The closing callback is expected once in each
        // row.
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
            // With a delay of 0 the promise is settled before the dialog exists. Otherwise it is
            // settled while the dialog is open and has been pressed for that many frames.
            if (delay == 0) c.settle(context->rewardPromise);
            ui::OpenDialog(context);
            if (delay > 0) {
                PressBackInEveryFrame(delay);
                // Pressing back must not close a dialog that still waits for its reward, even
                // after 120 frames.
                EXPECT_EQ(closings, 0);
                c.settle(context->rewardPromise);
            }
            // This must also be long enough for the dialog to give up on a promise that is never
            // settled. That row bounds the patience of the dialog: longer than 120 frames, but
            // over within 450 when counted from the opening.
            PressBackInEveryFrame(450);

            EXPECT_FALSE(IsOpen<RewardsDialog>());
            EXPECT_EQ(presentations, c.presentations);
            EXPECT_EQ(closings, 1);
        }
    }
}

// Later kinds of rewards and intros get a row here.
TEST_F(RewardScreens, EveryRewardAndIntroEndsOnceWatchedOrTappedThrough) {
    struct Case {
        std::string name;
        // A function rather than a reward, so that both tap rates begin with a fresh one that no
        // earlier round has touched.
        std::function<std::shared_ptr<player::Reward>()> makeReward;
        // Stays null in the rows that name no factory; the others share one factory between both
        // tap rates.
        std::shared_ptr<IRewardIntroFactory> intro;
    };
    // The inner lambda copies the config, because the argument is a temporary that is gone when
    // the row is played.
    const auto madeUp = [](const cheats::DummyRewardCreator::RewardConfig& config) {
        return [config] { return MadeUpReward(config); };
    };
    std::vector<Case> cases = {
        {"currencies", madeUp({.currency = {.softCurrency = 5, .credits = 1}})},
        {"hero keys", madeUp({.heroKeys = 5})},
        {"runes", madeUp({.heroes = {.unlockingHeroes = {{.previousProgress = 0.2f, .newProgress = 0.7f}}}})},
        {"unlocked heroes", madeUp({.heroes = {.unlockedHeroes = 2}})},
        {"skin fragments", madeUp({.skins = {.skinFragments = 2}})},
        {"unlocked skins", madeUp({.skins = {.unlockedSkins = 2}})},
        {"discovered skin", madeUp({.skins = {.discoveredSkins = 1}})},
        {"emotes", madeUp({.emotes = 4})},
        {"one spell", madeUp({.spells = {.spells = 1, .spellPoints = 3}})},
        {"new and known spells",
         madeUp({.spells = {.spells = 3, .spellPoints = 3, .newSpells = 1, .newSpellPoints = 2}})},
        {"spells to convert", madeUp({.spells = {.spells = 2, .spellPoints = 3, .allowSpellConversion = true}})},
        {"event pass", madeUp({.eventPassDuration = 86400})},
        {"what the user does not have", ItemsWithoutOwners},
    };
    // The rows come from the enum itself, so a new intro type is tested without a change here.
    for (const auto& [value, name] : engine::EnumMembers<ERewardIntroType>()) {
        cases.push_back({"intro " + std::string(name), madeUp({.currency = {.softCurrency = 5}}),
                         std::make_shared<SimpleRewardIntroFactory>(static_cast<ERewardIntroType>(value))});
    }
    const auto package = std::make_shared<ShopPackage>(*player::Database().firstArea->shopPackages.front(), "");
    cases.push_back({"package", madeUp({.currency = {.softCurrency = 5}}),
                     std::make_shared<SimpleShopRewardIntroFactory>(package)});
    for (const auto type : {ESpellbookType::Free, ESpellbookType::Giant}) {
        SpellbookDefinition visuals;
        visuals.type = type;
        cases.push_back(
            {"spellbook " + std::string(engine::EnumName(type)), madeUp({.currency = {.softCurrency = 5}}),
             std::make_shared<SpellbookRewardIntroFactory>(ui::LocalizedText("label_reward_idle"), visuals)});
    }
    cases.push_back(
        {"season", madeUp({.currency = {.softCurrency = 5}}), cheats::DummyRewardCreator::CreateSeasonIntro()});
    for (const Case& c : cases) {
        for (const int framesBetweenTaps : {1, 240}) {
            SCOPED_TRACE(c.name + " with a tap every " + std::to_string(framesBetweenTaps) + " frames");
            const app::RunFaults faults;
            int presentations = 0, closings = 0;
            const auto reward = c.makeReward();
            // An empty reward also ends the dialog properly, so without this check a row whose
            // creator made nothing would pass without testing its kind.
            ASSERT_THAT(reward->rewards, testing::Not(testing::IsEmpty()));
            const auto context = ContextWith(reward);
            context->introFactory = c.intro;
            context->presentationFinishedCallback = [&] { ++presentations; };
            context->dialogClosedCallback = [&] { ++closings; };
            ui::OpenDialog(context);
            // Frames are counted rather than taps, so both rates get the same time: 6000 taps in
            // one case and 25 in the other.
            for (int frames = 0; frames < 6000 && IsOpen<RewardsDialog>(); frames += framesBetweenTaps) {
                Frames(framesBetweenTaps);
                // The dialog may have closed during the frames just run, and then there is nothing
                // left to tap.
                if (IsOpen<RewardsDialog>()) TapOn();
            }
            // Leaves time for a second callback that comes late, which the counts below would then
            // reveal.
            Frames(60);
            EXPECT_FALSE(IsOpen<RewardsDialog>());
            EXPECT_EQ(presentations, 1);
            EXPECT_EQ(closings, 1);
            EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
            EXPECT_THAT(faults.Errors(), testing::IsEmpty());
            ui::CloseDialog<RewardsDialog>();  // or the other rows fail, too
            Frames(60);
        }
    }
}

TEST_F(RewardScreens, TheChestOfASeasonNamesItsWinnerWithHisScore) {
    const auto context = ContextWith(Gold(5));
    context->introFactory = cheats::DummyRewardCreator::CreateSeasonIntro();
    ui::OpenDialog(context);
    Frames(120);
    // The score is expected with a separator for the thousands.
    for (const char* text : {"Amaryllis", "4,321"}) EXPECT_TRUE(Shows(text)) << text;
}

TEST_F(RewardScreens, EventPassTimeIsAddedToWhatIsLeftAndCountedInMonthsWhenItIsLong) {
    // A month counts as 30 days and is rounded down: 59 days received read "1 month" and 60 read
    // "2 months", while 29 stay in days. The time left is given in days however long it is.
    const struct {
        int days;
        const char* received;
        const char* left;
    } cases[] = {{29, "29d", "30d"}, {59, "1 month", "60d"}, {60, "2 months", "61d"}};
    for (const auto& c : cases) {
        // The reward is already part of the lifetime, so the dialog has to subtract it to find the
        // old value: 30.5 days left minus 29 received gives 1.5, shown as "1d". The half day keeps
        // the rounded numbers from changing while frames pass.
        player::LocalUser().eventPassLifetime.SetSecondsLeft((c.days + 1.5f) * 86400);  // the backend has added it
        Open<RewardsDialog>(ContextWith(MadeUpReward({.eventPassDuration = c.days * 86400})));
        EXPECT_TRUE(Shows("1d")) << "what was left before";
        EXPECT_TRUE(Shows(c.received)) << c.received;
        // The first press finishes the counting and shows the new total; the second one closes the
        // dialog.
        Back();
        EXPECT_TRUE(Shows(c.left)) << c.left;
        Back();
        EXPECT_FALSE(IsOpen<RewardsDialog>());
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
    // This bypasses the service while "+10" is on the screen. The new context takes the dialog
    // over, the replaced one gets its closing callback at once, and 30 and 40 remain queued behind
    // it.
    ui::OpenDialog(ContextWith(Gold(20)));
    EXPECT_EQ(closings, 1);

    for (const char* amount : {"+20", "+30", "+40"}) {
        // Texts are read in the currency state, since the amount need not be there earlier. The
        // cast to a reference throws if some other dialog is in front.
        RunUntil([] {
            return dynamic_cast<RewardsDialog&>(Front()).PresentationState() == ERewardPresentationStates::Currency;
        });
        EXPECT_TRUE(Shows(amount)) << amount;
        EXPECT_FALSE(Shows("+10"));
        // Closes the present reward, upon which the service brings the next one from its queue.
        Back();
    }
    EXPECT_FALSE(IsOpen<RewardsDialog>());
}

TEST_F(RewardScreens, ASequenceCanWaitForADialog) {
    Sequencer sequencer({std::make_shared<WaitForDialogOpenStep<RewardsDialog>>(),
                         std::make_shared<WaitForDialogCloseStep<RewardsDialog>>()});
    // The frames let the dialog finish opening or closing before the steps look at it. The
    // sequencer belongs to no object here, so it advances through this call alone.
    const auto isWaiting = [&] {
        Frames(60);
        sequencer.Update(1);
        return sequencer.IsRunning();
    };
    sequencer.Start();
    EXPECT_TRUE(isWaiting());
    ui::OpenDialog(ContextWith(Gold(10)));
    // The first step is done now, but the second one keeps the sequence running until the dialog
    // closes.
    EXPECT_TRUE(isWaiting());
    ui::CloseDialog<RewardsDialog>();
    EXPECT_FALSE(isWaiting());
}

TEST_F(RewardScreens, AMatchRewardReachesTheMapOnceWheneverItComes) {
    std::vector<int> scheduled;
    // Added once, outside the loop, because a listener for each round would record the later
    // rewards several times.
    GetSignal<ScheduleRewardMapTransitionSignal>().AddListener([&](const std::shared_ptr<player::Reward>& reward) {
        scheduled.push_back(reward->GetRewardAmount(ERewardType::SOFT_CURRENCY));
    });
    enum { beforeOpening, whileOpen, afterClosing };
    for (const int arrival : {beforeOpening, whileOpen, afterClosing}) {
        SCOPED_TRACE(arrival);
        // Called at all three moments of a round, but pays just at the one that the round is
        // about. Two match rewards are sent, 7 and then 9, each with 8 from the opponent; the
        // second must be ignored.
        const auto payAt = [&](int moment) {
            if (moment != arrival) return;
            for (const int gold : {7, 9})
                GetSignal<match::MatchCompletedSignal>().Dispatch(
                    {}, std::make_shared<player::MatchReward>(Gold(gold), 1, Gold(8)));
        };
        int endings = 0;
        const auto context = std::make_shared<MatchResultDialogContext>();
        context->resultShownCallback = [&] { ++endings; };
        // Forgets the rewards of the round before, as the listener goes on writing to the same
        // list.
        scheduled.clear();
        GetSignal<match::MatchFinishedSignal>().Dispatch({.isDraw = true});
        payAt(beforeOpening);
        ui::OpenDialog(context);
        PressBackInEveryFrame(30);
        // Thirty frames are too few for the dialog to end, even if the reward was there before it
        // opened.
        EXPECT_EQ(endings, 0);
        payAt(whileOpen);
        // In the last round no reward has come by now, and the dialog has to end without one.
        PressBackInEveryFrame(420);
        EXPECT_EQ(endings, 1);
        // The end of the presentation does not send anything to the map yet; that waits until the
        // dialog is closed.
        EXPECT_THAT(scheduled, testing::IsEmpty());

        ui::CloseDialog<MatchResultDialog>();
        Frames(2);
        // A reward that comes this late has no dialog to wait for and must be scheduled during the
        // dispatch itself, as no frame runs before the check.
        payAt(afterClosing);
        // The match's own reward comes first and the opponent's second. The 9 of the repeated
        // signal is missing.
        EXPECT_THAT(scheduled, testing::ElementsAre(7, 8));
    }
}

}
}
