#pragma once

#include <optional>

#include "meta/rewards/results/match_result_counters.h"
#include "meta/rewards/results/sequenced_result_widget.h"

namespace quintara::player {
class Hero;
}

namespace quintara::meta {

// Counts the stage points of a victory: first those for the hero's rank, then those of the team bonus. After that it
// shows how many points the stage still requires, and whether the hero has a higher rank.
class MapProgressResultWidget : public SequencedResultWidget {
public:
    struct MapProgressData {
        static void Describe(engine::Description<MapProgressData>& d);

        const player::Hero* hero = nullptr;
        int heroRank = 0;       // before the match
        int stagePoints = 0;    // the points that the match has paid
        int stageId = 0;        // before the match
        int pointsOnStage = 0;  // after the match
        bool isFirstTeamBonus = false;
        bool isNewStageUnlock = false;
        bool isBossStage = false;
        float previousTeamBonus = 0, consumedTeamBonus = 0;
    };
    struct HeroRankUpData {
        static void Describe(engine::Description<HeroRankUpData>& d);

        int newHeroRank = 0;
        bool isNewMaxHeroRank = false;  // none of the player's heroes had this rank before
        float newTeamBonus = 0;
    };

    static void Describe(engine::Description<MapProgressResultWidget>& d);

    void SetData(const MapProgressData& data,
                 const std::optional<HeroRankUpData>& rankUp);  // must be called before `Show`

protected:
    void Show() override;

private:
    struct Timing {
        static void Describe(engine::Description<Timing>& d);
        float Total() const { return duration + endDelay; }

        float duration = 0.6f, endDelay = 0.4f;
        engine::Ease ease = engine::Ease::OutQuad;
    };

    using Step = std::shared_ptr<ISequenceStep>;

    Step ShowHeroRankBonusStep();
    Step ShowTeamBonusStep();
    Step ShowStageRewardInfoStep();
    Step ShowRankUpStep();
    void AddNewMaxRankSteps(Sequencer::Steps& steps);

    void ShowCountersInstantly();
    void CountStagePoints(const Timing& timing, int from, int to);
    float BonusAfterConsumption() const { return data.previousTeamBonus - data.consumedTeamBonus; }

    // The animator's clips call these.
    void Event_ShowStagePointsWidget() { stagePointWidget->SetVisible(true, false); }
    void Event_ShowHeroRankWidget() { rankWidget->SetVisible(true, false); }
    void Event_ShowTeamBonusWidget();
    void Event_PlayWinnerHeroVictory();
    void Event_UpdateHeroRank();
    void Event_UpdateTeamBonus();

    engine::Ref<MatchResultCurrencyWidget> stagePointWidget;
    engine::Ref<MatchResultStageRewardInfoWidget> stageRewardInfoWidget;
    engine::Ref<MatchResultTeamBonusWidget> teamBonusWidget;
    engine::Ref<MatchResultHeroRankWidget> rankWidget;
    engine::Ref<ui::LocalizedTextComponent> headLineTxt;
    Timing heroRankPoints, teamBonusConsumption, stageRewardInfo, rankUp, teamBonusUpdate;

    MapProgressData data;
    HeroRankUpData rankUpData;
    bool showsTeamBonus = false;
};

}
