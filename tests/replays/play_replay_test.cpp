/*
 * Records matches between two simulated people and plays them back, mostly on a third device.
 * RecordedMatch supplies the course of the original, and Watch returns the course of the playback,
 * so that equal hashes prove an equal match. The other tests cover how a replay reaches the server
 * or the player's own list, and how damaged or unknown ones are turned down. Those dispatch the
 * play or link signal and read the names of the popups that the viewer got.
 */
#include "replays/play_replay.h"

#include "app/context/application_signals.h"
#include "engine/ui/input/button.h"
#include "engine/ui/input/clipboard.h"
#include "match/engine/match_action.h"
#include "replays/replay_controls.h"
#include "replays/replay_storage_service.h"
#include "replays/watching.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::replays {
namespace {

using match::EMatchResults;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Replay, OfTwoPeopleEndsAlikeOnAThirdDeviceAndPaysNothing) {
    RecordedMatch game;
    const MatchCourse& played = *game.played;
    ASSERT_TRUE(played.record);
    const auto actions = game.Fetch()->replay->GetActions();
    // Both people must have acted several times, or equal hashes would say little about the
    // playback of actions.
    for (const int id : {1, 2}) EXPECT_GT(std::ranges::count(actions, id, &match::MatchAction::matchPlayerId), 5);
    ASSERT_EQ(played.emotes.size(), 2);

    // The whole account as the server holds it, in JSON, so that a payment of whatever kind shows
    // up when the texts before and after are compared.
    const auto account = [&] {
        std::string json;
        game.devices.server->WithAccount(game.viewerId,
                                         [&](server::Call& call) { json = engine::ToJson(call.Caller()); });
        return json;
    };
    const std::string before = account();
    // The comparison serves as an index: if seat 0 has the first tag, it is true and picks seat 1,
    // otherwise it picks seat 0.
    const std::string secondTag =
        played.record->players[played.record->players[0].playerTag == game.firstTag].playerTag;
    // Mirrors the result for the other side: 0 becomes 2, 2 becomes 0 and 1 stays. This holds as
    // long as a draw has the value 1 between victory and defeat.
    const auto reversed = static_cast<EMatchResults>(2 - static_cast<int>(*played.result));
    // Watches from the first side, from the second and from neither, which shows the first side's
    // result. The frames last from a sixtieth to about a third of a second, since the hashes must
    // not depend on the frame rate.
    const struct {
        std::optional<std::string> side;
        double frameSeconds;
        EMatchResults result;
    } cases[] = {{game.firstTag, 1.0 / 60, *played.result}, {secondTag, 0.1, reversed}, {{}, 0.35, *played.result}};
    const app::RunFaults faults;
    auto& seen = GetService<ReplayStorageService>()->StateProvider();
    EXPECT_FALSE(seen.HasResultBeenShown(*played.record));
    for (const auto& c : cases) {
        // The match is handed over without its replay, so the playback has to fetch it from the
        // server.
        const auto watched = Watch(game.devices, game.WithoutReplay(), {.localPlayerTag = c.side}, c.frameSeconds);
        EXPECT_EQ(watched->hashes, played.hashes) << c.frameSeconds;
        EXPECT_EQ(watched->emotes, played.emotes);
        EXPECT_EQ(watched->result, c.result);
        EXPECT_FALSE(watched->wasPaid || watched->record);
        game.Pass(5);
    }
    EXPECT_EQ(account(), before);
    EXPECT_TRUE(seen.HasResultBeenShown(*played.record));
    EXPECT_GE(game.Fetch()->viewCount, 1);
    EXPECT_THAT(faults.Exceptions(), IsEmpty());

    // Services belong to the device in use, so the list of own matches is read after switching to
    // the first player.
    game.devices.Use(game.persons[0].device);
    EXPECT_EQ(GetService<ReplayStorageService>()->GetPlayerMatches().at(0)->id, played.record->id);
}

TEST(Replay, GoesOnWithTheBotThatTookOver) {
    // Cutting the second person's links while the match is recorded makes a bot take over that
    // seat. The record still lists both players as human.
    RecordedMatch game([](pvp::TwoPlayers& two) { two.persons[1].Links().Cut(); });
    ASSERT_EQ(game.persons[0].opponent, pvp::EOpponent::Bot);
    const player::MatchData& record = *game.played->record;
    for (const auto& player : record.players) EXPECT_EQ(player.playerType, match::EPlayerTypes::Human);
    EXPECT_EQ(record.players[0].playerTag, record.replay->participants[0].playerTag) << "not the winner";
    EXPECT_EQ(Watch(game.devices, game.WithoutReplay())->hashes, game.played->hashes);
}

