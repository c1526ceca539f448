#include "ui/dialog_samples.h"

#include "meta/menu/language_selection_dialog.h"

namespace quintara::meta {
namespace {

const ui::DialogSamples menuSamples = {
    ui::Sample<LanguageSelectionDialog>("", [] { return std::make_shared<LanguageSelectionDialogContext>(); }),
};

}
}
