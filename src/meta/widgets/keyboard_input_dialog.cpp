/*
 * Leads confirming, submitting, cancelling and closing into Answer, which closes the dialog and
 * then reports to the callback taken from the context.
 */
#include "meta/widgets/keyboard_input_dialog.h"

namespace quintara::meta {

void KeyboardInputDialog::Describe(engine::Description<KeyboardInputDialog>& d) {
    using D = KeyboardInputDialog;
    d.Base<ADialog>().Fields<&D::inputField, &D::confirmButton, &D::cancelButton>();
}

void KeyboardInputDialog::InitializeView() {
    confirmButton->OnClick.Add(engine::Bind(this, [this] { Answer(true); }));
    cancelButton->OnClick.Add(engine::Bind(this, [this] { Answer(false); }));
    inputField->OnSubmit.Add(engine::Bind(this, [this](const std::string&) { Answer(true); }));
}

void KeyboardInputDialog::OnContextChanged() {
    const auto* const request = GetContext<KeyboardInputDialogContext>();
    callback = request ? request->callback : nullptr;
    if (request) inputField->SetCharacterLimit(request->charLimit);
}

void KeyboardInputDialog::Answer(bool isConfirmed) {
    // Takes the callback out first, so that one set by a reopened dialog is not overwritten
    // afterwards.
    const auto answer = std::exchange(callback, nullptr);
    // Must be read before closing, because OnClose empties the field.
    const std::string text = isConfirmed ? inputField->Text() : "";
    const bool hasContext = GetContext<KeyboardInputDialogContext>() != nullptr;
    // The qualified call is needed, as this class's own RequestClose calls Answer and would
    // recurse.
    ADialog::RequestClose();  // before the callback, which may open the dialog again
    if (hasContext) answer(isConfirmed, text);
}

}
