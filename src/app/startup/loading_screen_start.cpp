/*
 * Opens the loading dialog, has the first scene loaded in the background and holds back its
 * activation until the bar has visibly filled up. The bar runs towards 100 on its own and does not
 * follow the progress of the load.
 */
#include "app/startup/loading_screen_start.h"

#include "app/scenes/scenes.h"
#include "app/startup/loading_dialogs.h"
#include "core/messaging/global_context.h"

namespace quintara::app {

void LoadingScreenStart::Describe(engine::Description<LoadingScreenStart>& d) {
    d.Base<Component>().Fields<&LoadingScreenStart::dialogController>();
}

engine::Routine LoadingScreenStart::LoadFirstScene() {
    co_await engine::NextFrame();  // then the dialog controller has started
    dialogController->OpenDialog<SceneLoadingDialog>(std::make_shared<SceneLoadingDialogContext>());
    const engine::Ref<SceneLoadingDialog> dialog = dialogController->GetDialog<SceneLoadingDialog>(false);
    // Activation is withheld here, so the new scene cannot replace the dialog halfway; the routine
    // allows it at its end.
    core::GlobalContext::GetSignal<LoadSceneSignal>().Dispatch(
        {.scene = {engine::The<FirstScene>().name}, .asyncLoading = true, .activateImmediately = false});
    dialog->SetLoadingProgress(100, false);
    while (dialog->ShownProgress() < 99) co_await engine::NextFrame();
    dialog->SetLoadingProgress(100, true);
    co_await engine::NextFrame();  // it is seen
    auto* const loading = core::GlobalContext::GetModel<ISceneModel>()->LoadingOperation();
    if (loading) loading->SetAllowActivation(true);  // or there is no such scene, as the log says
}

}
