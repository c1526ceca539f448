#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

struct AdPlaybackError;

class AdPresentationDialog;
class AdPresenter;
class CelestialAnimator;
enum class EAdResults;

struct AdPresentationDialogContext : ui::DialogContext<AdPresentationDialog> {
    explicit AdPresentationDialogContext(std::shared_ptr<AdPresenter> presenter) : presenter(std::move(presenter)) {}

    std::shared_ptr<AdPresenter> presenter;
};

// The stage around a video. The animator leads from "Intro" to "Show Ad", where the video plays, and from there with
// the trigger "AdFinished" through "Outro Show" to "Outro Idle", or with "ShowError" to the error panel. Without
// "IsVisible" it leads through "Outro Hide" to "Closed". With "IsCovered" only the background is visible, because
// figure and text would shine through the dialog in front.
class AdPresentationDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<AdPresentationDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBecomeForeground() override;
    void OnBecomeBackground() override;
    void OnBackButtonPressed() override {}

private:
    void ShowAd();
    void OnPlaybackFinished(EAdResults result);
    void OnErrorOccured(const AdPlaybackError& error);
    void ShowError(const std::string& textKey);
    void FinishPresentation();
    void Hide(bool isAnimated);

    engine::Ref<engine::Animator> animator;
    engine::Ref<CelestialAnimator> celestial;
    engine::Ref<ui::LocalizedTextComponent> errorTxt;
    std::vector<engine::Ref<ui::BaseButton>> errorConfirmButtons;

    std::shared_ptr<AdPresenter> presenter;
};

}
