/*
 * Fills the language list when the dialog opens and applies the player's choice. The list's
 * callback is bound in InitializeView, while the languages and the current one are fetched anew in
 * OnOpen, so the mark in the list follows earlier changes.
 */
#include "meta/settings/language_selection_dialog.h"

#include "core/messaging/global_context.h"
#include "meta/profile/popup_placement.h"
#include "meta/settings/language_list_widget.h"
#include "ui/localization/localization_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void LanguageSelectionDialog::Describe(engine::Description<LanguageSelectionDialog>& d) {
    using D = LanguageSelectionDialog;
    d.Base<ADialog>().Fields<&D::pivot, &D::listWidget>();
}

void LanguageSelectionDialog::InitializeView() {
    listWidget->SetSelectCallback(engine::Bind<&LanguageSelectionDialog::OnLanguageSelected>(this));
}

void LanguageSelectionDialog::OnContextChanged() {
    const auto* const shown = GetContext<LanguageSelectionDialogContext>();
    // Without a context of this type the panel keeps its place.
    if (shown) PlacePanelAt(*pivot, shown->pivotPosition);
}

void LanguageSelectionDialog::OnOpen() {
    const auto localization = GetService<ui::LocalizationService>();
    listWidget->SetLanguages(localization->GetAvailableLanguages(), localization->GetCurrentLanguage());
}

void LanguageSelectionDialog::OnLanguageSelected(const ui::LanguageDefinition* language) {
    // The pointer is one that GetAvailableLanguages supplied, passed back unchanged through the
    // list. Picking the current language again takes the same path.
    GetService<ui::LocalizationService>()->ChangeLanguage(language);
    RequestClose();
}

}
