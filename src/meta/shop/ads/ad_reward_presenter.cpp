/*
 * Plays an ad, requests the reward after a success and opens the rewards dialog. The request runs
 * while the ad's outro is still playing, and OnRewardReceived lets the later of the two open the
 * dialog. Failures go through FinishAfterAd, which waits for the ad dialog to close. Callbacks
 * that capture shared_from_this() carry the object from step to step until Finish reports the
 * result.
 */
#include "meta/shop/ads/ad_reward_presenter.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/ads/ad_signals.h"

namespace quintara::meta {

static auto& RewardPresenterLog() { return core::Logger<AdRewardPresenter>(); }

AdRewardPresenter::AdRewardPresenter(AdPlacementId placement, RewardRequestCallback requestReward)
    : placement(placement),
      requestReward(std::move(requestReward)) {}

void AdRewardPresenter::Start() {
    // The member is weak, so this local pointer owns the presenter until StartPresentation has
    // handed it to a dialog.
    const auto ad = std::make_shared<AdPresenter>(placement);
    presenter = ad;
    ad->OnPlaybackFinished.Add([self = shared_from_this()](EAdResults result) { self->OnPlaybackFinished(result); });
    ad->StartPresentation();
}

void AdRewardPresenter::OnPlaybackFinished(EAdResults result) {
    if (result != EAdResults::Succeeded) {
        RewardPresenterLog().LogDebug("Ad failed.");
        return FinishAfterAd(result);
    }
    RewardPresenterLog().LogDebug("Requesting reward");
    const auto self = shared_from_this();
    requestReward().Done([self](const std::shared_ptr<player::Reward>& received) { self->OnRewardReceived(received); },
                         [self](const std::exception& failure) { self->OnRequestFailed(failure); });
}

void AdRewardPresenter::OnRewardReceived(const std::shared_ptr<player::Reward>& received) {
    RewardPresenterLog().LogDebug("Reward received!");
    reward = received;
    const auto ad = presenter.lock();
    // Relies on the order of the enumerators: PlaybackOutro is smaller than WaitingForClose and
    // has to wait, while WaitingForClose and Done show the reward at once.
    if (!ad || ad->State() >= EAdPresentationStates::WaitingForClose) return ShowReward();
    RewardPresenterLog().LogDebug("Delaying show because presenter hasnt finished yet.");
    core::GlobalContext::GetSignal<AdFinishedSignal>().Dispatch(placement, AdViewAction::finished, reward);
    // FinishHiding also triggers this callback when the dialog closes during the outro, so the
    // reward is shown in that case too.
    ad->OnPresentationFinished.Add([self = shared_from_this()] { self->ShowReward(); });
}

void AdRewardPresenter::ShowReward() {
    RewardPresenterLog().LogDebug("Showing reward");
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = introFactory;
    context->rewardPromise = engine::Promise<std::shared_ptr<player::Reward>>::Resolved(reward);
    // Captures the weak pointer, so the rewards dialog does not prolong the ad presenter's life.
    context->presentationFinishedCallback = [ad = presenter] {
        if (const auto shown = ad.lock()) shown->RequestHide();
    };
    context->dialogClosedCallback = [self = shared_from_this()] {
        RewardPresenterLog().LogDebug("Reward dialog closed. Done.");
        self->Finish(EAdResults::Succeeded);
    };
    ui::OpenDialog(context);
}

void AdRewardPresenter::OnRequestFailed(const std::exception& failure) {
    RewardPresenterLog().LogError("Reward request failed: {0}: {1}", engine::SimpleName(typeid(failure)),
                                  failure.what());
    FinishAfterAd(EAdResults::NotRewarded);
}

void AdRewardPresenter::FinishAfterAd(EAdResults result) {
    const auto ad = presenter.lock();
    // Once Done, the presenter has cleared OnDone and would not call a new listener. A declined ad
    // arrives here earlier, in the state Confirmation: the listener is added, RequestHide just
    // sets its flag, and the presenter's Finish calls the listener soon after.
    if (!ad || ad->State() == EAdPresentationStates::Done) return Finish(result);
    ad->OnDone.Add([self = shared_from_this(), result] { self->Finish(result); });
    ad->RequestHide();
}

void AdRewardPresenter::Finish(EAdResults result) {
    RewardPresenterLog().LogDebug("Presentation finished: {0}", result);
    OnDone(result, reward);
    OnDone.Clear();
}

}
