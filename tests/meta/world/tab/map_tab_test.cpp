/*
 * Drives the map tab of the running menu with signals, cheats and taps, and checks what the player
 * sees before, during and after a transition. The fixture copies the profile on both sides of a
 * change, packs the copies into a MapTransition and dispatches it; the tests then step frames
 * until the panel is no longer in transition, and check that actions, input and notifications are
 * free again. A table of changes feeds one parameterized test that plays each change undisturbed
 * and then again with an absence at many moments, expecting the same final look. The other tests
 * deal with transitions that wait or are dropped, with rewards that fail or come late, and with
 * the comparison of slots, which needs no menu.
 */
#include <set>

#include "match/engine/match_signals.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/menu/banderole_controller.h"
#include "meta/menu/currency_bar_widget_controller.h"
#include "meta/menu/menu_test.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/rewards/sample_rewards.h"
#include "meta/shop/offers/promo_dialog.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/map_reward_service.h"
#include "meta/world/tab/map_tab_panel_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"
#include "meta/world/widgets/map_boss_widget.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "meta/world/widgets/map_stage_widget.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::Contains;

class MapTab : public MenuTest {
public:
    // The cast to a reference throws when the tab is of another type, so a test stops here and not
    // at some later access.
    static MapTabPanel& Panel() { return dynamic_cast<MapTabPanel&>(*Main().Tabs().mapTab); }
    static player::User& User() { return player::LocalUser(); }
    void Cheat(const std::string& name) { devices.Cheat(name); }

    // What the server pays for a won match, as a transition.
    MapTransition Win() {
        // The cheat changes the live profile, so the old state has to be copied out first. The
        // position getter also takes its stage from this copy: it names the stage on which the
        // match was played, even if the win has opened the next one.
        const player::PlayerProfileSnapshot before(User());
        Cheat("winMatch");
        return {before,
                player::PlayerProfileSnapshot(User()),
                MapStagePositionGetter{before.worldState.stageId},
                true,
                true,
                0.5f};
    }

protected:
    // At 15 frames per second, the 300 frames that PlayToEnd allows are 20 seconds of game time.
    static constexpr double longFrame = 1.0 / 15;

    // Goes through the signal and not through the panel, so a test can also schedule while another
    // tab or a dialog is in front.
    static void Schedule(const MapTransition& transition) {
        GetSignal<ScheduleMapTransitionSignal>().Dispatch(transition);
    }

    // Taps the announcement of a new area away, as the player has to.
    void PlayFrame() {
        // Looked for before each frame, since the dialog can come up in the middle of a
        // transition, which then waits for the tap.
        if (devices.IsOpen<AreaUnlockDialog>()) engine::The<engine::Application>().OnBackKey();
        devices.Frames(1, longFrame);
    }
    // Returns the frames that were needed, 0 if nothing was playing. The limit keeps a stuck
    // transition from hanging the run; reaching it is no failure here, but the first check of
    // ExpectNothingHeld then finds the panel still in transition.
    int PlayToEnd() {
        int frames = 0;
        for (; Panel().isInTransition && frames < 300; ++frames) PlayFrame();
        return frames;
    }

    // A special offer greets the player in a new area.
    void CloseOffer() {
        // The key must be pressed only when the offer is open, as it would otherwise act on
        // whatever else is in front.
        if (!devices.IsOpen<ShopPromoDialog>()) return;
        engine::The<engine::Application>().OnBackKey();
        Wait(1);
    }

    // A transition takes hold of several things, and one that is cut short has to give back each
    // of them. The checks do not stop at the first failure, so the log names everything that is
    // still held. The offer is closed first, so that it is not mistaken for a leftover of the
    // transition.
    void ExpectNothingHeld() {
        CloseOffer();
        EXPECT_FALSE(Panel().isInTransition);
        EXPECT_TRUE(Actions().CanExecuteActions());
        EXPECT_TRUE(Main().InteractionController().IsInteractable());
        EXPECT_TRUE(Panel().Object().Get<MapTabPanelController>()->UpdateNotifier().AutomaticUpdate());
    }

