#pragma once

#include "app/services/input_service.h"
#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class KeyboardInputDialog;

struct KeyboardInputDialogContext : ui::DialogContext<KeyboardInputDialog> {
    explicit KeyboardInputDialogContext(app::InputService::KeyboardInputCallback callback)
        : callback(std::move(callback)) {}

    app::InputService::KeyboardInputCallback callback;
    int charLimit = 30;
};

// Asks for a line of text. The callback is called however the player closes the dialog.
class KeyboardInputDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<KeyboardInputDialog>& d);
    void RequestClose() override { Answer(false); }

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnBecomeForeground() override { inputField->Select(); }  // in OnOpen the field is not interactable yet
    void OnClose() override { inputField->SetText(""); }

private:
    void Answer(bool isConfirmed);

    engine::Ref<engine::InputField> inputField;
    engine::Ref<engine::Button> confirmButton, cancelButton;
    app::InputService::KeyboardInputCallback callback;  // empty once it was called
};

}
