#pragma once

#include "account/account_helper.h"
#include "ui/dialogs/adialog.h"

namespace quintara::engine {
class Button;
}
namespace quintara::ui {
class LocalizedTextComponent;
}

namespace quintara::account {

class ProgressionSaveDialog;

struct ProgressionSaveDialogContext : ui::DialogContext<ProgressionSaveDialog> {
    ProgressionSaveDialogContext(player::CloudData cloudData, ECloudServices cloudService,
                                 engine::Callback<bool> callback)
        : cloudData(std::move(cloudData)),
          cloudService(cloudService),
          callback(std::move(callback)) {}

    player::CloudData cloudData;
    ECloudServices cloudService;
    engine::Callback<bool> callback;  // called at most once; true: restore that game
};

// Offers the game that is linked to the player's platform account. The back key restores that game, too. When the scene
// ends first, the player has chosen nothing, and the callback is not called.
class ProgressionSaveDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ProgressionSaveDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnBackButtonPressed() override;

private:
    void Choose(bool isAccepted);
    void InformListener(bool isAccepted);

    engine::Ref<ui::LocalizedTextComponent> descriptionTxt, playerNameTxt, creationDateTxt, areaTxt, hardCurrencyTxt;
    engine::Ref<engine::Button> recoverButton, dismissButton;

    engine::Callback<bool> callback;
    bool informedListener = true;
};

}
