#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/promise_listener.h"
#include "meta/rewards/intros/reward_intros.h"
#include "meta/rewards/pages/reward_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {
class ClickablePanel;
}

namespace quintara::meta {

class ContinueOverlay;
class RewardsDialog;

// The dialog opens at once, shows the reward when `rewardPromise` resolves, and closes if it is rejected.
struct RewardsDialogContext : ui::DialogContext<RewardsDialog> {
    std::shared_ptr<IRewardIntroFactory> introFactory;  // null: no intro
    engine::Promise<std::shared_ptr<player::Reward>> rewardPromise;
    engine::Callback<> presentationFinishedCallback;  // after the last widget
    engine::Callback<> dialogClosedCallback;          // called in any case
    bool closeAutomatically = true;
};

// The paths of the reward widgets' templates.
struct SerializedRewardWidgets : engine::Asset {
    static void Describe(engine::Description<SerializedRewardWidgets>& d);

    std::string currencies, unlockTokens, heroKeys, heroUnlockProgress, heroUnlocked, skinDiscovered, skinFragment,
        skinUnlocked, spellPoints, spellPointSummary, emoteUnlock, eventPass;
};

// Shows a reward: an intro while the reward is being requested, and then a page for each kind of item. A tap or the
// back key can only close it if the reward is overdue.
class RewardsDialog : public ui::ADialog, public IRewardPresentationListener {
public:
    static void Describe(engine::Description<RewardsDialog>& d);

    ERewardPresentationStates PresentationState() const { return presentationState; }
    void SetState(ERewardPresentationStates value) override;

    // The first widget of that class in the current presentation, or null.
    template<class T> T* TryGetWidget() const {
        for (const auto& widget : sequence) {
            if (T* const found = dynamic_cast<T*>(widget.Get())) return found;
        }
        return nullptr;
    }

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override { Step(); }

private:
    void ApplyContext();
    void OnOpened();
    void OnIntroFinished();
    engine::Routine WatchForOverdueReward();
    void OnRewardsReceived(const std::shared_ptr<player::Reward>& reward);
    void OnRewardReceivingFailed(const std::exception& failure);
    void BuildSequence(const std::shared_ptr<player::Reward>& reward);
    RewardWidget* AddSequence(const std::shared_ptr<player::Reward>& reward, const std::string& path);
    void ClearPresentation();
    void ShowNextReward();
    void Step();
    void LeaveOverdueReward();

    const RewardIntroDatabase* serializedIntros = nullptr;
    const SerializedRewardWidgets* serializedWidgets = nullptr;
    engine::Ref<engine::SceneObject> introContainer, rewardWidgetContainer;
    engine::Ref<ui::ClickablePanel> clickArea;
    engine::Ref<ContinueOverlay> overdueOverlay;
    float overdueAfter = 6;  // in seconds

    engine::Ref<RewardIntro> intro;
    std::vector<engine::Ref<RewardWidget>> sequence;
    engine::Ref<RewardWidget> currentRewardWidget;
    std::size_t nextRewardWidgetIndex = 0;
    bool hasOpened = false, rewardsReceived = false, introFinished = false, isOverdue = false;
    bool closeAfterPresentation = true;
    engine::Callback<> presentationFinishedCallback, dialogClosedCallback;
    std::optional<core::PromiseListener<std::shared_ptr<player::Reward>>> rewardListener;
    ERewardPresentationStates presentationState = ERewardPresentationStates::Intro;
};

}
