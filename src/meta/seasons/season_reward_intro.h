#pragma once

#include "meta/rewards/intros/reward_intros.h"
#include "player/shared/player_score.h"

namespace quintara::player {
class RewardDefinition;
}

namespace quintara::meta {

class ChestResultAnimator;
class ContinueOverlay;

// The player's place in a season beside its winner, and the chest, which opens with a tap.
//
// The animator has the bools "IsVisible", "ChestOpened" (the chest stands there) and "HasReward", and the states
// "WaitForClick", which waits for the last two, and "Hide".
class SeasonRewardIntro : public RewardIntro {
public:
    static void Describe(engine::Description<SeasonRewardIntro>& d);

    void Setup(const Event& season, const std::optional<player::SeasonResult>& result,
               const player::RewardDefinition& chest);
    void Hide() override { animator->SetBool("HasReward", true); }
    void Step() override;

protected:
    void InitializeWidget() override;
    void Play() override;

private:
    void OnChestShown() { animator->SetBool("ChestOpened", true); }
    void OnWaitForClick();
    void OnHidden();
    void Event_ShowChest();
    void Event_HideChest();

    engine::Ref<ui::LocalizedTextComponent> seasonNameText, playerNameText, winnerNameText, topXPercentText, rankText,
        scoreText, winnerScoreText;
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::SceneObject> chestContainer;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ContinueOverlay> continueOverlay;

    engine::Ref<ChestResultAnimator> chestAnimator;  // null if there is no such chest
    bool isWaitingForClick = false;
};

class SeasonRewardIntroFactory : public RewardIntroFactoryOf<SeasonRewardIntro> {
public:
    SeasonRewardIntroFactory(std::shared_ptr<Event> season, std::optional<player::SeasonResult> result,
                             const player::RewardDefinition& chest)
        : season(std::move(season)),
          result(std::move(result)),
          chest(&chest) {}

protected:
    ERewardIntroType GetIntroType() const override { return ERewardIntroType::Season; }
    void SetupIntro(SeasonRewardIntro& intro) const override { intro.Setup(*season, result, *chest); }

private:
    std::shared_ptr<Event> season;
    std::optional<player::SeasonResult> result;  // the local player's
    const player::RewardDefinition* chest;
};

}
