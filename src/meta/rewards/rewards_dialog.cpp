#include "meta/rewards/rewards_dialog.h"

#include "core/logging/log_manager.h"
#include "meta/widgets/continue_overlay.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/widgets/clickable_panel.h"

namespace quintara::meta {

void RewardsDialog::Chest::Describe(engine::Description<Chest>& d) { d.Fields<&Chest::closed, &Chest::open>(); }

void RewardsDialog::Describe(engine::Description<RewardsDialog>& d) {
    using D = RewardsDialog;
    d.Base<ADialog>()
        .Fields<&D::chestAnimator, &D::closedChest, &D::openChest, &D::titleTxt, &D::clickArea, &D::overdueOverlay>()
        .Fields<&D::rewardWidgetContainer, &D::listWidgetTemplate, &D::titlesByIntroType, &D::chestsByTitle>()
        .Fields<&D::introDuration, &D::overdueAfter>();
}

void RewardsDialog::InitializeView() {
    clickArea->OnClickedEvent = engine::Bind<&RewardsDialog::Step>(this);
    banderole.reset();
    currencyBar.reset();
}

void RewardsDialog::SetState(ERewardPresentationStates value) {
    core::Logger<RewardsDialog>().LogDebug("Presentation state is now: {0}", engine::EnumName(value));
    presentationState = value;
}

void RewardsDialog::OnOpen() {
    core::GlobalContext::GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ui::ENotificationType::Challenge,
                                                                                 false);
    ApplyContext();
}

void RewardsDialog::OnContextChanged() {
    if (IsOpen() && GetContext<RewardsDialogContext>()) ApplyContext();
}

// A context that takes the place of another begins anew, and the owner of the earlier one is told that it has ended.
void RewardsDialog::ApplyContext() {
    const engine::Callback<> earlierOwner = std::exchange(dialogClosedCallback, nullptr);
    const auto* const context = GetContext<RewardsDialogContext>();
    ClearSequence();
    rewardsReceived = introFinished = isOverdue = false;
    SetState(ERewardPresentationStates::Intro);
    ShowIntro(context ? context->introFactory.get() : nullptr);
    StopAllRoutines();
    StartRoutine(AwaitReward());
    if (!context) return;
    closeAfterPresentation = context->closeAutomatically;
    presentationFinishedCallback = context->presentationFinishedCallback;
    dialogClosedCallback = context->dialogClosedCallback;
    rewardListener.emplace(context->rewardPromise, engine::Bind<&RewardsDialog::OnRewardsReceived>(this),
                           engine::Bind<&RewardsDialog::OnRewardReceivingFailed>(this));
    earlierOwner();
}

void RewardsDialog::ShowIntro(const IRewardIntroFactory* factory) {
    const std::string& defaultTitle = titlesByIntroType.at("Default");
    std::string title = defaultTitle;
    if (const auto* const simple = dynamic_cast<const SimpleRewardIntroFactory*>(factory)) {
        const auto ofType = titlesByIntroType.find(std::string(engine::EnumName(simple->type)));
        if (ofType != titlesByIntroType.end()) title = ofType->second;
        if (!simple->titleKey.empty()) title = simple->titleKey;
    }
    const Chest& chest = chestsByTitle.at(chestsByTitle.contains(title) ? title : defaultTitle);
    titleTxt->SetKey(title);
    closedChest->SetSprite(chest.closed);
    openChest->SetSprite(chest.open);
    chestAnimator->Rebind();
    ui::Hide(*overdueOverlay, true);
}

engine::Routine RewardsDialog::AwaitReward() {
    co_await engine::Seconds(introDuration);
    introFinished = true;
    if (rewardsReceived) {
        ShowNextReward();
        co_return;
    }
    co_await engine::Seconds(overdueAfter);
    if (rewardsReceived) co_return;
    isOverdue = true;
    overdueOverlay->SetText(ui::LocalizedText("label_overdue_rewards"));
    ui::Show(*overdueOverlay, false);
}

void RewardsDialog::OnRewardsReceived(const std::shared_ptr<Reward>& reward) {
    core::Logger<RewardsDialog>().LogDebug("Reward received.");
    rewardsReceived = true;
    isOverdue = false;
    ui::Hide(*overdueOverlay, true);
    if (reward && !reward->rewards.empty()) AddSequence(reward, *listWidgetTemplate);
    if (introFinished) ShowNextReward();
}

void RewardsDialog::OnRewardReceivingFailed(const std::exception& failure) {
    // Whoever made the request has told the player, and has reported the failure if it is worth a report.
    core::Logger<RewardsDialog>().LogWarning("RewardDialogException: {0}", failure.what());
    RequestClose();
}

void RewardsDialog::AddSequence(const std::shared_ptr<Reward>& reward, const RewardWidget& original) {
    RewardWidget& widget = engine::Instantiate(original, rewardWidgetContainer.Get());
    widget.Initialize();
    widget.SetPresentationListener(this);
    widget.SetReward(reward);
    widget.Object().SetActive(false);
    sequence.push_back(&widget);
}

void RewardsDialog::ClearSequence() {
    for (const auto& widget : std::exchange(sequence, {})) {
        if (widget) engine::Destroy(&widget->Object());
    }
    currentRewardWidget = nullptr;
    nextRewardWidgetIndex = 0;
}

void RewardsDialog::ShowNextReward() {
    if (const auto finished = std::exchange(currentRewardWidget, nullptr)) finished->Object().SetActive(false);
    if (nextRewardWidgetIndex < sequence.size()) {
        chestAnimator->SetBool("IsOpen", true);
        currentRewardWidget = sequence[nextRewardWidgetIndex++];
        currentRewardWidget->Object().SetActive(true);
        return currentRewardWidget->ShowRewards(engine::Bind<&RewardsDialog::ShowNextReward>(this));
    }
    SetState(ERewardPresentationStates::Finished);
    std::exchange(presentationFinishedCallback, nullptr)();
    const bool hasNewContext = presentationState != ERewardPresentationStates::Finished;  // from that callback
    if (closeAfterPresentation && !hasNewContext) RequestClose();
}

void RewardsDialog::Step() {
    if (currentRewardWidget) return currentRewardWidget->Step();
    if (isOverdue) RequestClose();
}

void RewardsDialog::OnClose() {
    StopAllRoutines();
    rewardListener.reset();
    ClearSequence();
    presentationFinishedCallback = nullptr;
    std::exchange(dialogClosedCallback, nullptr)();
}

}
