#pragma once

#include <deque>

#include "engine/ui/input/pointer.h"
#include "meta/rewards/results/match_result_widget.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;
class BannerResultWidget;
class ChestResultWidget;
class ContinueOverlay;
class MapProgressResultWidget;
class OpponentRewardResultWidget;
class ResultFlowWidget;

// Celebrates a victory while its reward is on the way, and then shows the reward page by page: the progress on the map,
// the hero's chest and what the opponent has left behind. A tap skips a page's animation, and the next one leaves it.
class PvPVictoryWidget : public MatchResultWidget, public engine::IPointerPress {
public:
    static void Describe(engine::Description<PvPVictoryWidget>& d);

    void ShowIntro(const player::Hero* matchHero) override;
    void ShowReward(const std::shared_ptr<player::MatchReward>& reward) override;
    void Step() override;
    void OnPointerDown(const engine::Pointer&) override { Step(); }

protected:
    void InitializeWidget() override;

private:
    enum class EStates { Hidden, Intro, HideIntro, ShowReward, HideReward, WaitForClick };

    void OnBannerShown();
    void CheckStart();
    void WaitForClick();
    void BuildQueue(const player::MatchReward& reward);
    void SetMapProgress(const player::MatchReward& reward);
    void ShowNextWidget();
    void OnWidgetShown();
    void LeaveCurrentWidget();

    engine::Ref<BannerResultWidget> bannerWidget;
    engine::Ref<MapProgressResultWidget> mapProgressWidget;
    engine::Ref<ChestResultWidget> chestWidget;
    engine::Ref<OpponentRewardResultWidget> opponentRewardWidget;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ContinueOverlay> continueOverlay;
    engine::Ref<engine::SceneObject> waitingVisuals;  // shown while the reward is late

    EStates state = EStates::Hidden;
    const player::Hero* hero = nullptr;
    player::HeroSnapshot previousHeroState;  // before the match
    bool introFinished = false, rewardsReceived = false;
    bool showContinueOnFinish = true;  // false if the last page closes the presentation by itself
    std::deque<ResultFlowWidget*> widgetQueue;
    ResultFlowWidget* currentWidget = nullptr;  // null while the banner is shown
};

}