TEST(Replay, IsUploadedThoughThePlayerLeavesBeforeTheRoomAnswers) {
    pvp::TwoPlayers two({.healthShare = 0.1f});
    two.devices.Use(two.persons[0].device);
    // Set up before play starts, since the last check needs the hashes from the first tick on.
    const MatchCourse course;
    two.PassUntil(two.persons[0], pvp::EPhase::Play);
    two.persons[1].device.network->isDown = true;  // so that the other's upload cannot stand in
    // The delay of 0.4 seconds is longer than the 0.2 that pass after the menu is loaded. The
    // player has thus left, and the match state is gone, while the room's answer is still on its
    // way.
    two.persons[0].Links().SetDelay(0.4);
    two.PassUntil(two.persons[0], pvp::EPhase::Finish);
    engine::The<engine::SceneSystem>().Load("Menu");
    two.Pass(0.2);
    ASSERT_FALSE(core::GlobalContext::Models().HasBinding<match::MatchStateModel>());
    two.Pass(5);
    ASSERT_TRUE(course.record);
    const auto request = backend::GetMatchBackendRequest::SendRequest(course.record->id, course.record->version, false);
    // The course has a hash for tick 0 as well, so a match that ends on tick 300 has 301 of them.
    EXPECT_EQ(two.devices.Await(request)->replay->matchEndTick, std::ssize(course.hashes) - 1);
}

TEST(Replay, ThatCouldNotBeUploadedIsAmongThePlayersOwnOnesAfterTheNextStart) {
    pvp::TwoPlayers two({.healthShare = 0.1f});
    two.PassUntil(two.persons[0], pvp::EPhase::Play);
    // Both devices go offline before the end, as either of them could otherwise upload the match.
    for (const pvp::Person& person : two.persons) person.device.network->isDown = true;
    two.PassUntil([&] { return two.persons[0].phase >= pvp::EPhase::Finish; });
    two.Pass(1);
    two.devices.Use(two.persons[0].device);
    // The restart drops what was in memory, so the match listed after the login must have been
    // kept on the device.
    two.devices.Restart();
    two.devices.Login();
    two.devices.Frames(5);
    const auto own = GetService<ReplayStorageService>()->GetPlayerMatches();
    ASSERT_EQ(own.size(), 1);
    EXPECT_TRUE(own[0]->HasPlayableReplay());
}

// Applies a change to a copy of the replay and leaves the original alone. The copy goes through
// Serialize and Deserialize, so the change reaches the player in the form that a stored replay
// would have. A plain function pointer is taken, so the lambdas passed here cannot capture
// anything.
std::shared_ptr<player::MatchData> Changed(const player::MatchData& original, void (*change)(match::MatchReplay&)) {
    match::MatchReplay replay = *original.replay;
    change(replay);
    const auto match = std::make_shared<player::MatchData>(original);
    match->replay =
        std::make_shared<match::MatchReplay>(match::MatchReplay::Deserialize(match::MatchReplay::Serialize(replay)));
    return match;
}

TEST(Replay, CannotPassForAnotherMatch) {
    RecordedMatch game;
    // Only the replay's id changes, while the match keeps its own. The result is then marked as
    // shown for the match that was asked for, not for the id inside the replay.
    const auto match = Changed(*game.Fetch(), [](match::MatchReplay& replay) { replay.id = "another"; });
    Watch(game.devices, match);
    EXPECT_TRUE(GetService<ReplayStorageService>()->StateProvider().HasResultBeenShown(*match));
}

TEST(Replay, OfALinkIsRefusedAsALinkWhenItIsDamaged) {
    RecordedMatch game;
    match::MatchReplay damaged;
    // With the current version set, the refusal has to come from the empty content and not from a
    // version check.
    damaged.version = app::GameVersion::ReplayVersion();
    game.devices.server->WithAccount(game.viewerId, [&](server::Call& call) {
        call.store.Run("UPDATE matches SET replay = ?", {match::MatchReplay::Serialize(damaged)});
    });
    game.devices.OpenMenu();
    GetSignal<social::LoadAndShowReplaySignal>().Dispatch({game.played->record->version, game.played->record->id},
                                                          false);
    game.Pass(1);
    // The popup bears the name of the link command, although the fault lies in the replay that it
    // would play.
    EXPECT_THAT(game.viewer->popups, ElementsAre("LoadAndShowReplayCommand-NotSupported"));
}

