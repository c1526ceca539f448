/*
 * Sends scoring actions through the game event service and compares the score that the client
 * shows with the one that the server's account holds. The client counts an action at once, while
 * its report may be delayed, lost, refused, split or carried over a restart and must still count
 * exactly once on the server. The waits leave time for sending and repeating, so their order and
 * length matter. Further tests feed in event records, change scores on the server alone or let an
 * event end, and watch the state, the map and the dialogs follow.
 */
#include "meta/events/game_event_service.h"

#include "app/context/application_signals.h"
#include "backend/network_service.h"
#include "match/modes/offline_match_reports.h"
#include "meta/events/event_service.h"
#include "meta/events/game_event_purchases.h"
#include "meta/events/view/event_level_dialog.h"
#include "meta/events/world_map_tab_panel.h"
#include "meta/menu/menu_test.h"
#include "meta/widgets/buttons.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "player/user_storage_service.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "server/game_events.h"
#include "server/map.h"
#include "server/matches.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;

// A player in the third area, where a running event scores each spell.
class GameEventScores : public MenuTest {
protected:
    GameEventScores() {
        // The areas are entered on the server before the events are requested, so that the answer
        // is already the one for a player in the third area.
        InServer([](server::Call& call, server::Account& account) {
            backend::BackendRewardResult untold;
            for (int i = 0; i < 2; ++i) EnterArea(call, account, *AreaOf(call, account).nextArea, untold);
        });
        GetService<EventService>()->RequestEvents({EEventTypes::GameEvent});
        devices.Settle();
    }

    template<class F> void InServer(const F& act) {
        devices.server->WithAccount(player::LocalUser().playerId.id,
                                    [&](server::Call& call) { act(call, call.Caller()); });
    }
    // The event is looked up on each call, so the helpers keep working after a restart or a new
    // list has replaced the object.
    SharedEvent Event() const { return GetService<EventService>()->GetEventByEventId("forge_night"); }
    int Shown() const { return GameEventOf(*Event())->State().ReachedScore(); }
    int Kept() {
        int score = 0;
        const std::string uid = Event()->uid;  // the server runs in another world
        // The account must already have a record for this event, as the lookup creates none.
        InServer([&](server::Call&, server::Account& account) { score = account.gameEvents.at(uid).score; });
        return score;
    }
    static void Cast(int times) {
        for (int i = 0; i < times; ++i) {
            GetService<GameEventService>()->CaptureGameAction(
                player::GameAction::Client(player::EEventClientScoringType::SpellCast, 1, 101));
        }
    }
};

TEST_F(GameEventScores, CountAtOnceAndOnceHoweverTheReportGoes) {
    Cast(2);
    EXPECT_EQ(Shown(), 2);
    devices.Settle();
    EXPECT_EQ(Kept(), 2);

    const auto network = GetService<backend::NetworkService>();
    // Without a connection the client goes on counting, 2 + 3 = 5, and bothers the player with no
    // popup. The server stays at 2 until the connection is back and the report has been repeated.
    network->MockOfflineConnection(true);
    Cast(3);
    Wait(10);
    EXPECT_FALSE(devices.IsOpen<ui::PopupDialog>());
    EXPECT_EQ(Shown(), 5);
    EXPECT_EQ(Kept(), 2);
    network->MockOfflineConnection(false);
    Wait(70);
    EXPECT_EQ(Shown(), 5);
    EXPECT_EQ(Kept(), 5);

    // The server counts the cast but its answer gets lost, so the client has to report it again. A
    // score of 7 would mean that the repetition was counted as a new cast.
    devices.Current().network->answersToLose = 1;
    Cast(1);
    Wait(120);
    EXPECT_EQ(Shown(), 6);
    EXPECT_EQ(Kept(), 6);
}

