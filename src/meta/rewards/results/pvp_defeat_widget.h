#pragma once

#include "meta/rewards/results/hero_result_widget.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

class MatchResultCurrencyWidget;
class MatchResultHeroRankWidget;

// Shows what a defeat has cost: stage points, and perhaps a rank of the hero. It compares the player before the match
// with the player after it.
//
// The animator starts with "Show Banner" and then rests in "Idle". The triggers "LoseStagePoints", "RankDown" and
// "ShowContinue" lead to the states "Lose Stage Points", "Rank Down" and "Show Continue"; the last one stays.
class PvPDefeatWidget : public AHeroResultWidget {
public:
    struct LossTiming {
        static void Describe(engine::Description<LossTiming>& d);

        float delay, duration;  // in seconds
    };

    static void Describe(engine::Description<PvPDefeatWidget>& d);

    void ShowIntro(const player::Hero* hero) override;
    void ShowReward(const std::shared_ptr<player::MatchReward>& reward) override;

private:
    void PresentLoss(const player::PlayerProfileSnapshot& before, const player::PlayerProfileSnapshot& after);
    std::shared_ptr<ISequenceStep> ShowLoseStagePointsStep(int points);
    std::shared_ptr<ISequenceStep> ShowRankDownStep(int oldRank, int newRank);

    engine::Ref<engine::SceneObject> lossVisuals;  // contains both counters
    engine::Ref<MatchResultCurrencyWidget> stagePointsWidget;
    engine::Ref<MatchResultHeroRankWidget> heroRankWidget;
    LossTiming loseStagePoints{0.4f, 1}, rankDown{1, 1.5f};

    player::PlayerProfileSnapshot profileAtIntro;
};

}
