/*
 * Writes replays to a scratch folder, reads them back and deletes them, including names that
 * clash, lead elsewhere or belong to unreadable data.
 */
#include "cheats/debug/local_replay_storage.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/application.h"
#include "engine/test_world.h"
#include "scratch_folder.h"

namespace quintara::cheats {
namespace {

TEST(LocalReplayStorage, FilesAreNamedByTheirTimeAndABrokenOneIsSkipped) {
    using namespace LocalReplayStorage;
    TestWorld world;
    match::MatchReplay first, second;
    EXPECT_FALSE(WriteReplayToDisk(first)) << "there is no data folder";
    const ScratchFolder folder;
    engine::The<engine::Application>().SetDataFolder(folder.path);
    // The file name is built from this time without leading zeros, as in "2026-3-4_5-6-7".
    second.creationTimestamp = engine::DateTime::FromParts(2026, 3, 4, 5, 6, 7).Ticks();
    // The same replay twice has the same time and therefore the same file, so it is loaded only
    // once.
    WriteReplaysToDisk({first, second, second});
    EXPECT_TRUE(std::filesystem::exists(folder.path / "Replays/Replay_2026-3-4_5-6-7.replay"));
    EXPECT_ANY_THROW(WriteReplayToDisk(first, "../outside"));
    std::ofstream(folder.path / "Replays/broken.replay") << "AAAA";
    std::ofstream(folder.path / "Replays/other.REPLAY") << match::MatchReplay::Serialize(first);

    auto loaded = LoadReplaysFromDisk();
    ASSERT_EQ(loaded.size(), 2);
    // Sorting makes the check independent of the order in which the folder is read.
    std::ranges::sort(loaded, match::SortOldestFirst);
    EXPECT_EQ(engine::ToBytes(loaded[1]), engine::ToBytes(second));
    DeleteReplays();
    EXPECT_TRUE(LoadReplaysFromDisk().empty());
}

}
}
