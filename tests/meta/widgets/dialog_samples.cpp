/*
 * Puts the keyboard input dialog, its context built from null, among the dialog samples.
 */
#include "ui/dialog_samples.h"

#include "meta/widgets/keyboard_input_dialog.h"

namespace quintara::meta {
namespace {

const ui::DialogSamples widgetSamples = {
    ui::Sample<KeyboardInputDialog>("", [] { return std::make_shared<KeyboardInputDialogContext>(nullptr); }),
};

}
}
