/*
 * Shows start-up progress in a dialog, and offers a second dialog that reloads the menu after a
 * delay. A normal progress report only raises a target. The routine that starts in OnOpen moves
 * the shown number towards that target frame by frame, and DrawProgress passes each new value to
 * the text and the bar. An instant report skips the routine and sets both numbers at once. The
 * reload dialog owns a timer from opening to closing, and that timer dispatches the request for
 * the menu scene.
 */
#include "startup/loading_dialogs.h"

#include "app/scenes/game_scenes.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "ui/dialogs/dialog_renderer.h"

namespace quintara::startup {

using core::GlobalContext::GetService;
using core::LogManager::GetLogger;
using engine::Application;
using engine::The;

void SceneLoadingDialogContext::Describe(engine::Description<SceneLoadingDialogContext>& d) {
    d.Base<IDialogContext>()
        .Field<&SceneLoadingDialogContext::async>("Async")
        .Field<&SceneLoadingDialogContext::shouldUpdate>("ShouldUpdate");
}

void SceneLoadingDialog::Describe(engine::Description<SceneLoadingDialog>& d) {
    using D = SceneLoadingDialog;
    d.Base<ADialog>()
        .OptionalFields<&D::loadingBarContainer, &D::loadingProgressTxt, &D::loadingProgressBar>()
        .Fields<&D::loadingIndicator>();
}

void SceneLoadingDialog::InitializeView() {
    Renderer().OnOpened.Add(engine::Bind<&SceneLoadingDialog::OnDialogOpened>(this));
    DrawProgress();
    ShowLoadingIndicator(false);
}

void SceneLoadingDialog::DestroyView() { core::Logger<SceneLoadingDialog>().LogDebug("Destroying SceneLoadingDialog"); }

void SceneLoadingDialog::OnContextChanged() {
    const auto* const loading = GetContext<SceneLoadingDialogContext>();
    // Without a context of the expected type the bar is hidden. The container is an optional
    // field, hence the null check.
    if (loadingBarContainer) loadingBarContainer->SetActive(loading && loading->async);
}

void SceneLoadingDialog::OnOpen() {
    // A dialog that is opened again starts from 0 and not from the number it showed last. Both
    // values are reset together, because an old target would make the routine run ahead of the
    // first report.
    targetProgress = currentProgress = 0;
    DrawProgress();
    const auto* const loading = GetContext<SceneLoadingDialogContext>();
    // Without a context, or with shouldUpdate off, no routine runs, and then only instant reports
    // change the shown number.
    if (loading && loading->shouldUpdate) StartRoutine(ApproachTarget());
}

void SceneLoadingDialog::OnDialogOpened() {
    const auto* const loading = GetContext<SceneLoadingDialogContext>();
    if (!loading) return;
    const auto callback = loading->dialogVisibleCallback;  // a copy, because the call may close the dialog
    callback();
}

void SceneLoadingDialog::SetLoadingProgress(int progress, bool instant) {
    // An instant report may also lower the target, which is how the start-up goes back to 0. Other
    // reports may arrive out of order: 10 after a target of 16 leaves it at 16.
    targetProgress = instant ? progress : std::max(progress, targetProgress);
    if (!instant) return;
    currentProgress = progress;
    DrawProgress();
}

engine::Routine SceneLoadingDialog::ApproachTarget() {
    while (IsOpen()) {
        const int missing = targetProgress - currentProgress;
        // The step is a tenth of the gap, so the number slows down near the target: a gap of 50
        // gives a step of 5, a gap of 25 gives 2. Below 11 the step is fixed at 1, because the
        // integer division would give 0 for gaps under 10 and the number would stop short.
        const int next = currentProgress + (missing < 11 ? 1 : missing / 10);
        // At 99 with a target of 100, next is 100 and is refused, so only an instant report can
        // show 100.
        if (missing > 0 && next < 100) {
            currentProgress = next;
            DrawProgress();
        }
        co_await engine::NextFrame();
    }
}

void SceneLoadingDialog::DrawProgress() {
    const auto percentage = ui::FixedLocalizedText(std::to_string(currentProgress) + "%");
    if (loadingProgressTxt) loadingProgressTxt->SetText(percentage);
    if (loadingProgressBar) loadingProgressBar->SetProgress(static_cast<float>(currentProgress) / 100);
}

void GameLoadingBar::Describe(engine::Description<GameLoadingBar>& d) {
    using D = GameLoadingBar;
    d.Base<ProgressBar>().Fields<&D::fill, &D::startPosition, &D::endPosition>();
}

void GameLoadingBar::OnProgressUpdated() {
    // A progress of 0.25 puts the fill a quarter of the way from startPosition to endPosition.
    fill->SetAnchoredPosition(engine::Lerp(startPosition, endPosition, Progress()));
}

void SceneReloadDialog::Describe(engine::Description<SceneReloadDialog>& d) {
    d.Base<ADialog>()
        .Field<&SceneReloadDialog::reloadDelay>("ReloadDelay")
        .Field<&SceneReloadDialog::stopButton>("StopButton");
}

void SceneReloadDialog::InitializeView() {
    stopButton->OnClick.Add(engine::Bind<&SceneReloadDialog::StopReload>(this));
}

void SceneReloadDialog::OnOpen() {
    The<Application>().SetMaySleep(false);
    timer = GetService<app::TimerService>()->AddTimer(engine::Bind<&SceneReloadDialog::ReloadScene>(this), reloadDelay);
}

// Removing the timer here keeps a closed dialog from reloading the scene. The exchange empties the
// member, so no old handle is left for the next opening.
void SceneReloadDialog::OnClose() { GetService<app::TimerService>()->RemoveTimer(std::exchange(timer, {})); }

void SceneReloadDialog::ReloadScene() {
    GetLogger<SceneReloadDialog>().LogDebug("Reload scene!");
    core::GlobalContext::GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void SceneReloadDialog::StopReload() {
    GetLogger<SceneReloadDialog>().LogInfo("Reloading stopped!");
    The<Application>().SetMaySleep(true);
    RequestClose();
}

}
