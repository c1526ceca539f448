#include "ui/dialog_samples.h"

#include "cheats/debug/resolution_setting_dialog.h"
#include "cheats/debug/ui_toggle_dialog.h"

namespace quintara::cheats {
namespace {

const ui::DialogSamples debugSamples = {
    ui::Sample<ResolutionSettingDialog>(),
    ui::Sample<UIToggleDialog>(),
};

}
}
