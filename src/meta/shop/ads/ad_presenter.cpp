/*
 * Moves one ad presentation through its states, from the question to the closed dialog. The dialog
 * drives it with PlayAd, FinishPresentation and FinishHiding, while the player reports through
 * OnAdPlayed. Closing needs both a hide request and the state WaitingForClose, in either order;
 * `isHideRequested` remembers a request that came early. The endings meet in Finish, which drops
 * the listeners. From start to finish the presenter is an anchor of AdUpdatingEnabled, which holds
 * back the refresh in AdService.
 */
#include "meta/shop/ads/ad_presenter.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/ads/ad_confirmation_dialog.h"
#include "meta/shop/ads/ad_presentation_dialog.h"
#include "meta/shop/ads/ad_service.h"
#include "meta/shop/ads/ad_signals.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using enum EAdPresentationStates;

static auto& PresenterLog() { return core::Logger<AdPresenter>(); }

AdPresenter::AdPresenter(AdPlacementId placement)
    : placement(placement),
      player(GetService<AdService>()->CreatePlayer(placement)) {
    // Bound by reference, because listeners join the list after construction; a copy made here
    // would still be empty.
    player->OnErrorOccured.Add(engine::Bind(this, std::cref(OnErrorOccured)));
    player->OnPlaybackFinished.Add(engine::Bind<&AdPresenter::OnAdPlayed>(this));
}

// Needed if the scene ends during an ad: that destroys the dialog and with it the presenter, without `FinishHiding`.
AdPresenter::~AdPresenter() {
    auto& services = core::GlobalContext::Services();
    if (services.HasBinding<AdService>()) GetService<AdService>()->AdUpdatingEnabled.RemoveAnchor(*this);
}

void AdPresenter::StartPresentation() {
    // A presenter serves for one run: Done differs from None too, so a finished one is refused as
    // well.
    if (state != None) return PresenterLog().LogWarning("AdPresenter already started.");
    GetService<AdService>()->AdUpdatingEnabled.AddAnchor(*this);
    if (!player->IsPlayable()) return ShowUnavailable();
    PresenterLog().LogDebug("Start ad presentation");
    SetState(Confirmation);
    if (placement == AdPlacementId::quest_boost) {
        GetSignal<AdOfferedSignal>().Dispatch(placement, AdViewAction::offered);
    }
    const auto question = std::make_shared<AdConfirmationDialogContext>();
    // shared_from_this() requires that a shared_ptr already owns the presenter; on a plain local
    // object it would throw.
    question->ResultCallback = [self = shared_from_this()](bool isConfirmed) { self->OnConfirmed(isConfirmed); };
    ui::OpenDialog(question);
}

void AdPresenter::ShowUnavailable() {
    PresenterLog().LogWarning("Ad '{0}' not available: {1}", placement,
                              GetService<AdService>()->GetAvailabilityError(placement));
    const auto popup =
        std::make_shared<ui::PopUpDialogContext>(engine::Format("AdsUnavailable - {0}", engine::EnumName(placement)));
    popup->headerText = ui::LocalizedText("label_adsUnavailable_popUpHeader");
    popup->messageText = ui::LocalizedText("label_adsUnavailable_popUpDesc");
    // The failure is reported when the popup closes, so listeners do not react behind it.
    popup->closeCallback = [self = shared_from_this()] { self->FinishFailed(EAdResults::NotAvailable); };
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    ui::OpenDialog(popup);
}

void AdPresenter::OnConfirmed(bool isConfirmed) {
    if (isConfirmed) {
        SetState(PlaybackIntro);
        return ui::OpenDialog(std::make_shared<AdPresentationDialogContext>(shared_from_this()));
    }
    PresenterLog().LogDebug("Ad not confirmed.");
    if (placement == AdPlacementId::quest_boost) {
        GetSignal<AdDeclinedSignal>().Dispatch(placement, AdViewAction::declined);
    }
    FinishFailed(EAdResults::Declined);
}

void AdPresenter::PlayAd() {
    // Keeps the video from starting twice if the animator enters its state again.
    if (state != PlaybackIntro) return;
    SetState(Playing);
    player->Play();
}

void AdPresenter::OnAdPlayed(EAdResults playbackResult) {
    PresenterLog().LogDebug("Ad Playback finished: {0}", playbackResult);
    result = playbackResult;
    // The state is still Playing here, so this merely records the request. The dialog stays open
    // with its error until FinishPresentation. After a success the owner must call RequestHide.
    if (result != EAdResults::Succeeded) RequestHide();
    SetState(PlaybackOutro);
    OnPlaybackFinished(result);
}

void AdPresenter::FinishPresentation() {
    if (state == Done) return;
    PresenterLog().LogDebug("Presentation finished.");
    // Set before the callback, so that a listener calling RequestHide closes the dialog at once.
    // If that has already led to Done, the RequestHide below has no effect.
    SetState(WaitingForClose);
    OnPresentationFinished();
    if (isHideRequested) RequestHide();
}

void AdPresenter::RequestHide() {
    isHideRequested = true;
    if (state != WaitingForClose) return;
    PresenterLog().LogDebug("Hiding requested.");
    OnHideRequested(animatedHide);
}

void AdPresenter::FinishHiding() {
    if (state == Done) return;
    player->StopPlayback();
    // No result means that the dialog closed before the video reported one; StopPlayback does not
    // supply it.
    if (result == EAdResults::None) return FinishFailed(EAdResults::NotRewarded);
    // If the dialog closed during the outro, listeners have not yet heard that the presentation
    // ended. AdRewardPresenter may be waiting for this to show its reward.
    if (state != WaitingForClose) OnPresentationFinished();
    Finish();
}

void AdPresenter::FinishFailed(EAdResults failure) {
    result = failure;
    OnPlaybackFinished(result);
    OnPresentationFinished();
    Finish();
}

void AdPresenter::Finish() {
    PresenterLog().LogDebug("Presentation finished with result {0}", result);
    SetState(Done);
    GetService<AdService>()->AdUpdatingEnabled.RemoveAnchor(*this);
    OnDone();
    // Clearing releases what the listeners captured, such as a shared AdRewardPresenter. It comes
    // after OnDone, so that those listeners are still called.
    OnStateUpdated.Clear();
    OnErrorOccured.Clear();
    OnPlaybackFinished.Clear();
    OnPresentationFinished.Clear();
    OnHideRequested.Clear();
    OnDone.Clear();
}

void AdPresenter::SetState(EAdPresentationStates newState) {
    if (state == newState) return;
    state = newState;
    PresenterLog().LogDebug("State updated: {0}", state);
    OnStateUpdated(state);
}

}
