/*
 * Defines the standard button labels, the parts of a popup that data can fill in, and a short way
 * to show a message with a single button.
 */
#include "ui/dialogs/popup.h"

#include "ui/localization/localized_text_definition.h"

namespace quintara::ui {

namespace DefaultPopUpButtonLabels {

// Initialised at program start in an unspecified order relative to other source files, so globals
// elsewhere must not copy these labels in their own initialisers.
const SharedText Ok = LocalizedText("button_ok_popUp");
const SharedText Retry = LocalizedText("button_retry_popUp");
const SharedText Cancel = LocalizedText("button_cancel_popUp");
const SharedText Update = LocalizedText("button_update_popUp");
const SharedText Reload = LocalizedText("button_reload_popUp");
const SharedText Quit = LocalizedText("button_quit_popUp");
const SharedText Collect = LocalizedText("button_collect_popUp");

}

void PopUpDialogButtonVO::Describe(engine::Description<PopUpDialogButtonVO>& d) {
    d.Fields<&PopUpDialogButtonVO::buttonLabelKey>();
}

void PopUpDialogContext::Describe(engine::Description<PopUpDialogContext>& d) {
    using D = PopUpDialogContext;
    // The flags and callbacks are not described, so a popup written as data keeps their defaults.
    d.Base<IDialogContext>().Fields<&D::headerText, &D::messageText, &D::codeText, &D::buttons>();
}

void ShowNotice(std::string debugName, SharedText headerText, SharedText messageText) {
    const auto popup = std::make_shared<PopUpDialogContext>(std::move(debugName));
    popup->headerText = std::move(headerText);
    popup->messageText = std::move(messageText);
    // Needs no callback, because closeAutomatically is true by default and the press closes the
    // popup.
    popup->AddButton(DefaultPopUpButtonLabels::Ok);
    OpenDialog(popup);
}

}