    // The texts of the map and of the HUD, and the states of what stands on the map, seen from the player's stage.
    std::multiset<std::string> Look() {
        // Two looks can be compared only from the same place, wherever the transition or an
        // absence has left the view.
        Panel().WorldWidget().Scroller().ScrollToStage(User().stageDefinitionId.Value(), {});
        // Two seconds in all, for scrolling and animators to come to rest before their states are
        // read.
        devices.Frames(8, 0.25);
        // The order in which widgets are found does not matter, but their number does: two locked
        // rewards are not the same look as one.
        std::multiset<std::string> look;
        for (const auto& texts : {ShownTexts(Panel()), ShownTexts(Find<BanderoleController>())}) {
            look.insert(texts.begin(), texts.end());
        }
        // Entries read like "label_stage_harbour_2 Active" or "boss Active", which is the form
        // that shownAtEnd of a MapChange uses.
        const auto addState = [&](const engine::Component& widget, const std::string& name) {
            look.insert(name + " " + widget.Object().Get<engine::Animator>()->CurrentState()->name);
        };
        for (const auto* stage : Panel().Object().GetAllBelow<MapStageWidget>(false))
            addState(*stage, stage->Stage()->stageName);
        for (const auto* boss : Panel().Object().GetAllBelow<MapBossWidget>(false)) addState(*boss, "boss");
        for (const auto* reward : Panel().Object().GetAllBelow<SlotRewardWidget>(false)) addState(*reward, "reward");
        addState(Panel().WinCountWidget(), "daily chest");
        return look;
    }

    // Puts a chest on the map, and shows it.
    std::shared_ptr<player::MapSlot> PlaceChest() {
        // The cheat changes the profile; the reload then builds the map from it, without any
        // transition.
        Cheat("unlockBossStage");
        ReloadMenu();
        Wait(3);
        // A chest is a reward without a condition, which tells it from a quest. Without one the
        // search throws, so that no test goes on with an empty pointer.
        for (const auto& slot : User().mapSlots) {
            if (slot->activeMapReward &&
                slot->activeMapReward->rewardDefinition->conditionType == player::EConditionType::NONE)
                return slot;
        }
        throw engine::Error("The first area has no chest");
    }
    void TapSlot(int slotId) {
        // A tap needs the slot on the screen, so it is scrolled there first and gets a moment to
        // arrive.
        Panel().WorldWidget().Scroller().ScrollToSlot(slotId, {});
        Wait(0.1);
        Tap(Panel().WorldWidget().WorldLookUp().GetSlot(slotId)->Object());
    }
    static bool ShowsRewardOn(int slotId) {
        // A slot that has no widget at the moment counts as showing no reward, just like one whose
        // reward is in another state.
        return std::ranges::any_of(Panel().Object().GetAllBelow<MapSlotWidget>(false), [&](const MapSlotWidget* slot) {
            return slot->SlotId() == slotId && slot->RewardWidget() &&
                   slot->RewardWidget()->Object().Get<engine::Animator>()->CurrentState()->name == "Collectable";
        });
    }
};

// One row of the table. The profile can be changed only while the menu runs, so a row holds a
// function that gets the fixture and builds the transition then. It is a plain function pointer:
// the lambdas cannot capture anything and use only the public members of MapTab. The texts in
// shownAtEnd need to be only a part of the final look.
struct MapChange {
    const char* name;
    MapTransition (*make)(MapTab&);
    std::vector<std::string> shownAtEnd;
};
// GoogleTest builds the name of each parameterized test from this output, so names have to be
// unique and consist of letters, digits or underscores.
void PrintTo(const MapChange& change, std::ostream* out) { *out << change.name; }