TEST(Replay, ThatNoMatchCanHaveLeftIsRefusedInTheMenu) {
    using R = match::MatchReplay&;
    // Applied one at a time to fresh copies, so each damage has to be noticed by itself. They
    // cover modules that are lost, doubled, out of order or from another mode, paths that are no
    // arena, impossible participants and decks, unreadable actions and oversized lists. Some touch
    // just the last action, so a check of the first ones would not do.
    void (*const damages[])(R) = {
        [](R r) { r.gameModules.clear(); },
        [](R r) { r.gameModules.erase(r.gameModules.end() - 2); },
        [](R r) { r.gameModules.push_back(r.gameModules[0]); },
        [](R r) { std::swap(r.gameModules[0], r.gameModules[1]); },
        [](R r) { r.gameModules.push_back(player::Database().gameModeDatabase->bossGameMode->modules[2]->Id()); },
        [](R r) { r.arenaAssetPath = ""; },
        [](R r) { r.arenaAssetPath = "database"; },
        [](R r) { r.arenaAssetPath = "scenes/Menu"; },
        [](R r) { r.arenaAssetPath = "../assets/" + r.arenaAssetPath; },
        [](R r) { r.participants.pop_back(); },
        [](R r) { r.participants.push_back(r.participants[0]); },
        [](R r) { r.participants[1].matchPlayerId = r.participants[0].matchPlayerId; },
        [](R r) { r.participants[1].playerType = static_cast<match::EPlayerTypes>(7); },
        [](R r) { r.participants[1].characterDefinitionId = 99'999; },
        [](R r) { r.participants[1].characterLevel = INT_MAX; },
        [](R r) { r.participants[1].startHitPoints = INT_MAX; },
        [](R r) { r.participants[1].startMaxHitPoints = 0; },
        [](R r) { r.participants[1].deck.Clear(); },
        [](R r) { r.participants[1].deck.Add(INT_MIN, (*r.participants[0].deck.begin())->SpellDefinition()); },
        [](R r) { r.participants[1].deck = engine::FromBytes<match::SpellCardDeck>(engine::ToBytes(1, 99'999, 1)); },
        [](R r) { r.participants[1].playerName.assign(100'000, 'x'); },
        [](R r) { r.actionDataList.back() = "?"; },
        [](R r) { r.actionDataList.back() = "AAAA"; },
        [](R r) { r.actionDataList.back() = engine::ToBase64(engine::ToBytes(1, 1, 1, 1, 1, 555)); },
        [](R r) { r.actionDataList.resize(100'000, r.actionDataList[0]); },
        [](R r) { r.emotes.resize(100'000); },
    };
    RecordedMatch game;
    int loads = 0;
    // Counts the matches that begin to load. Zero at the end shows that the refusals came before
    // loading and not halfway through it.
    GetSignal<pvp::LoadMatchSignal>().AddListener([&](const auto&) { ++loads; });
    const auto popupsAfter = [&](const std::shared_ptr<player::MatchData>& match) {
        // Cleared first, so that the returned list belongs to this one dispatch.
        game.viewer->popups.clear();
        GetSignal<PlayReplaySignal>().Dispatch(match, {});
        game.Pass(0.2);
        return game.viewer->popups;
    };
    const auto fetched = game.Fetch();
    for (const auto& damage : damages) {
        EXPECT_THAT(popupsAfter(Changed(*fetched, damage)), ElementsAre("PlayReplayCommand-NotSupported"))
            << "damage " << &damage - damages;
    }

    // Two separate copies, since each is spoilt in its own way: the version 1.5.0 would become
    // 1.5.00 in one, and the other gets an id that the server lacks.
    const auto outdated = game.WithoutReplay(), unknown = game.WithoutReplay();
    outdated->version += "0";
    unknown->id = "unknown";
    EXPECT_THAT(popupsAfter(nullptr), ElementsAre("PlayReplayCommand-NotSupported"));
    EXPECT_THAT(popupsAfter(outdated), ElementsAre("PlayReplayCommand-NotSupported"));
    EXPECT_THAT(popupsAfter(unknown), ElementsAre("PlayReplayCommand-NotFound"));
    // Comes last because it spoils the stored replays. The match is passed without one, so the
    // unreadable text is met on fetching and reported as not found.
    game.devices.server->WithAccount(game.viewerId,
                                     [](server::Call& call) { call.store.Run("UPDATE matches SET replay = 'AAAA'"); });
    EXPECT_THAT(popupsAfter(game.WithoutReplay()), ElementsAre("PlayReplayCommand-NotFound"));
    EXPECT_EQ(loads, 0);
}

TEST(Replay, SkipsWhatThisGameDoesNotKnow) {
    RecordedMatch game;
    // Unlike a known module in the wrong place, an unknown module id is skipped, and so are
    // unknown emotes, skins and areas. The added action belongs to player 99, who does not take
    // part, so it must not alter the hashes.
    const auto match = Changed(*game.Fetch(), [](match::MatchReplay& replay) {
        replay.gameModules.push_back(99'999);
        replay.emotes.push_back({5, 99'999, 1});
        replay.emotes.push_back({-5, replay.emotes[0].emoteId, 99});
        replay.participants[1].skinId = replay.participants[1].areaId = 99'999;
        auto actions = replay.GetActions();
        actions.push_back({.id = 1, .matchPlayerId = 99, .executionTick = 20});
        replay.SetActions(actions);
    });
    const app::RunFaults faults;
    const auto watched = Watch(game.devices, match);
    EXPECT_EQ(watched->hashes, game.played->hashes);
    EXPECT_EQ(watched->emotes, game.played->emotes);
    EXPECT_THAT(faults.Exceptions(), IsEmpty());
}

TEST(Replay, OfALinkHasControlsThatShowItsProgressShareItAndLeaveIt) {
    RecordedMatch game;
    const player::MatchData& record = *game.played->record;
    auto& load = GetSignal<social::LoadAndShowReplaySignal>();
    auto& scenes = engine::The<engine::SceneSystem>();
    game.devices.OpenMenu();
    load.Dispatch({record.version, "unknown"}, false);
    load.Dispatch({record.version + "0", record.id}, false);
    // Both links fail, so there are two popups to wait for and close before a proper replay is
    // opened.
    for (int i = 0; i < 2; ++i) {
        game.Pass(2);
        ui::CloseDialog<ui::PopupDialog>();
    }
    EXPECT_THAT(game.viewer->popups,
                ElementsAre("LoadAndShowReplayCommand-NotFound", "LoadAndShowReplayCommand-NotSupported"));

    const auto press = [](engine::Component* control) { control->Object().Get<engine::Button>()->OnClick(); };
    // The quit button is looked up when the way out is taken, because it is there only while a
    // replay runs.
    const std::function<void()> waysOut[] = {[&] { press(scenes.FindActive<ReplayQuitButton>()); },
                                             [] { GetSignal<app::BackButtonPressedSignal>().Dispatch(); }};
    for (const auto& leave : waysOut) {
        load.Dispatch({record.version, record.id}, false);
        const int halfway = record.replay->matchEndTick / 2;
        // IsMatchRunning is asked first, as the match state may not exist while the replay is
        // loading.
        ASSERT_TRUE(game.PassUntil(
            [&] { return IsMatchRunning() && GetModel<match::MatchStateModel>()->currentTick == halfway; }));
        const auto& timer = scenes.FindActive<ReplayTimerWidget>()->Object();
        // The tolerance covers the integer division: with an end tick of 301, halfway is 150 and
        // the progress about 0.498.
        EXPECT_NEAR(timer.GetBelow<toolbox::ProgressBar>()->Progress(), 0.5, 0.01);
        press(scenes.FindActive<ShareReplayButton>());
        EXPECT_THAT(engine::The<engine::Clipboard>().Text(), testing::EndsWith("&match=" + record.id));
        leave();
        game.Pass(8);
        EXPECT_EQ(scenes.ActiveScene().Name(), "Menu");
        EXPECT_FALSE(IsMatchRunning());
    }
    // Leaving halfway does not count as having seen the result, whichever way out was taken.
    EXPECT_FALSE(GetService<ReplayStorageService>()->StateProvider().HasResultBeenShown(record));
}

}
}
