/*
 * Records a duel of two bots, then checks which actions enter the replay and how its stored text
 * stands up to damage. The recorder starts before the first of the 20 turns, and both tests go on
 * from there. GenerateReplay can be called again while the recording runs, which the first test
 * uses to count actions. The stored text is made in three steps, bytes, compression and Base64,
 * and the second test breaks the result at each of them.
 */
#include "match/records/match_replay.h"

#include <gmock/gmock.h>

#include "core/common/compression.h"
#include "duel/duel.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "replays/match_recorder.h"

namespace quintara::match {
namespace {

// Ten seconds of two bots are being recorded.
class MatchReplayTest : public testing::Test {
protected:
    MatchReplayTest() {
        recorder.StartRecording();
        for (int turn = 0; turn < 20; ++turn) duel.PassTurn();
    }

    // The members are built in this order: the duel needs the bot, and the bot comes from the
    // game.
    AuthoredGame game;
    const BotDefinition* bot = game.database.botDatabase->arenaBots[0];
    Duel duel{{game.database.gameModeDatabase->pvpGameMode, {{{bot, 9}, {bot, 9}}}, 1}};
    replays::MatchRecorder recorder;
};

TEST_F(MatchReplayTest, RecordsOnlyActionsThatWillRun) {
    using namespace core::GlobalContext;
    const auto count = [&] { return recorder.GenerateReplay(nullptr).actionDataList.size(); };
    const std::size_t before = count();
    const auto actions = GetService<MatchActionService>();
    actions->RegisterAction(duel.players[0], SelectEntryAction(99'999));                         // refused
    actions->ScheduleAction(duel.players[1], LockInSelectionAction(), duel.state->currentTick);  // too late
    EXPECT_EQ(count(), before);
    actions->RegisterAction(duel.players[0], LockInSelectionAction());
    EXPECT_EQ(count(), before + 1);
    // After the quit signal the same action that was counted a moment ago is no longer recorded.
    GetSignal<MatchQuitSignal>().Dispatch();
    actions->RegisterAction(duel.players[0], LockInSelectionAction());
    EXPECT_EQ(count(), before + 1);
}

TEST_F(MatchReplayTest, StoredTextSurvivesARoundTripAndNoDamageIsReadAsAReplay) {
    MatchReplay replay = recorder.GenerateReplay(nullptr);
    replay.emotes = {{1, 2, 3}};
    replay.participants[0].clanInfo.hasClan = true;
    replay.participants[0].clanInfo.name = "Größenwahn";
    ASSERT_FALSE(replay.actionDataList.empty());
    const std::string text = MatchReplay::Serialize(replay);
    const engine::Bytes bytes = engine::ToBytes(replay);
    // Comparing the bytes covers all stored fields at once.
    EXPECT_EQ(engine::ToBytes(MatchReplay::Deserialize(text)), bytes);
    EXPECT_TRUE(MatchReplay::Deserialize(text).IsPlayable());
    EXPECT_FALSE(MatchReplay::Deserialize(MatchReplay::Serialize({})).IsPlayable());

    const auto stored = [](const engine::Bytes& form) {
        return engine::ToBase64(core::CompressionUtility::Compress(form));
    };
    const auto withModuleCount = [&](int count) {
        // These values imitate the beginning of a replay up to the module count, so that -1 and
        // INT_MAX are read as counts with only two numbers behind them.
        return stored(engine::ToBytes("id", "1", std::int64_t{0}, count, 1, 2));
    };
    engine::Bytes bomb = bytes;
    // 20 << 20 bytes are 20 MiB. The added zeros compress to a short text that would unpack to a
    // very large block.
    bomb.resize(20 << 20);
    std::vector<std::string> damaged = {
        "", "no Base64!", engine::ToBase64(bytes), withModuleCount(-1), withModuleCount(INT_MAX), stored(bomb)};
    // These cuts take away at least five characters, more than the last Base64 group of four. The
    // loop after it shortens the bytes before they are packed, so the packing is whole and the
    // reader itself has to notice the missing fields.
    for (std::size_t size = 0; size + 4 < text.size(); ++size) damaged.push_back(text.substr(0, size));
    for (std::size_t size = 0; size < bytes.size(); ++size)
        damaged.push_back(stored({bytes.data(), bytes.data() + size}));
    for (const std::string& each : damaged) EXPECT_ANY_THROW(MatchReplay::Deserialize(each)) << &each - damaged.data();
}

}
}
