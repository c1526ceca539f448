/*
 * Adds samples of the popup and of the dialog with events to the shared table while static objects
 * are built. The contexts themselves are made later, each time a sample's function is called, so
 * no popup is created at program start.
 */
#include "ui/dialog_samples.h"

#include "ui/dialogs/dialog_with_events.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::ui {
namespace {

std::shared_ptr<PopUpDialogContext> SamplePopup(std::initializer_list<SharedText> buttons) {
    auto popup = std::make_shared<PopUpDialogContext>("Sample");
    popup->headerText = LocalizedText("label_header_bannedPopUp");
    popup->messageText = LocalizedText("label_message_bannedPopUp");
    for (const SharedText& label : buttons) popup->AddButton(label);
    return popup;
}

// Five buttons, a code and a callback together show how the popup copes with much content, where
// the unnamed sample has a single button.
std::shared_ptr<PopUpDialogContext> FullSamplePopup() {
    using namespace DefaultPopUpButtonLabels;
    auto popup = SamplePopup({Retry, Update, Reload, Collect, Cancel});
    popup->codeText = FixedLocalizedText("E-1042");
    popup->showOnceCallback = [] {};
    return popup;
}

const DialogSamples uiSamples = {
    Sample<PopupDialog>("", [] { return SamplePopup({DefaultPopUpButtonLabels::Ok}); }),
    Sample<PopupDialog>("Full", FullSamplePopup),
    Sample<ADialogWithEvents>(),
};

}
}
