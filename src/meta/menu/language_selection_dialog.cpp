/*
 * Fills a list with the available languages on opening, and applies the chosen one through the
 * localization service before it asks to close.
 */
#include "meta/menu/language_selection_dialog.h"

#include "core/messaging/global_context.h"

namespace quintara::ui {

using core::GlobalContext::GetService;

void LanguageSelectionDialog::Describe(engine::Description<LanguageSelectionDialog>& d) {
    d.Base<ADialog>().Fields<&LanguageSelectionDialog::pivot, &LanguageSelectionDialog::listWidget>();
}

void LanguageSelectionDialog::InitializeView() {
    listWidget->SetSelectCallback(engine::Bind<&LanguageSelectionDialog::OnLanguageSelected>(this));
}

void LanguageSelectionDialog::OnContextChanged() {
    const auto* const context = GetContext<meta::LanguageSelectionDialogContext>();
    // Without a context of this type, the list stays where it is.
    if (context) pivot->SetPosition({context->pivotPosition.x, context->pivotPosition.y, 0});
}

void LanguageSelectionDialog::OnOpen() {
    const auto service = GetService<LocalizationService>();
    // Read on opening and not in InitializeView, so that the list marks the language in use at
    // that time.
    listWidget->SetLanguages(service->GetAvailableLanguages(), service->GetCurrentLanguage());
}

void LanguageSelectionDialog::OnLanguageSelected(const LanguageDefinition* language) {
    GetService<LocalizationService>()->ChangeLanguage(language);
    RequestClose();
}

}
