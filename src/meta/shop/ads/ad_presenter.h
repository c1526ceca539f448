#pragma once

#include <memory>

#include "meta/shop/ads/ad_player.h"

namespace quintara::meta {

enum class EAdPresentationStates { None, Confirmation, PlaybackIntro, Playing, PlaybackOutro, WaitingForClose, Done };

// Shows one rewarded video with all that belongs to it: the question whether the player wants to see it,
// AdPresentationDialog, the video itself, and what went wrong. The dialog stays open until RequestHide, so that its
// figure can wait for a reward.
//
//     const auto ad = std::make_shared<AdPresenter>(AdPlacementId::quest_boost);
//     ad->OnPlaybackFinished.Add(...);
//     ad->StartPresentation();
//
// The dialogs keep the presenter until it is done. After OnDone it has no listeners any more.
class AdPresenter : public virtual engine::Living, public std::enable_shared_from_this<AdPresenter> {
public:
    explicit AdPresenter(AdPlacementId placement);
    ~AdPresenter() override;

    void StartPresentation();
    void RequestHide();  // closes the dialog now, or when its animation has ended

    EAdPresentationStates State() const { return state; }
    EAdResults Result() const { return result; }

    bool animatedHide = false;  // whether the dialog closes with an animation

    engine::CallbackList<EAdPresentationStates> OnStateUpdated;
    engine::CallbackList<const AdPlaybackError&> OnErrorOccured;
    engine::CallbackList<EAdResults> OnPlaybackFinished;
    engine::CallbackList<> OnPresentationFinished;  // the dialog is ready to be closed
    engine::CallbackList<> OnDone;

    // For AdPresentationDialog only:
    void PlayAd();
    void FinishPresentation();
    void FinishHiding();                         // the dialog has closed, for whatever reason
    engine::CallbackList<bool> OnHideRequested;  // the argument is `animatedHide`

private:
    void ShowUnavailable();
    void OnConfirmed(bool isConfirmed);
    void OnAdPlayed(EAdResults playbackResult);
    void SetState(EAdPresentationStates newState);
    void FinishFailed(EAdResults failure);
    void Finish();

    const AdPlacementId placement;
    const std::unique_ptr<AdPlayer> player;
    EAdPresentationStates state = EAdPresentationStates::None;
    EAdResults result = EAdResults::None;
    bool isHideRequested = false;
};

}