const MapChange mapChanges[] = {
    {"FirstWin",
     [](MapTab& tab) { return tab.Win(); },
     {"1/5", "label_stage_harbour_1 Finished", "label_stage_harbour_2 Active"}},
    {"LostStages",
     [](MapTab& tab) {
         // Plays backwards: the state after the win becomes the new one, and the old one is made
         // up from it, two stage ids further on and with one point. The profile stays as the win
         // left it, hence the second stage is the active one at the end.
         MapTransition transition = tab.Win();
         transition.previousState = transition.newState;
         transition.previousState.worldState.stageId += 2;
         transition.previousState.worldState.stagePoints = 1;
         return transition;
     },
     {"label_stage_harbour_2 Active", "label_stage_harbour_3 Locked"}},
    {"UpToTheBoss",
     [](MapTab& tab) {
         // The old state dates from before the win, and the new one is taken again after the
         // cheats. One transition thus has to cover the win, the way to the boss and the filled
         // daily chest.
         MapTransition transition = tab.Win();
         tab.Cheat("unlockBossStage");
         tab.Cheat("finishWinCountReward");
         transition.newState = player::PlayerProfileSnapshot(tab.User());
         return transition;
     },
     {"Boss!", "boss Active", "daily chest Collectable"}},
    {"BossDamageAndDailyChest",
     [](MapTab& tab) {
         tab.Cheat("unlockBossStage");
         tab.Cheat("finishWinCountReward");
         // Taken between the cheats: the chest is full and the boss unhurt before, the chest is
         // reset and the boss at half damage after.
         const player::PlayerProfileSnapshot before(tab.User());
         tab.Cheat("resetWinCountReward");
         tab.User().areaBossDamage.SetValue(0.5f);
         return MapTransition{before, player::PlayerProfileSnapshot(tab.User()), WinCountWidgetPositionGetter()};
     },
     {"boss Active", "0/5"}},
    {"NewArea",
     [](MapTab& tab) {
         // A win at the boss stage is what leads into the next area, so the cheat has to come
         // before the snapshot that Win takes.
         tab.Cheat("unlockBossStage");
         return tab.Win();
     },
     {"Area 2", "Fight!"}},
};

class MapTabTransition : public MapTab, public testing::WithParamInterface<MapChange> {};

TEST_P(MapTabTransition, EndsTheSameWheneverThePlayerLeaves) {
    // The recipe changes the profile and so runs only once. Every later run schedules the same
    // transition again, over a profile that is already in its final state.
    const MapTransition transition = GetParam().make(*this);
    Schedule(transition);
    // No frame has passed yet: scheduling alone has to hold the actions back while the map is in
    // front.
    EXPECT_FALSE(Actions().CanExecuteActions());
    const int length = PlayToEnd();
    ExpectNothingHeld();
    const auto watched = Look();
    EXPECT_THAT(watched, testing::IsSupersetOf(GetParam().shownAtEnd));
    const int stageId = transition.newState.worldState.stageId;
    EXPECT_THAT(watched, Contains(player::Database().GetStageDefinition(stageId)->stageName + " Active"));

    // The ways to leave the map and to return: another tab, a dialog over the map, and a dialog that hides it.
    const std::pair<std::function<void()>, std::function<void()>> absences[] = {
        {[] { Main().ShowTab(EMainDialogTabs::Shop, false); }, [] { Main().ShowTab(EMainDialogTabs::Map, false); }},
        {[] { ui::OpenDialog<RewardsDialog>(); }, [] { ui::CloseDialog<RewardsDialog>(); }},
        {[] { ui::OpenDialog<AchievementsDialog>(); }, [] { ui::CloseDialog<AchievementsDialog>(); }},
    };
    // The first 18 runs try all three ways at each of the frames 0 to 5: the moment moves on only
    // when run reaches a multiple of 3. From run 18 on it moves by 2 frames, to 7, 9 and so on,
    // with one way at each. A failure ends the loop, as later runs would mostly repeat it.
    for (int run = 0, moment = 0; moment < length && !HasFailure(); ++run, moment += run < 18 ? run % 3 == 0 : 2) {
        // Short and long absences alternate by 2 and the ways by 3, so within six runs each way is
        // tried with both lengths.
        const int framesAway = run % 2 ? 1 : 12;
        SCOPED_TRACE(engine::Format("way {0} at frame {1} for {2} frames", run % 3, moment, framesAway));
        Schedule(transition);
        for (int frame = 0; frame < moment; ++frame) PlayFrame();
        absences[run % 3].first();
        for (int frame = 0; frame < framesAway; ++frame) PlayFrame();
        absences[run % 3].second();
        // PlayToEnd returns at once while nothing is in transition, so the map first gets 0.4
        // seconds to take up what is left to play.
        devices.Frames(6, longFrame);
        PlayToEnd();
        EXPECT_EQ(Look(), watched);
        ExpectNothingHeld();
    }
    EXPECT_THAT(faults.Errors(), testing::IsEmpty());  // such as of a step that gave up waiting
}

INSTANTIATE_TEST_SUITE_P(Changes, MapTabTransition, testing::ValuesIn(mapChanges), testing::PrintToStringParamName());