// The view of an event holds the menu actions.
TEST_F(GameEventScores, ReachTheBackendAsSoonAsTheMenuIsBack) {
    Main().ShowTab(EMainDialogTabs::WorldMap, false);
    Wait(1);
    Find<WorldMapTabPanel>().FocusEvent(Event(), true);
    // The dialog lies over the focused event, and what is cast meanwhile is kept back until it
    // closes.
    ui::OpenDialog<pvp::DefaultMatchmakingDialog>();
    Wait(0.5);
    Cast(2);
    Wait(0.5);
    EXPECT_EQ(Kept(), 0);
    ui::CloseDialog<pvp::DefaultMatchmakingDialog>();
    Wait(1);
    EXPECT_EQ(Kept(), 2);
}

TEST_F(GameEventScores, OutlastAGameThatEndsBeforeItsReport) {
    GetService<backend::NetworkService>()->MockOfflineConnection(true);
    Cast(3);
    // The report has to be stored before the game ends, for the next game to send it. The second
    // restart below shows that it was also removed once it was answered.
    devices.Restart();
    devices.StartGame();
    Wait(1);
    EXPECT_EQ(Kept(), 3);
    EXPECT_EQ(Shown(), 3);
    devices.Restart();
    devices.StartGame();
    Wait(1);
    EXPECT_EQ(Kept(), 3) << "reported twice";
}

TEST_F(GameEventScores, AreReportedUntilTheBackendAnswers) {
    // The server takes the two casts in, but the client never hears of it and must treat them as
    // unreported.
    devices.Current().network->answersToLose = 1000;
    Cast(2);
    Wait(1);
    EXPECT_EQ(Kept(), 2);
    devices.Current().network->answersToLose = 0;
    const auto playElsewhere = [&] {
        // With another device in the account, the server refuses the reports of this game until it
        // has logged in again. The three casts wait for that.
        InServer([](server::Call&, server::Account& account) { account.identity.device = "another"; });
    };
    playElsewhere();
    Cast(3);
    Wait(1);
    EXPECT_EQ(Kept(), 2);
    // Reloading logs the game in anew and sends what was left: 2 + 3 = 5. Counting the two
    // unanswered casts again would give 7.
    core::GlobalContext::GetSignal<app::ReloadGameSignal>().Dispatch();
    devices.Frames(5);
    devices.AwaitScene("Menu");
    Wait(1);
    EXPECT_EQ(Kept(), 5);
    EXPECT_EQ(Shown(), 5);

    playElsewhere();
    Cast(1);
    // A full restart must recover the waiting cast just as the reload did.
    devices.Restart();
    devices.StartGame();
    Wait(1);
    EXPECT_EQ(Kept(), 6);
}

// More than the backend takes at once.
TEST_F(GameEventScores, ReachTheBackendInPartsAfterManyDuelsWithoutAConnection) {
    const auto cast = [](int spells) {
        for (int id = 0; id < spells; ++id) {
            GetService<GameEventService>()->CaptureGameAction(
                player::GameAction::Client(player::EEventClientScoringType::SpellCast, 1, id));
        }
    };
    GetService<backend::NetworkService>()->MockOfflineConnection(true);
    cast(130);  // in the menu, each is a report of its own
    ui::OpenDialog<pvp::DefaultMatchmakingDialog>();
    Wait(0.5);
    cast(250);  // one report, as in a duel
    EXPECT_EQ(Shown(), 380);
    std::vector<int> shown;
    // Each update notes the score on show. When the server has confirmed only a part, the client
    // must still add what is on its way, or the score would drop below 130 + 250 = 380 for a
    // while.
    core::GlobalContext::GetSignal<GameEventUpdatedSignal>().AddListener(
        [&](const SharedEvent&) { shown.push_back(Shown()); });
    ui::CloseDialog<pvp::DefaultMatchmakingDialog>();
    Wait(1);
    GetService<backend::NetworkService>()->MockOfflineConnection(false);
    // Reports now arrive while their answers are lost, so the same parts are sent repeatedly
    // before one is confirmed.
    devices.Current().network->answersToLose = 1000;
    GetService<GameEventService>()->SendGameActions();
    Wait(60);
    devices.Current().network->answersToLose = 0;
    Wait(120);
    EXPECT_EQ(Kept(), 380);
    EXPECT_THAT(shown, testing::Each(380)) << "also between two parts";
}

