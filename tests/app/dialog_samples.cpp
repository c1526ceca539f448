/*
 * Lists the start-up and overlay dialogs as samples, with the scene loading dialog given a context
 * and set to a progress of 100.
 */
#include "ui/dialog_samples.h"

#include "app/assets/view_components.h"
#include "startup/loading_dialogs.h"

namespace quintara::app {
namespace {

const ui::DialogSamples appSamples = {
    ui::Sample<startup::SceneLoadingDialog>(
        "", [] { return std::make_shared<startup::SceneLoadingDialogContext>(); },
        [](startup::SceneLoadingDialog& dialog) { dialog.SetLoadingProgress(100, true); }),
    ui::Sample<startup::SceneReloadDialog>(),
    ui::Sample<OverlayDialog>(),
};

}
}
