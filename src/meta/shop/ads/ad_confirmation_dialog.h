#pragma once

#include "ui/dialogs/adialog.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class AdConfirmationDialog;

struct AdConfirmationDialogContext : ui::DialogContext<AdConfirmationDialog> {
    engine::Callback<bool> ResultCallback;  // called once, when the dialog closes
};

// Asks whether the player wants to watch a video. Closing the dialog without its button counts as "no".
class AdConfirmationDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<AdConfirmationDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnClose() override;

private:
    void Confirm();

    engine::Ref<ui::BaseButton> confirmButton;

    engine::Callback<bool> resultCallback;
    bool isConfirmed = false;
};

}
