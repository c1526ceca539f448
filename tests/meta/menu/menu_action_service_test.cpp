/*
 * Tests the queue that runs menu actions one after the other and lets them wait while something
 * else holds the menu. The actions leave their name in ran or open a popup, so two lists show what
 * has run and in which order. A free queue runs an action within the call that schedules it, which
 * is why some checks follow without a frame between. Otherwise an action waits until the dialog,
 * state, authority, anchor, pause or scene change is over. Many tests also ask IsIdle, as a hold
 * that is never released would block the menu.
 */
#include "meta/menu/menu_action_service.h"

#include "app/assets/view_components.h"
#include "app/context/application_signals.h"
#include "app/scenes/match_loading_signals.h"
#include "app/services/error_service.h"
#include "app/services/menu_authority_service.h"
#include "backend/exceptions.h"
#include "match/engine/match_state_model.h"
#include "meta/menu/menu_test.h"
#include "meta/progression/win_count_reward.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/settings/player_settings_dialog.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;
using testing::ElementsAre;

class MenuActions : public MenuTest {
protected:
    // The name is copied into the action, which may run long after this call, even in a later
    // menu.
    MenuActionHandle Note(const std::string& name) {
        return Actions().ScheduleAction(std::make_shared<DelegatedMenuAction>([=, this] { ran.push_back(name); }));
    }
    // The action goes on executing until its popup is closed, so it also serves to hold up the
    // queue.
    static MenuActionHandle Popup(const std::string& name) {
        return Actions().ScheduleAction(CreateNoticeAction(name, "label_tab_map", "label_tab_map"));
    }
    // Both must be free: a run that ended without giving back the authority would still block
    // others.
    static bool IsIdle() {
        return Actions().CanExecuteActions() && GetService<app::MenuAuthorityService>()->CanBeAuthorized();
    }
    // A record of the popups opened so far, not of those on screen: a name stays after its popup
    // has closed.
    const std::vector<std::string>& Popups() const { return devices.Current().popups; }

    std::vector<std::string> ran;
};

TEST_F(MenuActions, WaitForWhateverHoldsTheMenu) {
    engine::Living anchor, other;
    MapTransitionState transition;
    const auto states = GetService<MenuStateService>();
    const auto authority = GetService<app::MenuAuthorityService>();
    const struct {
        const char* name;
        std::function<void()> hold, release;
    } holds[] = {
        {"state", [&] { states->AddState(transition); }, [&] { states->RemoveState(transition); }},
        {"authority", [&] { authority->Authorize("Test", anchor); }, [&] { authority->ReleaseAuthority(anchor); }},
        {"dialog", [] { ui::OpenDialog<PlayerSettingsDialog>(); }, [] { ui::CloseDialog<PlayerSettingsDialog>(); }},
        {"two anchors",
         [&] {
             // Each anchor counts for itself, so enabling the other one must leave the queue
             // disabled until the release below.
             Actions().DisableExecution(anchor);
             Actions().DisableExecution(other);
             Actions().EnableExecution(other);
         },
         [&] { Actions().EnableExecution(anchor); }},
    };
    for (const auto& [name, hold, release] : holds) {
        hold();
        // Scheduled under a hold, the action has to stay in the queue, and one frame after the
        // release it must have finished.
        const MenuActionHandle handle = Note(name);
        EXPECT_EQ(Actions().GetActionState(handle), EMenuActionState::Scheduled) << name;
        release();
        devices.Frames(1);
        EXPECT_EQ(Actions().GetActionState(handle), EMenuActionState::Finished) << name;
        EXPECT_TRUE(IsIdle()) << name;
    }
}