TEST_F(GameEventScores, HaveALateFriendlyVictoryAsSoonAsItIsReported) {
    devices.Cheat("getSoftCurrency");  // the game hears of the new area, and asks for its events
    backend::BackendOfflineMatchResult report{
        .opponentType = "Bot",
        .gameModeId = player::Database().gameModeDatabase->friendGameMode->Id(),
        .matchResult = {.winnerId = player::LocalUser().playerId.id},
    };
    InServer([&](server::Call& call, server::Account& account) {
        server::Match match{.type = match::EMatchTypes::FriendMatch, .gameModeId = report.gameModeId};
        match.seats[0] = {account.id, server::ToMatchPlayer(call, account), std::nullopt, true};
        // The server issues the id of the match, so the report can be stored only after the match
        // has been opened there.
        report.matchResult.matchId = server::OpenMatch(call, match);
    });
    GetService<player::UserStorageService>()->SetValueList<std::string>("offlineMatchReports",
                                                                        {engine::ToJson(report)});
    // The stored report is sent as if left over from an earlier game. The victory brings 10
    // points, which must reach the client without a further request by the test.
    match::OfflineMatchReports::SendAllStored();
    Wait(5);
    EXPECT_EQ(Kept(), 10);
    EXPECT_EQ(Shown(), 10);
}

TEST_F(GameEventScores, SurviveARecordThatCannotBeRead) {
    const auto events = GetService<EventService>();
    // The broken record has the uid of the running event, so that event has to live on with a
    // score of 0 instead of vanishing or spoiling the rest of the list.
    backend::BackendEvent broken{Event()->uid,
                                 "forge_night",
                                 "GameEvent",
                                 100,
                                 0,
                                 200,
                                 true,
                                 {{"definitionId", "1"}, {"state", "{\"score\": \"many\"}"}}};
    backend::BackendEvent fine = broken;
    fine.uid = "other";
    fine.customParams = {{"definitionId", "1"}, {"state", "{\"score\": 35}"}};
    events->UpdateEventList(events->RegisterCompleteUpdate(), {broken, fine}, {EEventTypes::GameEvent});
    EXPECT_EQ(Shown(), 0);
    const GameEventState& state = GameEventOf(*events->GetEventByUid("other"))->State();
    // Of the 35 points, 30 complete the first level, which leaves 5 for the next one and one
    // reward to collect.
    EXPECT_EQ(state.GetUpcomingLevel(false)->reachedScore, 5);
    EXPECT_EQ(state.GetCollectableRewardCount(true), 1);
    // The unreadable score is reported as one exception, which the fixture would otherwise not
    // expect.
    expectedExceptions = 1;
}

TEST_F(GameEventScores, GoOnWithALifeThatHasJustComeBack) {
    // The player has no life left and gets the next one in 5 seconds.
    const std::string state =
        engine::ToJson(SerializedGameEventState{.limitation = {{"lives", "0"}, {"nextLifeRegen", "5"}}});
    const auto events = GetService<EventService>();
    events->UpdateEventList(
        events->RegisterCompleteUpdate(),
        {{"topsy", "topsy", "GameEvent", 9000, 0, 9000, true, {{"definitionId", "7"}, {"state", state}}}},
        {EEventTypes::GameEvent});
    const GameEvent& event = *GameEventOf(*events->GetEventByUid("topsy"));
    const auto hit = [] {
        GetService<GameEventService>()->CaptureGameAction(
            player::GameAction::Client(player::EEventClientScoringType::DamageDealt, 12, 101));
    };
    // A hit without a life scores nothing. After 6 seconds the life is back by the client's own
    // countdown, and three hits give three points.
    hit();
    EXPECT_EQ(event.State().ReachedScore(), 0);
    Wait(6);
    for (int i = 0; i < 3; ++i) hit();
    EXPECT_EQ(event.State().ReachedScore(), 3);
}