TEST_F(MapTab, KeepsTheOldStateUntilATransitionThatWaitedHasPlayed) {
    Main().ShowTab(EMainDialogTabs::Shop, false);
    Wait(0.5);
    // Two transitions that follow on each other, from no win to one and from one to two. Both have
    // to wait, since the shop is in front.
    Schedule(Win());
    Schedule(Win());
    User().credits.Add(7);
    User().softCurrency.Substract(90);
    Main().ShowTab(EMainDialogTabs::Map, false);
    Wait(0.5);
    EXPECT_THAT(ShownTexts(Panel()), testing::IsSupersetOf({"0/5", "0 / 1"}));
    // The 90 spent are already missing from the amount shown, while the map still has the state
    // before the first win. The full amount of the profile is expected only after both
    // transitions.
    EXPECT_THAT(ShownTexts(Find<CurrencyBarWidget>()), testing::IsSupersetOf({"7", "10"}));

    std::vector<std::string> wins;
    while (Panel().isInTransition) {
        for (const std::string& text : ShownTexts(Panel().WinCountWidget())) {
            // Keeps a text only when it differs from the last one, so the list shows the course of
            // the count: a jump from 0/5 to 2/5 or a step back would fail below.
            if (text.ends_with("/5") && (wins.empty() || wins.back() != text)) wins.push_back(text);
        }
        PlayFrame();
    }
    EXPECT_THAT(wins, testing::ElementsAre("0/5", "1/5", "2/5"));
    EXPECT_THAT(ShownTexts(Find<CurrencyBarWidget>()), Contains(std::to_string(User().softCurrency.Amount())));
}

// The menu opens with the map, and then returns to the tab that the player had left for a match.
TEST_F(MapTab, WaitsWithATransitionUntilThePlayerIsBackFromTheEvents) {
    Main().ShowTab(EMainDialogTabs::WorldMap, false);
    Wait(1);
    // Scheduled before the reload, so the transition has to survive the change of scene.
    Schedule(Win());
    ReloadMenu();
    Wait(1);
    // A transition that merely waits must not block the player in another tab; it takes hold only
    // once the map is back.
    EXPECT_TRUE(Actions().CanExecuteActions());
    Main().ShowTab(EMainDialogTabs::Map, false);
    Wait(0.5);
    EXPECT_THAT(ShownTexts(Panel()), testing::IsSupersetOf({"0/5", "0 / 1"}));
    PlayToEnd();
    ExpectNothingHeld();
    EXPECT_THAT(ShownTexts(Panel()), Contains("1/5"));
}

TEST_F(MapTab, ShowsThePlayerWhenTheMenuReloadsBeforeATransition) {
    Cheat("nextArea");
    const player::PlayerProfileSnapshot inNewArea(User());
    ui::OpenDialog<RewardsDialog>();
    // Both states are equal, so no step of the transition would bring the view to the new area;
    // the reloaded map has to start there by itself.
    Schedule({inNewArea, inNewArea});
    ReloadMenu();
    Wait(1);
    const auto* const stage = Panel().WorldWidget().WorldLookUp().GetStage(inNewArea.worldState.stageId);
    EXPECT_LT(std::abs(stage->GetTransform().Position().y), 500);
}

TEST_F(MapTab, StaysInPlaceAfterABossMatchThatWasNotWon) {
    Cheat("unlockBossStage");
    ReloadMenu();
    Wait(1);
    const player::PlayerProfileSnapshot atBoss(User());
    // A reference to the transform, so the second reading sees any scrolling; the height itself is
    // copied.
    const auto& stage = Panel().WorldWidget().WorldLookUp().GetStage(atBoss.worldState.stageId)->GetTransform();
    const float place = stage.Position().y;
    // Nothing differs between the states, but the getter still names the boss as the place of the
    // match. That alone must not move the view.
    Schedule({atBoss, atBoss, BossPositionGetter{atBoss.worldState.areaId}, true});
    Wait(2);
    EXPECT_FLOAT_EQ(stage.Position().y, place);
}

TEST_F(MapTab, StaysAtAQuestBelowThePlayersStageWhileItIsCollected) {
    // Called for its effect on the profile only; the transition that it returns is never
    // scheduled.
    Win();
    const int slotId = User().mapSlots.at(0)->mapSlotDefinition->Id();
    Cheat("finishQuests");
    // Moves the player's stage away from the quest, so a jump back to that stage during the
    // collection would show as a changed height.
    for (int i = 0; i < 4; ++i) Cheat("unlockNextStage");
    ReloadMenu();
    Wait(1);
    const auto place = [&] { return Panel().WorldWidget().WorldLookUp().GetSlot(slotId)->GetTransform().Position().y; };
    Panel().WorldWidget().Scroller().ScrollToSlot(slotId, {});
    Wait(0.1);
    const float before = place();
    TapSlot(slotId);
    StartedDevices::Press("Collect");
    Wait(0.5);
    EXPECT_FLOAT_EQ(place(), before);
}

