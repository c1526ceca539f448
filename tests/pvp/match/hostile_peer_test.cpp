/*
 * Plays matches between two simulated devices in which one side sends forged or broken content,
 * makes impossible moves, falls silent or lets its state drift, and checks how the match ends.
 * TwoPlayers runs both devices frame by frame, and the global accessors for models, signals and
 * the clock speak for the device last chosen with devices.Use. So a device is chosen before a
 * listener is added or something is sent; then time passes and the tests read what each Person
 * recorded.
 */
#include <climits>
#include <fstream>

#include "backend/shared/room_events.h"
#include "core/common/compression.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "match/records/match_logger.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match/match_rpc_handler.h"
#include "pvp/match/two_players.h"

namespace quintara::pvp {
namespace {

using backend::GetRoomClient;
using testing::HasSubstr;

void CallHandshake(std::vector<sdk::AnyValue> arguments) {
    GetRoomClient().Call(MatchRpcHandler::handshakeViewId, MatchRpcHandler::handshakeMethod, std::move(arguments));
}

TEST(HostilePeer, ChangesNothingWithWhatItMayNotSend) {
    TwoPlayers game;
    auto& [honest, hostile] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return hostile.hashes.size() > 4; }));
    game.devices.Use(honest.device);
    const std::string matchId = *GetModel<match::MatchConfigurationModel>()->matchId;
    constexpr int forgedId = 123456;
    int forgedActions = 0;
    GetSignal<match::ScheduleActionSignal>().AddListener(
        [&](const auto& action) { forgedActions += action.id == forgedId; });

    // Each forgery is a valid handshake for the next turn but for one thing, and arrives before the true one.
    game.devices.Use(hostile.device);
    // The tick is the first of the turn after the handshake's: a handshake for turn 8 carries an
    // action for the start of turn 9.
    const int turn = GetModel<match::MatchStateModel>()->currentTurn + 1,
              tick = match::MatchTypes::GetFirstTickOfTurn(turn + 1);
    // The first forgery claims both the handshake and its action for player 1, the second the
    // action alone. The others repeat the action 2000 times, place it one tick too early or at
    // INT_MAX, or move the handshake one turn on, to INT_MAX or to INT_MIN.
    const std::function<void(match::TurnHandshakeVO&)> forgeries[] = {
        [](auto& h) { h.matchPlayerId = h.actions[0].matchPlayerId = 1; },
        [](auto& h) { h.actions[0].matchPlayerId = 1; },
        [](auto& h) { h.actions.resize(2000, h.actions[0]); },
        [](auto& h) { h.actions[0].executionTick -= 1; },
        [](auto& h) { h.actions[0].executionTick = INT_MAX; },
        [](auto& h) { h.turn += 1, h.actions[0].executionTick += 5; },
        [](auto& h) { h.turn = INT_MAX; },
        [](auto& h) { h.turn = INT_MIN; },
    };
    const match::TurnHandshakeVO valid{2, turn, 0, 0, {{forgedId, 2, 0, 0, tick, match::LockInSelectionAction()}}};
    for (const auto& forge : forgeries) {
        match::TurnHandshakeVO handshake = valid;
        forge(handshake);
        CallHandshake({engine::The<sdk::CustomTypes>().Pack(handshake)});
    }
    const engine::Bytes bytes = engine::ToBytes(valid);
    // Cuts the valid bytes at each length from zero to one byte short; the whole would be a valid
    // handshake and is left out.
    for (auto end = bytes.begin(); end != bytes.end(); ++end)
        CallHandshake({sdk::CustomValue{4, {bytes.begin(), end}}});
    // Starts with the values of the valid one but has INT_MAX where the list of actions would
    // begin, and then ends.
    CallHandshake({sdk::CustomValue{4, engine::ToBytes(2, turn, 0, std::int64_t{0}, INT_MAX)}});
    CallHandshake({sdk::CustomValue{3, bytes}});
    CallHandshake({});

    const int emoteId = player::LocalUser().ActiveHero().Definition().emotes[0]->Id();
    // A real emote in the name of player 1, then a negative emote id, a float in place of the id,
    // and no arguments.
    for (const std::vector<sdk::AnyValue>& arguments :
         {std::vector<sdk::AnyValue>{1, emoteId, 1}, {2, -5, 2}, {2, 0.5f, 3}, {}}) {
        GetRoomClient().Call(MatchRpcHandler::emoteViewId, MatchRpcHandler::emoteMethod, arguments);
    }
    for (int code = 0; code < 256; ++code) {
        GetRoomClient().RaiseEvent(code, engine::Bytes(33, 7));
        PhotonGameObject::Instance().RaiseEvent(code, "forged", {});
    }
    game.Pass(1);

    game.devices.Use(honest.device);
    EXPECT_EQ(GetModel<match::MatchConfigurationModel>()->matchId, matchId);
    // Played to the end before the counters are read, since a forged action that was taken in
    // could still be scheduled in a later turn.
    game.ExpectSoundEnd();
    EXPECT_EQ(forgedActions, 0);
    EXPECT_THAT(honest.emotesSeen, testing::IsEmpty());
    EXPECT_EQ(honest.opponent, EOpponent::Person);
}

