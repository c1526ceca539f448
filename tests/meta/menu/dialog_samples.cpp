/*
 * Lists samples of the main dialog, one for each tab named here, whose factories build a new
 * context for their tab on every call.
 */
#include "ui/dialog_samples.h"

#include "meta/menu/main_dialog.h"

namespace quintara::meta {
namespace {

ui::DialogSample MainDialogOn(std::string variant, EMainDialogTabs tab) {
    return ui::Sample<MainDialog>(std::move(variant), [tab] { return std::make_shared<MainDialogContext>(tab); });
}

const ui::DialogSamples mainDialogSamples = {
    MainDialogOn("Shop", EMainDialogTabs::Shop), MainDialogOn("HeroSelection", EMainDialogTabs::HeroSelection),
    MainDialogOn("Map", EMainDialogTabs::Map),   MainDialogOn("WorldMap", EMainDialogTabs::WorldMap),
    MainDialogOn("Clan", EMainDialogTabs::Clan),
};

}
}
