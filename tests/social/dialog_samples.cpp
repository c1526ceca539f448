#include "ui/dialog_samples.h"

#include "core/messaging/global_context.h"
#include "meta/profile/sample_profile.h"
#include "social/player_leaderboard.h"
#include "social/ranking_dialog.h"

namespace quintara::social {
namespace {

// The local player is the fifth of so many, who have all kinds of heroes and the longest names.
auto Players(int count) {
    return [count] {
        meta::MakeSampleUser();
        const auto& characters = player::Database().characterDatabase.characters;
        const char* const names[] = {"Willowmere the Unpronounceable", "Ann", "Ottokar",
                                     "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
        LeaderboardRows rows;
        for (int i = 0; i < count; ++i) {
            const auto score = std::make_shared<PlayerScore>("Sample");
            score->tag = i == 4 ? player::LocalUser().playerTag : "TAG" + std::to_string(i);
            score->name.SetValue(i == 4 ? "Morgana" : names[i % 4]);
            score->score.SetValue(i == 4 ? 12480 : 13000 - i * 115);
            score->heroDefinitionId = characters.at(i % characters.size())->Id();
            rows.push_back(std::make_shared<PlayerLeaderboardCellData>(score, false));
        }
        Scoring& scoring = core::GlobalContext::GetModel<LeaderboardModel>()->GetOrAddScoring(ELeaderboardType::Local);
        scoring.rows = rows;
        for (int i = 0; i < count; ++i) rows[i]->rank = i + i % 3;  // where they were the last time
        scoring.rankDelta.Serialize(rows);
        scoring.rankDelta.Deserialize();
        return nullptr;
    };
}

const ui::DialogSamples socialSamples = {
    ui::Sample<RankingDialog>("Full", Players(60)),
    ui::Sample<RankingDialog>(
        "Empty", Players(60),
        [](RankingDialog& dialog) { dialog.Object().GetBelow<PlayerLeaderboardWidget>(false)->ShowEmpty(); }),
};

}
}
