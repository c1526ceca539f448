#pragma once

#include "app/services/timer_service.h"
#include "engine/ui/input/button.h"
#include "toolbox/views/progress_bar.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::startup {

class SceneLoadingDialog;

struct SceneLoadingDialogContext : ui::DialogContext<SceneLoadingDialog> {
    static void Describe(engine::Description<SceneLoadingDialogContext>& d);

    bool async = true;         // shows the progress bar
    bool shouldUpdate = true;  // approaches the reported progress step by step
    engine::Callback<> dialogVisibleCallback;
};

// Shows the progress of the start-up in percent. The back key does not close it.
class SceneLoadingDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<SceneLoadingDialog>& d);
    SceneLoadingDialog() { canBeRecovered = false; }

    void ShowLoadingIndicator(bool isVisible) { loadingIndicator->SetActive(isVisible); }

    // Without `instant`, the shown progress never decreases and stays below 100.
    void SetLoadingProgress(int progress, bool instant);
    int ShownProgress() const { return currentProgress; }

protected:
    void InitializeView() override;
    void DestroyView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnBackButtonPressed() override {}

private:
    void OnDialogOpened();
    engine::Routine ApproachTarget();
    void DrawProgress();

    engine::Ref<engine::SceneObject> loadingBarContainer, loadingIndicator;
    engine::Ref<ui::LocalizedTextComponent> loadingProgressTxt;
    engine::Ref<toolbox::ProgressBar> loadingProgressBar;

    int targetProgress = 0;  // the highest reported progress
    int currentProgress = 0;
};

// Moves its fill between two positions.
class GameLoadingBar : public toolbox::ProgressBar {
public:
    static void Describe(engine::Description<GameLoadingBar>& d);

protected:
    void OnProgressUpdated() override;

private:
    engine::Ref<engine::Transform> fill;
    engine::Vector2 startPosition, endPosition;
};

// Reloads the menu after some seconds, unless the player stops it.
class SceneReloadDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<SceneReloadDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void ReloadScene();
    void StopReload();

    float reloadDelay = 5;  // in seconds
    engine::Ref<engine::Button> stopButton;
    app::TimerHandle timer;
};

}