TEST_F(MapTab, ShowsTheNewAreaWhenTheTransitionToItWasDropped) {
    Cheat("unlockBossStage");
    const player::PlayerProfileSnapshot atBoss(User());
    // A transition without a change goes first, so the one into the new area is still queued
    // behind it when the dialog opens.
    Schedule({atBoss, atBoss});
    Schedule(Win());
    ui::OpenDialog<AchievementsDialog>();  // the first step refuses to skip, and the queue is cleared
    ui::CloseDialog<AchievementsDialog>();
    PlayToEnd();
    Wait(1);
    EXPECT_THAT(ShownTexts(Find<BanderoleController>()), Contains("Area 2"));
    EXPECT_THAT(ShownTexts(Panel()), Contains(testing::StartsWith("11 / ")));
}

TEST_F(MapTab, IsNotHeldByWhatTheWorldLacksNorByATransitionOfAnEarlierScene) {
    MapTransition transition = Win();
    // No stage has this id. The slot added below and the area of the second transition are just as
    // unknown, and each step has to pass over what it cannot find.
    transition.previousState.worldState.stageId = transition.newState.worldState.stageId = -7;
    transition.newState.worldState.stagePoints = 3;
    transition.newState.worldState.mapSlots.push_back({-7});
    Schedule(transition);
    transition.newState.worldState.areaId = -7;
    transition.newState.worldState.bossAvailable = true;
    Schedule(transition);
    PlayToEnd();
    ExpectNothingHeld();

    Cheat("unlockBossStage");
    Schedule(Win());
    // Wait does not tap the announcement of the new area away as PlayFrame does, so the transition
    // is still under way. The assertion makes sure of that, or the tap and the reload would prove
    // nothing.
    Wait(3);
    ASSERT_FALSE(Main().InteractionController().IsInteractable());
    Tap(Find<CurrencyBarWidget>().GetCurrencyWidget(player::ERewardType::SOFT_CURRENCY)->Object());
    EXPECT_TRUE(Panel().IsFocused());  // not the shop
    ReloadMenu();
    Wait(3);
    CloseOffer();
    EXPECT_TRUE(Actions().CanExecuteActions());
    EXPECT_TRUE(Main().InteractionController().IsInteractable());
    EXPECT_THAT(Look(), Contains("Area 2"));
}

TEST_F(MapTab, IsWhereAMatchThatFailedLeadsWithAMessage) {
    bool hasStarted = false;
    GetSignal<match::MatchStartedSignal>().AddListener([&] { hasStarted = true; });
    Panel().UserActionPlay();
    // At most 60 seconds of game time for the match to start.
    for (int frame = 0; frame < 900 && !hasStarted; ++frame) devices.Frames(1, longFrame);
    GetSignal<match::ExecuteTickPhaseSignal>().AddListener(
        [](const auto&...) { throw engine::Error("A rule is broken"); });
    // The listener throws at each call, so a single error also means that the match stops at the
    // first one.
    expectedExceptions = 1;
    devices.RunUntil([] { return StartedDevices::IsOpen<ui::PopupDialog>(); });
    Back();
    StartedDevices::Press();
    devices.AwaitScene("Menu");
    EXPECT_TRUE(Panel().IsFocused() && Actions().CanExecuteActions());
}

TEST_F(MapTab, PutsAChestBackWhenItsCollectionFails) {
    const int slotId = PlaceChest()->mapSlotDefinition->Id();
    const int gold = User().softCurrency.Amount();
    // From here on every answer is a 400, so this has to come after PlaceChest, whose own requests
    // would fail as well.
    devices.Current().network->intercept = [](const backend::HttpRequest&, backend::TransferResult& result) {
        result.answer = {400, ""};
    };
    TapSlot(slotId);
    devices.RunUntil([] { return StartedDevices::IsOpen<ui::PopupDialog>(); });
    Wait(1);
    EXPECT_FALSE(devices.IsOpen<RewardsDialog>());
    ui::CloseDialog<ui::PopupDialog>();
    Wait(2);

    ExpectNothingHeld();
    EXPECT_TRUE(ShowsRewardOn(slotId));
    EXPECT_EQ(User().softCurrency.Amount(), gold);
}

