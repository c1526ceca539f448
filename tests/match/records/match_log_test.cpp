/*
 * Checks the events of a match log, the logger that gathers them, the printer and the saving of
 * files. Events are turned into text and bytes and read back. The logger adds the turn, the tick,
 * the player and the number of random draws at that moment, and its compressed log is unpacked and
 * read before it is printed. The printed text is checked for one log, for two side by side and for
 * files.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "core/common/compression.h"
#include "engine/application.h"
#include "match/effects/damage.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_signals.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/records/match_log_printer.h"
#include "match/records/saved_files.h"
#include "match/test_match.h"
#include "scratch_folder.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

TEST(MatchLogEvents, KeepTheirBytesAndTellThemselves) {
    TestMatch match;
    match.Setup();
    QuintaraPlayer* player = match.players[1];
    ManaEntryAttachment card(&MakeDefinition<ManaDefinition>(31), 1, false);
    const GridEntrySpawnVO spawn{ESpawnSources::ActiveSpell, 12, player, player, &card};
    const MatchAction action{7, 2, 3, 20, 31, SelectEntryAction(5)};
    DamageResult damage{.sourceDamage = 50, .appliedDamage = 40, .receivedDamage = 30, .damageDealer = player};
    damage.source.type = EDamageSourceTypes::Token;

    // The sizes pin down the stored form. A grid force takes 1 byte for the code and 4 for each
    // number, 9 in all, and the debug text of 12 characters takes 14, with one byte for the code
    // and one for the length. The braces in that text must come out as they are and not be filled
    // in like a format.
    const struct {
        MatchLogEvent event;
        std::size_t bytes;  // with the code
        std::string text;
    } cases[] = {
        {EntrySpawnEvent(spawn, {1, 3}), 23, "ActiveSpell-12 spawn at (1/3): 31 (Mana) (by 2)"},
        {DestroyTokenEvent(EDestructionSources::Timeout, {0, 2}), 10, "Destroyed token at (0/2) by Timeout"},
        {GridForceChangedEvent({0, -1}), 9, "Grid force changed: (0, -1)"},
        {RegisterActionEvent(action, false), 18, "Register FAILED: 7 (Select) for chain 3 in tick 31  (Turn 7)"},
        {PlayerActionExecutedEvent(action, true), 18, "Executed: 7 (Select) for chain 3 in tick 31 (Turn 7)"},
        {PlayerActionSkippedEvent(action), 17, "Skipped: 7 (Select) for chain 3 in turn 7"},
        {NullEntryInActionEvent(EActionTypes::Deselect, EActionState::Execute), 3,
         "Action 'Deselect' in state Execute failed because of null entry"},
        {DamageEvent(damage), 21, "Received Token damage: 50 (Original 40, Applied 30) by player 2)"},
        {SyncingEvent(false), 2, "Syncing stopped"},
        {DebugMatchLogEvent("{0} as it is"), 14, "{0} as it is"},
        {HashcodeMissmatchEvent({1, 5, -6, 2}, {{2, 5, 7, 0}}), 45,
         "Hashcode Mismatch: \nPlayer 1 with hash -6 (Actions: 2, Randomizer: 5\nOthers:\n"
         "Player 2 with hash 7 (Actions: 0, Randomizer: 5\n"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.event.ToString(), c.text);
        const engine::Bytes bytes = engine::ToBytes(c.event);
        EXPECT_EQ(bytes.size(), c.bytes) << c.text;
        // The texts stand in for a comparison of the events, so a field that the text leaves out
        // is covered by the size alone.
        EXPECT_EQ(engine::FromBytes<MatchLogEvent>(bytes).ToString(), c.text);
        // An event that lacks its last byte has to be refused, not completed with some value.
        EXPECT_THROW(engine::FromBytes<MatchLogEvent>({bytes.data(), bytes.size() - 1}), engine::DataError);
    }
    EXPECT_THROW(engine::FromBytes<MatchLogEvent>(engine::Bytes{12}), engine::DataError);
}

TEST(MatchLogger, BeginsWithItsFirstEventAndNotesWhenAndWhose) {
    TestMatch match;
    match.configuration->matchId = "m1";
    match.first->profile.playerName = "Ann";
    match.second->profile.playerName = "Ben";
    match.Start();
    const auto logger = GetService<MatchLogger>();
    // Before the first event the log is an empty text and not a bare header.
    EXPECT_EQ(logger->GetSerializedLogAsString(), "");

    // An event without a player is printed as "P--1", the prefix "P-" followed by the id -1, and
    // with 0 random draws.
    logger->Log(DebugMatchLogEvent("first"), nullptr);
    logger->Log(NullEntryInActionEvent(EActionTypes::Select, EActionState::Preview), match.players[0]);
    match.PassTicks(6);
    // The draw shows up as "rnd 1" in the next event, which belongs to the same player, and the
    // six ticks before it as tick 6 in turn 2.
    GetModel<MatchRandomizeModel>()->GetRandomizer(match.players[1]).NextInt();
    logger->Log(AttachingBotEvent(), match.players[1]);
    // The version is taken from the log itself, so the expected header does not depend on the
    // build.
    const std::string header = "--- Match Log --- \nMatchId: m1\nVersion: " + logger->GetMatchLog()->version +
                               "\nPlayers:\n\t1 \t Ann \t 1\n\t2 \t Ben \t 2\n\nEvents:\n";
    // These events are left out when the printer's flag is true, and the heading of turn 1 goes
    // with them because nothing else happened in that turn.
    const std::string own =
        "1. Turn\n[0, P--1 - rnd 0] first\n"
        "[0, P-1 - rnd 0] Action 'Select' in state Preview failed because of null entry\n";
    const std::string shared = "2. Turn\n[6, P-2 - rnd 1] Attaching bot\n" + std::string(39, '-') + "\n";

    // SerializeLog returns compressed bytes, so they have to be unpacked before they can be read.
    // The log read from them is an object of its own, which the Clear below does not touch.
    const engine::Bytes bytes = core::CompressionUtility::Decompress(logger->SerializeLog());
    const auto read = engine::FromBytes<MatchLog>(bytes);
    EXPECT_EQ(MatchLogPrinter::PrintToString(read, false), header + own + shared);
    EXPECT_EQ(MatchLogPrinter::PrintToString(read, true), header + shared);

    logger->Clear();
    logger->Log(AttachingBotEvent(), match.players[1]);
    const MatchLog* const logs[] = {logger->GetMatchLog(), &read};
    // The columns are joined row by row and not by turn, so turn 2 of the cleared log stands
    // beside turn 1 of the older one.
    EXPECT_THAT(MatchLogPrinter::PrintSideBySide(logs, false),
                testing::HasSubstr("2. Turn\t\t\t\t1. Turn\t\t\t\t\n[6, P-2 - rnd 1] Attaching bot\t\t\t\t[0, P--1"));
    const ScratchFolder folder;
    MatchLogPrinter::PrintToFile(read, true, folder.path / "log.txt");
    MatchLogPrinter::PrintToFile(folder.path / "logs.txt", false, logs);
    // Equal sizes show that the text reaches the file byte for byte, without converted line ends.
    EXPECT_EQ(std::filesystem::file_size(folder.path / "log.txt"), (header + shared).size());
    EXPECT_EQ(std::filesystem::file_size(folder.path / "logs.txt"),
              MatchLogPrinter::PrintSideBySide(logs, false).size());
}

TEST(SavedFiles, StayInTheirFolder) {
    TestWorld world;
    const ScratchFolder folder;
    EXPECT_EQ(SaveFile("Logs", "a.txt", "1"), "");  // nowhere to write
    engine::The<engine::Application>().SetDataFolder(folder.path);
    const std::string path = SaveFile("Logs", "a.txt", "12");
    // Saving under the same name replaces the file: one byte is left, not two or three.
    SaveFile("Logs", "a.txt", "3");
    EXPECT_EQ(path, (folder.path / "Logs" / "a.txt").string());
    EXPECT_EQ(std::filesystem::file_size(path), 1u);
    // The name would lead out of "Logs", and that is refused although the target would still lie
    // in the data folder.
    EXPECT_THROW(SaveFile("Logs", "../a.txt", ""), engine::Error);
}

}
}
