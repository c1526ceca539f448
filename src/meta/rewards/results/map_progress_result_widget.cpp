/*
 * Plays a won match's progress as a sequence of steps. `SetData` stores the values and builds the
 * steps from them; `Show` then sets the counters to their values before the match and hands over
 * to the base class. The steps animate the counters from `data` and `rankUpData`, while the
 * animator's clips call the `Event_` methods at their own moments. Both sides share
 * `showsTeamBonus`, which keeps a first team bonus hidden until the steps for a new maximum rank
 * turn it on.
 */
#include "meta/rewards/results/map_progress_result_widget.h"

#include "core/messaging/global_context.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_database.h"
#include "player/hero.h"

namespace quintara::meta {

using std::make_shared;

void MapProgressResultWidget::MapProgressData::Describe(engine::Description<MapProgressData>& d) {
    using D = MapProgressData;
    d.Fields<&D::heroRank, &D::stagePoints, &D::stageId, &D::pointsOnStage, &D::isFirstTeamBonus, &D::isNewStageUnlock,
             &D::isBossStage, &D::previousTeamBonus, &D::consumedTeamBonus>();
}

void MapProgressResultWidget::HeroRankUpData::Describe(engine::Description<HeroRankUpData>& d) {
    using D = HeroRankUpData;
    d.Fields<&D::newHeroRank, &D::isNewMaxHeroRank, &D::newTeamBonus>();
}

void MapProgressResultWidget::Timing::Describe(engine::Description<Timing>& d) {
    d.Fields<&Timing::duration, &Timing::endDelay, &Timing::ease>();
}

void MapProgressResultWidget::Describe(engine::Description<MapProgressResultWidget>& d) {
    using D = MapProgressResultWidget;
    d.Base<SequencedResultWidget>()
        .Fields<&D::stagePointWidget, &D::stageRewardInfoWidget, &D::teamBonusWidget, &D::rankWidget, &D::headLineTxt>()
        .Fields<&D::heroRankPoints, &D::teamBonusConsumption, &D::stageRewardInfo, &D::rankUp, &D::teamBonusUpdate>()
        .Call<&D::Event_ShowStagePointsWidget>("Event_ShowStagePointsWidget")
        .Call<&D::Event_ShowHeroRankWidget>("Event_ShowHeroRankWidget")
        .Call<&D::Event_ShowTeamBonusWidget>("Event_ShowTeamBonusWidget")
        .Call<&D::Event_PlayWinnerHeroVictory>("Event_PlayWinnerHeroVictory")
        .Call<&D::Event_UpdateHeroRank>("Event_UpdateHeroRank")
        .Call<&D::Event_UpdateTeamBonus>("Event_UpdateTeamBonus");
}

void MapProgressResultWidget::SetData(const MapProgressData& progress, const std::optional<HeroRankUpData>& rankUpTo) {
    data = progress;
    // Without a rank-up the defaults apply, so `isNewMaxRank` is false. The defaults can't tell
    // that there is no rank-up, which is why `rankUpTo` itself is tested below.
    rankUpData = rankUpTo.value_or(HeroRankUpData());
    showsTeamBonus = !data.isFirstTeamBonus;
    const bool isNewMaxRank = rankUpData.isNewMaxHeroRank;

    // The second step makes the counters visible even if the clip's events have not done so yet.
    // The comma expression makes its callback return true afterwards.
    Sequencer::Steps steps = {
        make_shared<AnimationStateStep>(*animator, 0, engine::StateHash("Show"), true),
        make_shared<DelegatedSequenceStep>(nullptr, nullptr, [this] { return ShowCountersInstantly(), true; })};
    // With a rank of 12 and 30 points, the first step counts from 0 to 12 and the second from 12
    // to 30. With 8 points, the first counts from 0 to 8 and the second is left out.
    if (data.stagePoints > 0) steps.push_back(ShowHeroRankBonusStep());
    if (data.stagePoints > data.heroRank) steps.push_back(ShowTeamBonusStep());
    if (!isNewMaxRank && !data.isNewStageUnlock && !data.isBossStage) steps.push_back(ShowStageRewardInfoStep());
    if (isNewMaxRank)
        AddNewMaxRankSteps(steps);
    else if (rankUpTo)
        steps.push_back(ShowRankUpStep());
    SetSteps(std::move(steps));
}

void MapProgressResultWidget::Show() {
    teamBonusWidget->Object().SetActive(showsTeamBonus);
    // The counters start with the old rank and bonus; the steps and events change them later.
    stagePointWidget->SetAmount(0);
    rankWidget->SetRank(data.heroRank);
    teamBonusWidget->SetBonus(data.previousTeamBonus);
    stagePointWidget->SetVisible(false, true);
    rankWidget->SetVisible(false, true);
    teamBonusWidget->SetVisible(false, true);
    stageRewardInfoWidget->SetVisible(false, true);
    SequencedResultWidget::Show();
}

void MapProgressResultWidget::ShowCountersInstantly() {
    core::GlobalContext::GetSignal<player::HideWinnerHeroSignal>().Dispatch();
    stagePointWidget->SetVisible(true, true);
    rankWidget->SetVisible(true, true);
    if (showsTeamBonus) teamBonusWidget->SetVisible(true, true);
    heroAnchor->PlayIdleAnimation();
}

void MapProgressResultWidget::CountStagePoints(const Timing& timing, int from, int to) {
    stagePointWidget->AnimateChange(from, to, timing.duration, timing.ease);
}

MapProgressResultWidget::Step MapProgressResultWidget::ShowHeroRankBonusStep() {
    const int points = std::min(data.heroRank, data.stagePoints);  // fewer if they reach the boss
    const auto start = [=, this] {
        // The consumption lasts as long as the count. The step lasts `Total()`, by default 0.6 +
        // 0.4 = 1 second, so the final number stands for 0.4 seconds.
        rankWidget->AnimateConsumption(heroRankPoints.duration);
        CountStagePoints(heroRankPoints, 0, points);
    };
    // Sets the end state outright, so that the next step starts from the right number even if the
    // count has not run to its end.
    const auto finish = [=, this] {
        rankWidget->StopConsumption();
        stagePointWidget->SetAmount(points);
    };
    return make_shared<TimedStep>(heroRankPoints.Total(), start, finish);
}

MapProgressResultWidget::Step MapProgressResultWidget::ShowTeamBonusStep() {
    // With a previous bonus of 2.5 and 1.25 consumed, the bonus runs down to 1.25 while the points
    // rise from the rank's share to the total.
    const float bonusLeft = BonusAfterConsumption();
    const auto start = [=, this] {
        teamBonusWidget->AnimateChange(data.previousTeamBonus, bonusLeft, teamBonusConsumption.duration,
                                       teamBonusConsumption.ease);
        CountStagePoints(teamBonusConsumption, data.heroRank, data.stagePoints);
    };
    const auto finish = [=, this] {
        teamBonusWidget->StopChange();
        teamBonusWidget->SetBonus(bonusLeft);
        stagePointWidget->SetAmount(data.stagePoints);
    };
    return make_shared<TimedStep>(teamBonusConsumption.Total(), start, finish);
}

MapProgressResultWidget::Step MapProgressResultWidget::ShowStageRewardInfoStep() {
    const player::StageDefinition* const stage = player::Database().GetStageDefinition(data.stageId);
    // A stage that requires 100 points and has 35 after the match shows 65. An unknown stage shows
    // 0.
    stageRewardInfoWidget->SetPoints(stage ? stage->points - data.pointsOnStage : 0);
    const auto show = [this](bool instant) { return [=, this] { stageRewardInfoWidget->SetVisible(true, instant); }; };
    return make_shared<TimedStep>(stageRewardInfo.Total(), show(false), show(true));
}

MapProgressResultWidget::Step MapProgressResultWidget::ShowRankUpStep() {
    const auto start = [this] { rankWidget->AnimateRankChange(data.heroRank, rankUpData.newHeroRank); };
    const auto finish = [this] { rankWidget->ShowRankChangeInstantly(data.heroRank, rankUpData.newHeroRank); };
    return make_shared<TimedStep>(rankUp.Total(), start, finish);
}

// These steps can't be skipped. The last one waits until the team bonus has been counted up.
void MapProgressResultWidget::AddNewMaxRankSteps(Sequencer::Steps& steps) {
    // Runs when the sequence gets here, so the headline does not change while the points are still
    // being counted. After a first team bonus the bonus object is still inactive from `Show` and
    // has to be activated.
    const auto start = [this] {
        headLineTxt->SetKey("label_newMaxRank_matchResult",
                            ui::LocalizedText(data.hero->Definition().details.characterName));
        teamBonusWidget->Object().SetActive(true);
        teamBonusWidget->SetBonus(BonusAfterConsumption());
        showsTeamBonus = true;
        animator->SetTrigger("ShowMaxRankUp");
    };
    // The first step takes no time and only sets the trigger, the second follows the state
    // `MaxRankUp`, and the delay covers the count that `Event_UpdateTeamBonus` starts.
    steps.insert(steps.end(), {make_shared<TimedStep>(0.0f, start),
                               make_shared<AnimationStateStep>(*animator, 0, engine::StateHash("MaxRankUp"), false),
                               make_shared<DelayStep>(teamBonusUpdate.Total(), false)});
}

void MapProgressResultWidget::Event_ShowTeamBonusWidget() {
    if (showsTeamBonus) teamBonusWidget->SetVisible(true, false);
}

void MapProgressResultWidget::Event_PlayWinnerHeroVictory() { heroAnchor->PlayVictoryAnimation(); }

void MapProgressResultWidget::Event_UpdateHeroRank() {
    rankWidget->SetRank(rankUpData.newHeroRank);
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::HeroRankReached);
}

void MapProgressResultWidget::Event_UpdateTeamBonus() {
    // Starts from the value at which `ShowTeamBonusStep` ends, so the number does not jump.
    teamBonusWidget->AnimateChange(BonusAfterConsumption(), rankUpData.newTeamBonus, teamBonusUpdate.duration,
                                   teamBonusUpdate.ease);
}

}
