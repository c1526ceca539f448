#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/routine.h"
#include "engine/ui/input/button.h"
#include "social/friends/friend_bonus_service.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::ui {
class BaseButton;
}
namespace quintara::meta {
class PopupWidget;
}

namespace quintara::social {

// The friend bonus: how far the next tier is, a segment for each tier that is reached, the time left, and the button
// that collects it. A higher score is counted up, and each tier on the way is celebrated.
//
// Its animator has the int "State" (an EFriendBonusStates), and the triggers "LevelUp" and "BecomesCollectable". A clip
// of its state "LevelUp" calls Event_LevelUp.
class FriendBonusWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<FriendBonusWidget>& d);

    void SetCollectCallback(engine::Callback<> callback) { collectCallback = std::move(callback); }
    void SetTimer(engine::TimeSpan timeLeft);

    void Set(const FriendBonusSnapshot& snapshot);  // stops a transition
    void AnimateTransition(const FriendBonusSnapshot& now);
    bool IsInTransition() const { return transitionState != ETransitionState::None; }
    engine::CallbackList<> OnTransitionFinished;

    engine::Vector2 RewardSpawnPosition() const;  // in the world

protected:
    void InitializeWidget() override;
    void OnEnabled() override;
    void OnDisabled() override { StopTransition(); }

private:
    enum class ETransitionState { None, Score, WaitingForLevelUp, LevelUp, WaitingForLevelupFinish, LevelUpFinished };

    void Show(const FriendBonusSnapshot& snapshot);
    void ShowScore(float score, const FriendBonusTier& tier);  // shows the progress within the tier
    void ShowReachedTiers(int count);
    void PlaceLevelUpVisuals(int level);
    engine::Routine PlayTransition(FriendBonusSnapshot previous, FriendBonusSnapshot now);
    engine::Until WaitWhile(ETransitionState state);
    void StopTransition();

    void Event_LevelUp() { transitionState = ETransitionState::LevelUp; }
    void OnLevelUpFinished() { transitionState = ETransitionState::LevelUpFinished; }
    void OnCollectReward();
    void ToggleInfo();

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> scoreTxt, timerTxt;
    engine::Ref<toolbox::ProgressBar> progressBar;
    std::vector<engine::Ref<engine::SceneObject>> rewardLevelSegments;  // one segment for each tier
    engine::Ref<meta::PopupWidget> infoPopup;
    engine::Ref<ui::BaseButton> collectButton, infoButton;
    engine::Ref<engine::Button> infoClickArea;
    engine::Ref<engine::Transform> rewardSpawnAnchor, tierLevelUpVisuals;
    float scoreTransitionDuration = 0.2f;

    FriendBonusSnapshot currentState;
    ETransitionState transitionState = ETransitionState::None;
    engine::RoutineHandle transition;
    engine::Callback<> collectCallback;
};

// Shows the state that the player saw last. `EnableUpdating` then animates the changes since.
class FriendBonusWidgetController : public ui::AWidgetController<FriendBonusWidget> {
public:
    static void Describe(engine::Description<FriendBonusWidgetController>& d);

    void EnableUpdating();
    void DisableUpdating();

protected:
    void RegisterAtWidget(FriendBonusWidget& widget) override;

private:
    void ScheduleStateUpdate();  // if a transition is running, updates after it
    void OnTransitionFinished();
    FriendBonusSnapshot TakeCurrentState();
    void Collect();
    void OnCollected(const std::shared_ptr<player::Reward>& reward);
    void OnRewardClosed();
    void AnimateCurrencies();

    bool isUpdating = false, isUpdatePending = false;
    std::shared_ptr<player::Reward> collectedReward;
};

}