TEST_F(GameEventScores, KeepTheirPlaceOnTheMap) {
    const auto record = [](std::string uid) -> backend::BackendEvent {
        return {uid, uid, "GameEvent", 9000, 0, 9000, true, {{"definitionId", "1"}, {"state", "{}"}}};
    };
    const auto tell = [](const std::vector<backend::BackendEvent>& records) {
        const auto events = GetService<EventService>();
        events->UpdateEventList(events->RegisterCompleteUpdate(), records, {EEventTypes::GameEvent});
    };
    const auto placeOf = [](const std::string& uid) {
        // A place is known by the name of the object that holds the marker, and the name is empty
        // when the event has no marker.
        const auto* const marker = Find<WorldMapWidget>().GetMarker(*GetService<EventService>()->GetEventByUid(uid));
        return marker ? marker->Object().Parent()->name : "";
    };
    Main().ShowTab(EMainDialogTabs::WorldMap, false);
    Wait(1);
    // This complete list lacks the event that was running, so that one ends while the two new ones
    // look for places.
    tell({record("a"), record("b")});
    EXPECT_EQ(placeOf("a"), "Quarry 2") << "the event that now ends had the first place";
    EXPECT_EQ(placeOf("b"), "Quarry 3");
    tell({record("b")});
    // The reloaded menu builds its map anew, so the place of "b" must come from what was
    // remembered and not from the old widgets.
    ReloadMenu();
    Main().ShowTab(EMainDialogTabs::WorldMap, false);
    Wait(0.1);
    EXPECT_EQ(placeOf("b"), "Quarry 3") << "although the others are free";
}

// Others in the player's team score, too, and he may have left his last points with his clan.
TEST_F(GameEventScores, AreShownAnewWhenTheBackendRefusesWhatTheyNoLongerAllow) {
    const auto setScore = [&](int score) {
        const std::string uid = Event()->uid;
        // Only the account on the server changes; the client keeps its old score until it is told.
        InServer([&](server::Call&, server::Account& account) { account.gameEvents.at(uid).score = score; });
    };
    setScore(35);
    ui::OpenDialog(std::make_shared<EventLevelDialogContext>(Event(), 0));
    Wait(1);
    // The tap asks for something that the score of 35 no longer allows. The refusal closes the
    // dialog without a popup and brings the new score along.
    Tap(engine::Ref(Dialogs().GetForegroundDialog()->Object().GetBelow<LabelWithCurrencyButton>())->Object());
    Wait(2);
    EXPECT_FALSE(devices.IsOpen<EventLevelDialog>() || devices.IsOpen<ui::PopupDialog>());
    EXPECT_EQ(Shown(), 35);

    setScore(5);
    bool isRefused = false;
    // The client still believes in 35 points and asks for the first reward of the first level, but
    // 5 points do not reach it.
    CollectGameEventReward(*Event(), {0, 0}, true).Done([](const auto&) {}, [&](const auto&) { isRefused = true; });
    Wait(2);
    EXPECT_TRUE(isRefused);
    EXPECT_FALSE(devices.IsOpen<ui::PopupDialog>());
    EXPECT_EQ(Shown(), 5);
}

// It ends inside its own countdown.
TEST_F(GameEventScores, EndWithTheirEvent) {
    // The uid is copied first, because the event can no longer be looked up once it has ended.
    const std::string uid = Event()->uid;
    ui::OpenDialog(std::make_shared<EventLevelDialogContext>(Event(), 0));
    // It now ends in one second and is dead in two, without any word from the backend.
    Event()->state.SetData(0, 1, 2);
    Wait(4);
    EXPECT_FALSE(GetService<EventService>()->GetEventByUid(uid));
    EXPECT_FALSE(devices.IsOpen<EventLevelDialog>());
}

}
}
