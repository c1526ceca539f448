/*
 * Ties the states of an animator to an AdPresenter. InitializeView makes the states call methods
 * here, and the presenter's callbacks answer by setting animator parameters. A run goes from
 * OnOpen through ShowAd to the presenter, comes back through OnPlaybackFinished or OnErrorOccured
 * as a trigger, and ends with FinishPresentation and Hide. `presenter` is set from OnOpen to
 * OnClose, and methods that may run outside that span test it for null.
 */
#include "meta/shop/ads/ad_presentation_dialog.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/ads/ad_presenter.h"
#include "meta/shop/packs/celestial_animator.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/ingame_notification.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using engine::Bind;

// Maps the ad network's error codes to texts.
static std::string ErrorTextKey(const AdPlaybackError& error) {
    const auto log = [&](const char* meaning) {
        core::Logger<AdPresentationDialog>().LogError("({0}) {1}: {2} - {3}", error.ErrorCode, meaning, error.Code,
                                                      error.Description);
    };
    // The quiet codes stand after `default`, so that an unknown code is logged first and then
    // falls through to their text. Code 526 is logged and gets the limit text, 509 gets the
    // default text without a log entry, and 600 gets the same text with one.
    switch (error.ErrorCode) {
        case 520:
            return "label_noInternetDesc_adError";
        case 524:
        case 526:
            log("Limit Reached");
            return "label_limitReachedDesc_adError";
        default:
            log("Unhandled Error");
            [[fallthrough]];
        case -1:
        case 0:
        case 11:
        case 209:
        case 509:
            return "label_defaultDesc_adError";
    }
}

// Does nothing if there is no audio player. The dialog passes itself as the anchor both when it
// turns the sound off and when it turns it on.
static void SetAudioEnabled(const engine::Living& anchor, bool isEnabled) {
    if (auto* const audio = ui::FindAudioPlayer()) audio->SetAudioEnabled(anchor, isEnabled);
}

void AdPresentationDialog::Describe(engine::Description<AdPresentationDialog>& d) {
    using D = AdPresentationDialog;
    d.Base<ADialog>().Fields<&D::animator, &D::celestial, &D::errorTxt, &D::errorConfirmButtons>();
}

void AdPresentationDialog::InitializeView() {
    const auto whenEntered = [this](const char* state, engine::Callback<> callback) {
        toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, state, callback);
    };
    whenEntered("Intro", Bind<&CelestialAnimator::PlayIntro>(celestial.Get()));
    whenEntered("Show Ad", Bind<&AdPresentationDialog::ShowAd>(this));
    whenEntered("Outro Show", Bind<&CelestialAnimator::PlayOutro>(celestial.Get()));
    // The end of the successful outro and the buttons of the error panel lead to the same method.
    // It does not close the dialog by itself: that waits for the presenter's OnHideRequested.
    whenEntered("Outro Idle", Bind<&AdPresentationDialog::FinishPresentation>(this));
    whenEntered("Outro Hide", Bind<&CelestialAnimator::Hide>(celestial.Get()));
    whenEntered("Closed", Bind<&AdPresentationDialog::RequestClose>(this));
    for (const auto& button : errorConfirmButtons) {
        button->AddListener(Bind<&AdPresentationDialog::FinishPresentation>(this));
    }
}

void AdPresentationDialog::OnOpen() {
    const auto* const shown = GetContext<AdPresentationDialogContext>();
    // Without a context there is no presenter to report to. OnClose accepts the null pointer.
    if (!shown) return RequestClose();
    core::GlobalContext::GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ui::ENotificationType::Challenge,
                                                                                 false);
    presenter = shown->presenter;
    presenter->OnPlaybackFinished.Add(Bind<&AdPresentationDialog::OnPlaybackFinished>(this));
    presenter->OnErrorOccured.Add(Bind<&AdPresentationDialog::OnErrorOccured>(this));
    presenter->OnHideRequested.Add(Bind<&AdPresentationDialog::Hide>(this));
    // Comes after the listeners are added, so that whatever the animation sets off finds them in
    // place.
    animator->SetBool("IsVisible", true);
}

// Tells the presenter, whatever has closed the dialog.
void AdPresentationDialog::OnClose() {
    // Needed although OnPlaybackFinished does the same: if the dialog closes during the video,
    // `presenter` is already null when the result arrives, and that method returns early.
    SetAudioEnabled(*this, true);
    animator->Rebind();
    celestial->HideInstantly();
    // The member is emptied first, so callbacks that FinishHiding triggers find no presenter here.
    // The local pointer keeps the presenter alive until the call returns.
    if (const auto closed = std::exchange(presenter, nullptr)) closed->FinishHiding();
}

void AdPresentationDialog::OnBecomeForeground() { animator->SetBool("IsCovered", false); }

void AdPresentationDialog::OnBecomeBackground() { animator->SetBool("IsCovered", true); }

void AdPresentationDialog::ShowAd() {
    if (!presenter) return;
    // Turned off before PlayAd, so that a result reported from within that call would still have
    // the last word and turn the sound on again.
    SetAudioEnabled(*this, false);
    presenter->PlayAd();
}

void AdPresentationDialog::OnPlaybackFinished(EAdResults result) {
    if (!presenter) return;
    SetAudioEnabled(*this, true);
    if (result == EAdResults::Succeeded) return animator->SetTrigger("AdFinished");
    if (result == EAdResults::ErrorOccured) return;  // OnErrorOccured has already shown the error
    ShowError(result == EAdResults::NotRewarded ? "label_notRewarded_adError" : "label_defaultDesc_adError");
}

void AdPresentationDialog::OnErrorOccured(const AdPlaybackError& error) { ShowError(ErrorTextKey(error)); }

void AdPresentationDialog::ShowError(const std::string& textKey) {
    // The text is set before the trigger, so that the panel does not appear with an older message.
    errorTxt->SetKey(textKey);
    animator->SetTrigger("ShowError");
}

// The presenter may close this dialog, which drops its own reference to it.
void AdPresentationDialog::FinishPresentation() {
    if (const auto finished = presenter) finished->FinishPresentation();
}

// The animator would close the dialog one frame late, after the rewards dialog in front of it has gone.
void AdPresentationDialog::Hide(bool isAnimated) {
    if (!isAnimated) return RequestClose();
    // The animator then reaches "Closed", whose listener calls RequestClose.
    animator->SetBool("IsVisible", false);
}

}