TEST(HostilePeer, BreaksNoMatchWithActionsThatNoHandCouldMake) {
    TwoPlayers game;
    auto& [honest, hostile] = game.persons;
    ASSERT_TRUE(game.PassUntil([&] { return !hostile.hashes.empty(); }));
    game.devices.Use(hostile.device);
    engine::Random random;
    random.Seed(1);
    // Listens to the ticks of the hostile device, which was selected above. The fixed seed gives
    // the same sequence of draws in each run.
    GetSignal<match::MatchTickSignal>().AddListener([&] {
        const auto actions = GetService<match::MatchActionService>();
        const auto players = GetModel<match::PlayerModel>();
        for (int i = 0; i < 8; ++i) {  // on cards of both grids, on cards that are gone, and in any chain
            const auto& cards =
                GetModel<match::GridModel>()->GetGrid(players->GetPlayer(random.Int(1, 3)))->GetEntries();
            // The upper bound of Int is excluded, so with 40 as the last id this gives 25 to 42.
            const int cardId = cards.empty() ? INT_MIN : cards.back()->Id() - random.Int(-2, 16);
            auto action =
                actions->CreateAction(players->GetLocalPlayer(), {match::EActionTypes(random.Int(0, 3)), cardId},
                                      actions->GetNextPossibleExecutionTick());
            // One draw in 50 is zero and gives INT_MAX; with eight draws a tick that happens about
            // every sixth tick.
            action.actionChainId = random.Int(0, 50) ? random.Int(-1000, 1000) : INT_MAX;
            GetModel<match::MatchActionModel>()->pendingActions.push_back(action);
        }
    });
    // Also compares the hashes of both devices turn by turn, so whatever these actions do or fail
    // to do must be the same on both.
    game.ExpectSoundEnd();
    EXPECT_EQ(honest.opponent, EOpponent::Person);
}

TEST(HostilePeer, CannotHoldTheMatchByStayingSilentInTheRoom) {
    const struct {
        EPhase phase;
        double limit;  // seconds of waiting
    } cases[] = {{EPhase::Loading, 30}, {EPhase::Play, 10}};
    for (const auto& c : cases) {
        TwoPlayers game;
        auto& [honest, silent] = game.persons;
        ASSERT_TRUE(game.PassUntil(silent, c.phase));
        if (c.phase == EPhase::Play) game.Pass(2);
        game.devices.Use(silent.device);
        engine::The<engine::Clock>().SetTimeScale(0);  // it still answers pings
        ASSERT_TRUE(game.PassUntil(honest, EPhase::Play));
        const double start = game.Now();
        ASSERT_TRUE(game.PassUntil(honest, EPhase::Over));
        EXPECT_EQ(honest.opponent, EOpponent::Bot);
        // Allows 29.9 to 31.5 seconds for Loading and 9.9 to 11.5 for Play, counted from when the
        // honest person was seen playing.
        EXPECT_NEAR(*honest.takeOverTime - start, c.limit + 0.7, 0.8);
    }
}

std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

TEST(DriftedMatch, GoesOnAgainstABotOnBothDevicesAndBothLogsTellTheTurn) {
    for (const int driftTurn : {0, 6}) {
        TwoPlayers game;
        auto& [first, second] = game.persons;
        game.devices.Use(second.device);
        // Changes player 1 on the second device alone, so the two states no longer hash alike.
        const auto drift = [] { GetModel<match::PlayerModel>()->GetPlayer(1)->ChangeMaxHp(1); };
        if (driftTurn == 0) {  // found by the first handshake, before the match service has started
            GetSignal<match::MatchReadyToStartSignal>().AddListener(drift);
        } else {
            // For turn 6 it waits for the hash of turn 5, so turn 6 is the first whose hash can
            // differ.
            ASSERT_TRUE(game.PassUntil([&] { return second.hashes.contains(driftTurn - 1); }));
            drift();
        }
        game.ExpectSoundEnd(true);
        for (const Person& person : game.persons) {
            EXPECT_THAT(person.mismatchTurns, testing::ElementsAre(driftTurn));
            EXPECT_EQ(person.opponent, EOpponent::Bot);
            const std::filesystem::path& folder = person.device.folder.path;
            EXPECT_THAT(ReadFile(folder / "crash-reports.jsonl"),
                        HasSubstr(engine::Format(R"("turn":"{0}")", driftTurn)));
            const std::string saved = ReadFile(std::filesystem::directory_iterator(folder / "Logs")->path());
            const auto log =
                engine::FromBytes<match::MatchLog>(core::CompressionUtility::Decompress(engine::FromBase64(saved)));
            EXPECT_EQ(log.events.back().event.code, match::EMatchLogEventCodes::HashcodeMismatch);
        }
    }
}

}
}
