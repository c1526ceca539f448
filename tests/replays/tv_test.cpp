/*
 * Fills the replay storage with sample matches, opens the TV dialog on them and checks what the
 * player gets to see: no result before he asks for it, and recent matches that appear slowly
 * however many are queued.
 */
#include "meta/profile/dialog_devices.h"
#include "meta/profile/sample_profile.h"
#include "replays/quintara_tv_dialog.h"
#include "replays/replay_details_dialog.h"

namespace quintara::replays {
namespace {

using core::GlobalContext::GetService;
using testing::Contains;
using testing::Not;

struct Tv : meta::DialogDevices {
    void OpenOn(QuintaraTvDialog::ETabs tab) {
        Open<QuintaraTvDialog>(std::make_shared<QuintaraTvDialog::Context>(tab));
    }
    // Reads the front dialog only: the details while they are open, and the list again after Back.
    static std::vector<std::string> Texts() { return TextsBelow(Front().Object()); }
};

TEST_F(Tv, KeepsTheResultSecretUntilThePlayerAsks) {
    GetService<ReplayStorageService>()->SetPopularMatches({meta::SampleMatch("a", match::EMatchResults::Victory)});
    OpenOn(QuintaraTvDialog::ETabs::Popular);
    EXPECT_THAT(Texts(), Not(Contains("Victory")));
    const auto details = std::make_shared<ReplayDetailsDialogContext>();
    details->match = GetService<ReplayStorageService>()->GetPopularMatches().front();
    Open<ReplayDetailsDialog>(details);
    EXPECT_THAT(Texts(), Contains("Show result"));
    Press("Show result");
    Frames(30);
    EXPECT_THAT(Texts(), Not(Contains("Show result")));
    Back();
    EXPECT_TRUE(IsOpen<QuintaraTvDialog>());
    // The revealed result is remembered beyond the details dialog, so the list now shows it too.
    EXPECT_THAT(Texts(), Contains("Victory"));
}

TEST_F(Tv, ShowsRecentMatchesOneByOneAndOnlyAFewAfterALongPause) {
    const auto storage = GetService<ReplayStorageService>();
    ReplayStorageService::Matches matches;
    for (int i = 0; i < 40; ++i) {
        matches.push_back(meta::SampleMatch(std::to_string(i)));
        // Match i starts i hours after the first one; for i = 0 the first is its own reference and
        // gets zero hours added.
        matches.back()->startTimeUTC = matches.front()->startTimeUTC + engine::TimeSpan::FromHours(i);
    }
    storage->EnqueueRecentMatches(matches);
    std::set<std::string> seen;
    // The insertion succeeds only for an id not seen before, so each call counts the matches that
    // are new since the previous call.
    const auto countNew = [&] {
        int count = 0;
        for (const auto& match : storage->GetRecentMatches()) count += seen.insert(match->id).second;
        return count;
    };

    // Marks what is listed already, so that it is not counted later.
    countNew();
    OpenOn(QuintaraTvDialog::ETabs::Recent);
    Frames(17 * 60);
    EXPECT_THAT(countNew(), testing::AllOf(testing::Ge(1), testing::Le(4)));
    Back();
    Frames(60 * 60);
    // Frames that pass with the dialog closed add nothing.
    EXPECT_EQ(countNew(), 0);
    Pass(engine::TimeSpan::FromHours(5));
    OpenOn(QuintaraTvDialog::ETabs::Recent);
    // A long absence is made up for by exactly one batch.
    EXPECT_EQ(countNew(), storage->Config().maxRecentBatchCount);
}

}
}