TEST_F(MapTab, PlaysTheRewardOfAChestAlsoWhenThePlayerDidNotWaitForIt) {
    const int slotId = PlaceChest()->mapSlotDefinition->Id();
    TapSlot(slotId);
    // Closes the dialog right after the tap, before a frame could bring the answer.
    ui::CloseDialog<RewardsDialog>();
    devices.Settle();
    Wait(0.2);
    PlayToEnd();

    ExpectNothingHeld();
    EXPECT_FALSE(ShowsRewardOn(slotId));
    EXPECT_GT(User().softCurrency.Amount(), 100);
    EXPECT_THAT(ShownTexts(Find<CurrencyBarWidget>()), Contains(std::to_string(User().softCurrency.Amount())));
}

TEST_F(MapTab, ShowsARewardThatThePlayerDidNotWaitForWhenItComes) {
    // The test keeps its own pointer to the context, so the promise can still be resolved after
    // the dialog is gone.
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<SimpleRewardIntroFactory>(ERewardIntroType::Default);
    ui::OpenDialog(context);
    Wait(7);
    Back();
    EXPECT_FALSE(devices.IsOpen<RewardsDialog>());

    context->rewardPromise.Resolve(SampleReward({{player::ERewardType::SOFT_CURRENCY, 5}}));
    Wait(2);
    // Has to stop the test on failure, as the next line dereferences the dialog.
    ASSERT_TRUE(devices.IsOpen<RewardsDialog>());
    EXPECT_THAT(ShownTexts(*Dialogs().GetDialog<RewardsDialog>(false)), Contains("+5"));
}

TEST_F(MapTab, ARefusedSpeedUpGivesQuestAndPriceBack) {
    Win();
    const auto slot = User().mapSlots.at(0);
    const auto quest = slot->activeMapReward;
    const int gems = User().hardCurrency.Amount();
    const auto service = GetService<MapRewardService>();
    // One gem more than the player owns, so this is refused for its price.
    EXPECT_THROW(devices.Await(service->SpeedUpQuest(quest, gems + 1)), engine::Error);

    // Price and quest are taken at once, before the answer, and come back when the request fails.
    // The last check compares pointers: the slot gets the same quest object back, not a copy.
    const auto request = service->SpeedUpQuest(quest, 5);  // of a quest that was never started
    EXPECT_EQ(User().hardCurrency.Amount(), gems - 5);
    EXPECT_FALSE(slot->activeMapReward);
    devices.AwaitFailure(request);
    EXPECT_EQ(User().hardCurrency.Amount(), gems);
    EXPECT_EQ(slot->activeMapReward, quest);
}

TEST_F(MapTab, CountsWhatCanBeCollectedOnItsTabButton) {
    const auto& button = Panel().GetTabBarButton();
    Cheat("finishWinCountReward");
    Wait(0.5);
    EXPECT_THAT(ShownTexts(button), Contains("1"));
    Win();
    Cheat("finishQuests");
    Wait(0.5);
    // The win may also complete achievements, which count on the button too. They are added to the
    // 2 for the daily chest and the quest.
    const int achievements = User().publicProfile->GetCollectableAchievementCount();
    EXPECT_THAT(ShownTexts(button), Contains(std::to_string(2 + achievements)));
}

TEST(MapSlotChange, IsANewSlotOrAnotherRewardButNotACollectedOne) {
    // The first number is the slot, the inner one its reward; a null pointer in the table means
    // that the slot did not exist before.
    const player::MapSlotSnapshot empty{1}, chest{1, {{10}}}, quest{1, {{11}}};
    const struct {
        const player::MapSlotSnapshot* before;
        player::MapSlotSnapshot after;
        bool isChange;
    } cases[] = {{nullptr, empty, true}, {&empty, chest, true},  {&chest, quest, true},
                 {&chest, chest, false}, {&chest, empty, false}, {&empty, empty, false}};
    // By reference, since the distance of c from the start of the array gives the index of the
    // failing case.
    for (const auto& c : cases) {
        EXPECT_EQ(MapSnapshotTransitionController::HasMapSlotChanged(c.before, c.after), c.isChange) << &c - cases;
    }
}

}
}
