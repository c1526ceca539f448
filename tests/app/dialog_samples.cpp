#include "ui/dialog_samples.h"

#include "app/assets/view_components.h"
#include "app/startup/loading_dialogs.h"

namespace quintara::app {
namespace {

const ui::DialogSamples appSamples = {
    ui::Sample<SceneLoadingDialog>(
        "", [] { return std::make_shared<SceneLoadingDialogContext>(); },
        [](SceneLoadingDialog& dialog) { dialog.SetLoadingProgress(100, true); }),
    ui::Sample<SceneReloadDialog>(),
    ui::Sample<OverlayDialog>(),
};

}
}
