/*
 * Checks how the ranking dialog turns leaderboard answers into rows, and how ranks are remembered
 * between visits. Most tests choose a board and then send a made-up answer through the response
 * signal, which fills the shared LeaderboardModel. Boards are cached there, so what a test sees
 * depends on earlier answers and on what has been cleared since. RankDeltaScoring is tested by
 * itself, with the user storage behind it.
 */
#include "social/rankings/ranking_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "player/user_storage_service.h"
#include "social/rankings/player_leaderboard.h"
#include "toolbox/layout/test_list.h"

namespace quintara::social {
namespace {

using core::GlobalContext::GetSignal;
using enum player::ELeaderboardType;

struct RankingScreen : meta::DialogDevices {
    // Scores fall from 100 in steps of one, so TAG0 leads and the player TAG followed by i has
    // rank i + 1.
    static void Answer(player::ELeaderboardType board, int playerCount) {
        LeaderboardResponse<player::PlayerScore> response{board};
        for (int i = 0; i < playerCount; ++i) {
            response.data.push_back(std::make_shared<player::PlayerScore>("Test"));
            response.data.back()->tag = "TAG" + std::to_string(i);
            response.data.back()->score.SetValue(100 - i);
        }
        GetSignal<LeaderboardResponseSignal<player::PlayerScore>>().Dispatch(response);
    }
};

TEST_F(RankingScreen, ShowTheChosenLeaderboardWhateverElseIsAnswered) {
    RankingDialog& dialog = Open<RankingDialog>();
    const auto& list = *dialog.Object().GetBelow<PlayerLeaderboardWidget>(false);
    EXPECT_EQ(list.EntryCount(), 0) << "the server knows nobody with a score yet";

    dialog.SelectLeaderboard(Global);
    Answer(Local, 7);
    // The answer for the other board changes nothing on screen but is kept: its 7 entries appear
    // as soon as Local is chosen.
    EXPECT_EQ(list.EntryCount(), 0);
    Answer(Global, 2);  // for the map, which asks for the first few only
    EXPECT_EQ(list.EntryCount(), 2);
    Answer(Global, 5);
    EXPECT_EQ(list.EntryCount(), 5);
    // A shorter answer must not cut down the longer list that is already there.
    Answer(Global, 2);
    EXPECT_EQ(list.EntryCount(), 5);
    dialog.SelectLeaderboard(Local);
    EXPECT_EQ(list.EntryCount(), 7);

    GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());  // empties the cache
    Answer(Local, 2);
    // Even with the cache emptied, the short answer takes no entries from the list on screen.
    EXPECT_EQ(list.EntryCount(), 7);
}

TEST_F(RankingScreen, ASecondChoiceIsAskedForWhenTheFirstIsAnswered) {
    std::vector<player::ELeaderboardType> answered;
    // Added before the dialog opens, so that no answer from then on is missed: two choices lead to
    // three answers.
    GetSignal<LeaderboardResponseSignal<player::PlayerScore>>().AddListener(
        [&](const auto& response) { answered.push_back(response.boardType); });
    RankingDialog& dialog = Open<RankingDialog>();
    dialog.SelectLeaderboard(Local);
    dialog.SelectLeaderboard(Global);
    Frames(30);
    EXPECT_THAT(answered, testing::ElementsAre(Local, Local, Global));
    const auto texts = TextsBelow(dialog.Object());
    EXPECT_THAT(texts, testing::Contains("Nobody stands here yet. Win a duel and lead the ranking!"));
}

TEST_F(RankingScreen, AreThereAtOnceWithoutADelayBetweenTheirCells) {
    RankingDialog& dialog = Open<RankingDialog>();
    auto& list = *dialog.Object().GetBelow<PlayerLeaderboardWidget>(false);
    // Set before the board is chosen, so that the answer fills all cells in one go and no frames
    // have to pass.
    toolbox::Author(list, "cellDelay", 0.0f);
    dialog.SelectLeaderboard(Global);
    Answer(Global, 13);
    EXPECT_EQ(list.Entries().size(), 10u) << "the first three have cells of their own";
}

TEST_F(RankingScreen, AreAfterAReloadWhereThePlayerWas) {
    RankingDialog& dialog = Open<RankingDialog>();
    auto& list = *dialog.Object().GetBelow<PlayerLeaderboardWidget>(false);
    dialog.SelectLeaderboard(Global);
    // No answer has come yet, so the saved state has to remember the tag and not a row.
    list.SelectAndScrollTo("TAG40", {});
    const std::any state = dialog.SerializeState();
    // In the first round Global is unknown and the recovered state has to wait for its answer. The
    // second round finds it cached by the first, because only Local is cleared.
    for (const bool isCached : {false, true}) {
        SCOPED_TRACE(isCached);
        core::GlobalContext::GetModel<LeaderboardModel>()->ClearScorings({Local});
        dialog.SelectLeaderboard(Local);
        list.ClearSelection();
        dialog.RecoverState(state);
        if (!isCached) Answer(Global, 60);
        Frames(2);
        EXPECT_EQ(list.GetFocusedData()->Tag(), "TAG40");
        // An answer for the board that was left must not move the list away from the recovered
        // player.
        Answer(Local, 7);
        Frames(2);
        EXPECT_EQ(list.GetFocusedData()->Tag(), "TAG40");
        EXPECT_EQ(list.GetLastSelected(), "TAG40");
    }

    core::GlobalContext::GetModel<LeaderboardModel>()->ClearScorings({Local, Global});
    dialog.SelectLeaderboard(Local);
    dialog.RecoverState(state);
    dialog.SelectLeaderboard(Local);  // the player doesn't wait for the other one
    // These 60 players include a TAG40 as well, so a recovery that was still pending would scroll
    // to it.
    Answer(Local, 60);
    Frames(60);
    EXPECT_NEAR(list.Scroller().ScrollRect().NormalizedPosition().y, 1, 0.001);
}

TEST_F(RankingScreen, ThatCannotBeLoadedDoNotClaimToBeEmpty) {
    RankingDialog& dialog = Open<RankingDialog>();
    // Every request from here on times out, so the dialog has to tell a failure from an empty
    // ranking.
    Current().network->intercept = [](const backend::HttpRequest&, backend::TransferResult& result) {
        result.state = backend::TransferResult::EState::TimedOut;
    };
    dialog.SelectLeaderboard(Local);
    RunUntil([&] { return !Current().popups.empty(); });
    EXPECT_THAT(Current().popups, testing::ElementsAre("LeaderboardWidgetController-Exception"));
    const auto texts = TextsBelow(dialog.Object());
    EXPECT_THAT(texts, testing::Contains("The ranking could not be loaded. Please try again in a moment."));
    EXPECT_THAT(texts, testing::Not(testing::Contains(testing::StartsWith("Nobody stands here yet."))));
}

TEST_F(RankingScreen, ThePlayerStandsWhereTheNewestScoreBelongs) {
    RankingDialog& dialog = Open<RankingDialog>();
    const auto model = core::GlobalContext::GetModel<LeaderboardModel>();
    // The answer holds the scores 100 to 96. An equal score goes behind the one already there: 98
    // ties with the third and gets rank 4, 96 gets rank 6. With 1 the player is below the last
    // known row and is not added, which the test writes as rank 0.
    const struct { int score, entries, rank; } cases[] = {{96, 6, 6}, {98, 6, 4}, {200, 6, 1}, {1, 5, 0}};
    for (const auto& c : cases) {
        player::LocalUser().Score()->score.SetValue(c.score);
        GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
        dialog.SelectLeaderboard(Global);
        Answer(Global, 5);
        const auto& rows = model->GetOrAddScoring(Global).rows;
        EXPECT_EQ(std::ssize(rows), c.entries);
        const auto self = std::ranges::find_if(rows, &ALeaderboardCellData::IsSelf);
        EXPECT_EQ(self == rows.end() ? 0 : (*self)->rank, c.rank) << c.score;
        Frames(30);
    }
}

TEST_F(RankingScreen, RememberWhoHasMoved) {
    const auto Rows = [](std::initializer_list<std::pair<const char*, int>> ranks) {
        LeaderboardRows rows;
        for (const auto& [tag, rank] : ranks) {
            const auto score = std::make_shared<player::PlayerScore>("Test");
            score->tag = tag;
            rows.emplace_back(std::make_shared<PlayerLeaderboardCellData>(score, false))->rank = rank;
        }
        return rows;
    };
    RankDeltaScoring memory(Global);
    memory.Serialize(Rows({{"A", 1}, {"B", 5}}));
    EXPECT_FALSE(memory.HasValue()) << "changes are told from what was read";
    EXPECT_FALSE(memory.Loaded());
    memory.Deserialize();
    EXPECT_EQ(memory.Count(), 2);
    // Negative means climbed, as a smaller rank is better: from 5 to 3 gives -1. Someone who was
    // not remembered counts as climbed, too.
    EXPECT_EQ(memory.GetDelta("B", 3), -1);
    EXPECT_EQ(memory.GetDelta("B", 5), 0);
    EXPECT_EQ(memory.GetDelta("B", 9), 1);
    EXPECT_EQ(memory.GetDelta("NEW", 9), -1);

    const auto storage = core::GlobalContext::GetService<player::UserStorageService>();
    // The first entry for a tag wins, so A stays at 1. Entries without a number, with too many
    // parts or with nothing in them are skipped, and the rank of an unknown tag is 0.
    storage->SetValue("ranks_global", "A:1,A:5,B:x,C:2:7,,D:4");
    storage->SetValue("ranks_global_timestamp", "03/01/2024 12:05:00");
    memory.Deserialize();
    EXPECT_EQ(memory.Timestamp(), engine::DateTime::FromParts(2024, 3, 1, 12, 5));
    EXPECT_EQ(memory.GetRank("A"), 1);
    EXPECT_EQ(memory.GetRank("B"), 0);
    EXPECT_EQ(memory.GetRank("C"), 0);
    EXPECT_EQ(memory.GetRank("D"), 4);
    // Changes the memory but not the storage, which is why reading again below brings back the 4.
    memory.UpdateRankDelta("D", 7);
    EXPECT_EQ(memory.GetRank("D"), 7);
    // A timestamp that cannot be read leaves the memory not loaded, though the ranks themselves
    // are still taken over.
    storage->SetValue("ranks_global_timestamp", "99/99/2024 soon");
    memory.Deserialize();
    EXPECT_FALSE(memory.Loaded());
    EXPECT_EQ(memory.GetRank("D"), 4);
}

}
}
