/*
 * Shows the details of a saved game and reports the player's decision to the callback of the
 * dialog's context. OnContextChanged fills the texts and takes over the callback. Both buttons and
 * the back key end in Choose, which informs the listener and then asks the dialog to close.
 */
#include "account/progression_save_dialog.h"

#include <utility>

#include "core/logging/log_manager.h"
#include "engine/ui/input/button.h"
#include "player/progress/map_progress_service.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::account {

using ui::LocalizedText;

// A value without a case gives an empty text, so a new service needs its own case here.
static ui::SharedText NameOfService(ECloudServices service) {
    switch (service) {
        case ECloudServices::GooglePlay:
            return LocalizedText("label_gameService_android");
        case ECloudServices::GameCenter:
            return LocalizedText("label_gameService_iOS");
        case ECloudServices::Facebook:
            return LocalizedText("label_facebook");
    }
    return ui::EmptyText();
}

// Empty if a newer version has saved the game in an area that this one doesn't have.
static ui::SharedText DescribeArea(int areaId) {
    const auto map = core::GlobalContext::GetService<player::MapProgressService>();
    const player::AreaDefinition* const area = map->GetAreaDefinition(areaId);
    if (!area) return ui::EmptyText();
    return LocalizedText("label_area_progressionSaveDialog", map->GetAreaIndex(areaId), LocalizedText(area->areaName));
}

void ProgressionSaveDialog::Describe(engine::Description<ProgressionSaveDialog>& d) {
    using D = ProgressionSaveDialog;
    d.Base<ADialog>()
        .Fields<&D::descriptionTxt, &D::playerNameTxt, &D::creationDateTxt, &D::areaTxt, &D::hardCurrencyTxt,
                &D::recoverButton, &D::dismissButton>();
}

void ProgressionSaveDialog::InitializeView() {
    recoverButton->OnClick.Add(engine::Bind(this, [this] { Choose(true); }));
    dismissButton->OnClick.Add(engine::Bind(this, [this] { Choose(false); }));
}

// Each new context resets the flag, so a reused dialog can report again. Without a context, the
// old texts and the old callback stay.
void ProgressionSaveDialog::OnContextChanged() {
    const auto* const shown = GetContext<ProgressionSaveDialogContext>();
    if (!shown) return;
    informedListener = false;
    callback = shown->callback;
    const player::CloudData& game = shown->cloudData;
    playerNameTxt->SetText(ui::PlayerText(game.name));
    creationDateTxt->SetKey("label_creationDate_progressionSaveDialog", ui::LocalizedDate(game.creationDate, true));
    areaTxt->SetText(DescribeArea(game.areaId));
    hardCurrencyTxt->SetText(ui::LocalizedNumber(game.hardCurrency));
    descriptionTxt->SetKey("label_description_progressionSaveDialog", NameOfService(shown->cloudService));
}

// The key is ignored while the dialog isn't interactable.
void ProgressionSaveDialog::OnBackButtonPressed() {
    if (InteractionController().IsInteractable()) Choose(true);
}

void ProgressionSaveDialog::Choose(bool isAccepted) {
    InformListener(isAccepted);
    RequestClose();
}

// The flag is set before the callback runs, so a second tap, or a call from within the callback,
// returns at once. The callback is moved out as well, which releases what it holds after the call.
// The flag starts as true, so nothing is called before a context has arrived.
void ProgressionSaveDialog::InformListener(bool isAccepted) {
    if (std::exchange(informedListener, true)) return;
    core::Logger<ProgressionSaveDialog>().LogInfo("Restore account: {0}", isAccepted);
    std::exchange(callback, nullptr)(isAccepted);
}

}