TEST_F(MenuActions, RunInOrderAndPopupsOneAfterTheOther) {
    // The menu is free, so the first popup opens at once and can no longer be cancelled. The note
    // behind it still waits, and cancelling removes it so that its state becomes unknown.
    const MenuActionHandle first = Popup("first"), cancelled = Note("cancelled");
    Popup("second");
    for (int i = 0; i < 100'000; ++i) Note("many");  // recursion would overflow the stack
    EXPECT_FALSE(Actions().CancelAction(first));
    EXPECT_TRUE(Actions().CancelAction(cancelled));
    EXPECT_EQ(Actions().GetActionState(first), EMenuActionState::Executing);
    EXPECT_EQ(Actions().GetActionState(cancelled), EMenuActionState::Unknown);
    // Closing the first popup opens the second, which stands before the notes, so none of them has
    // run yet. The next Back releases them all; the cancelled one is missing from the count of
    // 100'000.
    Back();
    EXPECT_THAT(Popups(), ElementsAre("first", "second"));
    EXPECT_TRUE(ran.empty());
    Back();
    EXPECT_EQ(ran.size(), 100'000u);
    EXPECT_TRUE(IsIdle());
}

TEST_F(MenuActions, ReloadAfterAMatchInWhichRequestsHaveFailed) {
    int reloads = 0;
    core::GlobalContext::GetSignal<app::ReloadGameSignal>().AddListener([&] { ++reloads; });
    const auto fail = [](backend::EHttpErrorCode kind) {
        GetService<app::ErrorService>()->HandleBackendError(backend::BackendException("failed", kind));
    };
    const auto match = std::make_shared<match::MatchStateModel>();
    core::GlobalContext::Models().Bind(match);
    match->isMatchRunning = true;
    // The match is the anchor of this hold, which outlasts isMatchRunning and is lifted only by
    // the EnableExecution below.
    Actions().DisableExecution(*match);
    // During the match these two failures stay silent; the third one shows its popup at once.
    fail(backend::EHttpErrorCode::Aborted);
    fail(backend::EHttpErrorCode::TimeOut);
    EXPECT_THAT(Popups(), ElementsAre());
    fail(backend::EHttpErrorCode::MultipleDevices);
    EXPECT_THAT(Popups(), ElementsAre("ErrorService-Error-259"));

    match->isMatchRunning = false;
    ui::CloseDialog<ui::PopupDialog>();
    // The match no longer runs and the popup is closed, yet the reload still waits for the anchor.
    // Lifting it reloads once, not once for each of the three failures.
    Wait(1);
    EXPECT_EQ(reloads, 0);
    Actions().EnableExecution(*match);
    EXPECT_EQ(reloads, 1);
    EXPECT_EQ(Popups().size(), 1u);
}

TEST_F(MenuActions, AFailureBehindTheCurtainWaitsForTheMenu) {
    int reloads = 0;
    core::GlobalContext::GetSignal<app::ReloadGameSignal>().AddListener([&] { ++reloads; });
    core::GlobalContext::GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
    while (engine::The<engine::SceneSystem>().FindActive<MainDialog>()) devices.Frames(1);
    // At this point the old main dialog is gone and the next one is not active yet, so the reload
    // has to wait instead of being lost.
    GetService<app::ErrorService>()->HandleBackendError(
        backend::BackendException("failed", backend::EHttpErrorCode::Aborted));
    EXPECT_EQ(reloads, 0);
    Wait(5);
    EXPECT_EQ(reloads, 1);
}

TEST_F(MenuActions, ABrokenOneDoesNotStopTheQueue) {
    // Only the action that throws is logged; the other two must end without an exception.
    expectedExceptions = 1;
    const std::shared_ptr<IMenuAction> broken[] = {
        std::make_shared<DelegatedMenuAction>([] { throw engine::Error("broken"); }),
        OpenDialogMenuAction::Create<ui::PopupDialog>(),  // without a context it closes at once
        std::make_shared<DelegatedMenuAction>([](const engine::Callback<>& finished) {
            finished();
            // The second call must not end the action that runs next or free the menu again.
            finished();
        }),
    };
    for (const auto& action : broken) {
        Actions().ScheduleAction(action);
        Note("next");
        // The exchange empties the list for the next round. No frame passes, so the broken action
        // must have given way at once.
        EXPECT_THAT(std::exchange(ran, {}), ElementsAre("next"));
        EXPECT_TRUE(IsIdle());
    }
}

TEST_F(MenuActions, ThePopupOfOneIsReadBeforeTheNextBegins) {
    // The action opens the notice itself and returns, so it is over while its notice is still
    // open. The popup scheduled from inside it has to wait for the notice all the same.
    Actions().ScheduleAction(std::make_shared<DelegatedMenuAction>([] {
        ui::ShowNotice("first", ui::EmptyText(), ui::EmptyText());
        Popup("second");
    }));
    EXPECT_THAT(Popups(), ElementsAre("first"));
    Back();
    EXPECT_THAT(Popups(), ElementsAre("first", "second"));
}

TEST_F(MenuActions, TheRewardOfOneIsSeenBeforeTheNextBegins) {
    const auto paid = std::make_shared<RewardsDialogContext>(), late = std::make_shared<RewardsDialogContext>();
    paid->dialogClosedCallback = [this] { ran.push_back("paid"); };
    late->dialogClosedCallback = [this] { ran.push_back("late"); };
    // The first reward is opened through the service and the second is queued behind it from
    // within the same action.
    Actions().ScheduleAction(std::make_shared<DelegatedMenuAction>([&] {
        GetService<RewardService>()->ShowReward(paid);
        Actions().ScheduleAction(OpenDialogMenuAction::Create<RewardsDialog>(late));
    }));
    Wait(1);
    EXPECT_THAT(ran, ElementsAre());
    for (const auto& context : {paid, late}) {
        // The callback that notes the name runs only after the promise is resolved. The late
        // reward must not be noted before its own turn, so the last entry is checked each time.
        context->rewardPromise.Resolve(nullptr);
        Wait(1);
        EXPECT_EQ(ran.back(), context == paid ? "paid" : "late");
    }
    EXPECT_TRUE(IsIdle());
}

// A popup closes before it calls its button's callback, and a second reward would replace the first.
TEST_F(MenuActions, TheyWaitForTheDialogThatAPopupsButtonOpens) {
    const auto bought = std::make_shared<RewardsDialogContext>(), late = std::make_shared<RewardsDialogContext>();
    bought->dialogClosedCallback = [this] { ran.push_back("bought"); };
    late->dialogClosedCallback = [this] { ran.push_back("late"); };
    // Builds a new question for each opening, whose button opens the first reward.
    const auto ask = [&] {
        const auto question = std::make_shared<ui::PopUpDialogContext>();
        question->AddButton(ui::DefaultPopUpButtonLabels::Ok, [=] { ui::OpenDialog(bought); });
        return question;
    };
    // The question is opened once directly and once as an action, since the queue has to wait in
    // both cases.
    const std::function<void()> openings[] = {
        [&] { ui::OpenDialog(ask()); },
        [&] { Actions().ScheduleAction(OpenDialogMenuAction::Create<ui::PopupDialog>(ask())); },
    };
    for (const auto& open : openings) {
        // The promises were resolved in the round before; without new ones the dialogs would not
        // wait.
        for (const auto& context : {bought, late}) context->rewardPromise = {};
        open();
        Actions().ScheduleAction(OpenDialogMenuAction::Create<RewardsDialog>(late));
        devices.Press();
        Wait(1);
        // Neither reward has closed. If the late one had replaced the first, the next check would
        // not find "bought" alone.
        EXPECT_THAT(ran, ElementsAre());
        bought->rewardPromise.Resolve(nullptr);
        Wait(1);
        EXPECT_THAT(ran, ElementsAre("bought"));
        late->rewardPromise.Resolve(nullptr);
        Wait(1);
        EXPECT_THAT(std::exchange(ran, {}), ElementsAre("bought", "late"));
    }
}

TEST_F(MenuActions, ARunThatStartsAsAnotherEndsKeepsTheAuthority) {
    Popup("first");
    engine::Living listener;
    // Schedules the second popup from within the signal, at the moment the first run ends. The
    // size check keeps it to one, as the signal comes again when the second run changes the
    // states.
    core::GlobalContext::GetSignal<MenuStatesChangedSignal>().AddListener(engine::Bind(&listener, [this] {
        if (Popups().size() == 1 && Actions().CanExecuteActions()) Popup("second");
    }));
    Back();
    EXPECT_THAT(Popups(), ElementsAre("first", "second"));
    // The second popup is still open, so its run must hold the authority; the ending first run
    // must not give it away.
    EXPECT_FALSE(GetService<app::MenuAuthorityService>()->CanBeAuthorized());
}

TEST_F(MenuActions, ThoseThatWaitWhenTheMenuIsLeftRunInTheNextOne) {
    for (const bool showCurtain : {true, false}) {
        const engine::Ref<MainDialog> oldMenu = &Main();
        int runsInNewMenu = 0;
        // The reference turns null when the old menu is destroyed, so a run counts only if it
        // comes after that.
        const auto action = std::make_shared<DelegatedMenuAction>([&] { runsInNewMenu += !oldMenu; });
        // The popup keeps the action waiting until the scene change has been asked for.
        Popup("open");
        Actions().ScheduleAction(action);
        core::GlobalContext::GetSignal<app::LoadSceneSignal>().Dispatch(
            {.scene = app::Scenes::Menu, .showCurtain = showCurtain});
        ui::CloseDialog<ui::PopupDialog>();
        // Scheduled again after the request, while the old menu may still be there; both runs
        // belong to the next menu, which makes 2.
        Actions().ScheduleAction(action);
        Wait(5);
        EXPECT_EQ(runsInNewMenu, 2) << showCurtain;
        EXPECT_TRUE(IsIdle()) << showCurtain;
    }
}

TEST_F(MenuActions, WaitWhileTheGameIsMinimized) {
    auto& application = engine::The<engine::Application>();
    application.OnPauseChanged.Dispatch(true);
    Note("notice");
    Wait(1);
    EXPECT_THAT(ran, ElementsAre());
    // The end of the pause runs the note within this call, as no frame passes before the check.
    application.OnPauseChanged.Dispatch(false);
    EXPECT_THAT(ran, ElementsAre("notice"));

    // The game first waits for its open request, behind a spinner, and then reloads.
    core::GlobalContext::GetSignal<app::StartedLoadingSceneSignal>().AddListener(
        [&](const std::string& scene) { ran.push_back(scene); });
    application.OnPauseChanged.Dispatch(true);
    Note("next");
    devices.Pass(engine::TimeSpan::FromMinutes(11));
    // Set before the request is sent, so that it is still open one second after the return.
    devices.Current().network->delay = 2;
    backend::Send(backend::routes.getUser);
    application.OnPauseChanged.Dispatch(false);
    Wait(1);
    EXPECT_TRUE(StartedDevices::IsOpen<app::OverlayDialog>());
    devices.Current().network->delay = 0;
    Wait(10);
    EXPECT_THAT(ran, ElementsAre("notice", "LoadingScreen", "next"));
}

TEST_F(MenuActions, AMenuThatEndsBeforeItHasStartedHoldsNothing) {
    // The second load comes two frames after the first, so the first menu ends before it has
    // properly begun.
    for (int i = 0; i < 2; ++i) {
        engine::The<engine::SceneSystem>().Load("Menu");
        devices.Frames(2);
    }
    Wait(1);
    EXPECT_TRUE(IsIdle());
}

TEST_F(MenuActions, NoFailedRequestLeavesTheMenuHeld) {
    const std::function<void(backend::EmbeddedTransport&)> failures[] = {
        [](auto&) {},  // the server refuses both requests
        [](auto& network) { network.isDown = true; },
        [](auto& network) { network.delay = 1000; },
        [](auto& network) { network.intercept = [](auto&, auto& result) { result.answer.body = "nonsense"; }; },
    };
    for (const auto& fail : failures) {
        // Puts the index of the failing case into the message.
        SCOPED_TRACE(&fail - failures);
        backend::EmbeddedTransport& network = *devices.Current().network;
        fail(network);
        // One request comes from an action in the queue and the other from a signal, so both ways
        // have to let go of the menu.
        Actions().ScheduleAction(
            std::make_shared<ShowPlayerProfileMenuAction>("NOBODY", EPlayerProfileTabs::PlayerStats));
        core::GlobalContext::GetSignal<CollectWinCountRewardSignal>().Dispatch();
        devices.Frames(120, 1);
        // The network works again before the popups are answered, so whatever their buttons start
        // can succeed.
        network.isDown = false;
        network.delay = 0;
        network.intercept = nullptr;
        // Answers up to five popups and gives each answer eight seconds; the limit keeps a popup
        // that returns forever from hanging the test.
        for (int i = 0; i < 5 && StartedDevices::IsOpen<ui::PopupDialog>(); ++i) {
            StartedDevices::Press();
            Wait(8);
        }
        EXPECT_TRUE(IsIdle());
        // Idle flags alone do not show that the menu takes input, so a tab is opened by a tap as
        // well. Back returns to the map for the next case.
        Tap(Main().Tabs().shopTab->GetTabBarButton().Object());
        EXPECT_TRUE(Main().IsTabOpened(EMainDialogTabs::Shop));
        Back();
    }
}

TEST_F(MenuActions, TheStartTellsOnceOfALeftMatchAndARefund) {
    player::LocalUser().lastMatchState = 1;
    player::LocalUser().processedRefunds = true;
    ReloadMenu();
    EXPECT_THAT(ShownTexts(*Dialogs().GetForegroundDialog()), testing::Contains("Match left"));
    // One Back for each of the two notices. The second reload adds none, so the list still has two
    // entries.
    Back();
    Back();
    ReloadMenu();
    EXPECT_THAT(Popups(), ElementsAre("MainMenuContext-MatchLeft", "MainMenuContext-Refund"));
}

TEST_F(MenuActions, TheNextMatchEndsTheNoticeOnTheLastOne) {
    player::LocalUser().lastMatchState = 1;
    // The dialog keeps the notice from showing right after the reload, so the loading match has to
    // remove it while it waits.
    ui::OpenDialog<PlayerSettingsDialog>();
    ReloadMenu();
    core::GlobalContext::GetSignal<app::MatchLoadingStartedSignal>().Dispatch();
    ui::CloseDialog<PlayerSettingsDialog>();
    Wait(1);
    EXPECT_TRUE(IsIdle());
    EXPECT_THAT(Popups(), testing::IsEmpty());
}

TEST_F(MenuActions, AnInvitationBeforeClansAreUnlockedEndsWithItsPopup) {
    Actions().ScheduleAction(std::make_shared<JoinClanMenuAction>("CLAN", "token"));
    EXPECT_THAT(Popups(), ElementsAre("ClanModifyDialog-Locked"));
    // Closing the popup must also end the action, or the queue would stay blocked.
    Back();
    EXPECT_TRUE(IsIdle());
}

}
}
