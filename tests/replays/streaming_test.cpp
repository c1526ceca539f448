/*
 * Loads the streaming scene beside a recorded match, waits twice for the replay to start and end,
 * and reads the texts and pictures that the scene leaves in the viewer's folder.
 */
#include "replays/streaming.h"

#include <fstream>

#include "replays/watching.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::replays {
namespace {

TEST(Streaming, ShowsReplaysWithoutEndAndTellsWhoPlays) {
    RecordedMatch game;
    const app::RunFaults faults;
    const auto readInfo = [&](const char* name) {
        std::ifstream file(game.viewer->folder.path / "Streaming" / name);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    // Only the version is set, so there is no real match in this replay; it has to be passed over
    // without an exception.
    match::MatchReplay damaged;
    damaged.version = app::GameVersion::ReplayVersion();
    game.devices.server->WithAccount(game.viewerId, [&](server::Call& call) {  // the newest match, found first
        // The SELECT copies the recorded row, so only the id, the end time and the replay differ
        // from a match that can be shown.
        call.store.Run(
            "INSERT INTO matches (id, player_one, player_two, ended_at, version, document, replay) "
            "SELECT 'damaged', player_one, player_two, ended_at + 1, version, document, ? FROM matches",
            {match::MatchReplay::Serialize(damaged)});
    });
    engine::The<engine::SceneSystem>().Load("Streaming");
    // The second round shows that the same match is played again.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(game.PassUntil(IsMatchRunning)) << i;
        const auto& players = game.played->record->players;
        // Either player may come first in the files, so the names are compared without regard to
        // order.
        EXPECT_THAT((std::vector{readInfo("player_0_playerName.txt"), readInfo("player_1_playerName.txt")}),
                    testing::UnorderedElementsAre(players[0].playerName, players[1].playerName));
        EXPECT_FALSE(readInfo("player_1_heroName.txt").empty());
        for (const char* picture : {"player_0_heroImage.png", "player_1_spell_5.png"}) {
            EXPECT_THAT(readInfo(picture), testing::HasSubstr("PNG")) << picture;
        }
        ASSERT_TRUE(game.PassUntil([] { return !IsMatchRunning(); })) << i;
    }
    EXPECT_EQ(engine::The<StreamingManager>().GetWatchedMatchCount(), 1) << "there is only one to show";
    EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
}

}
}
