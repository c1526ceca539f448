/*
 * Turns a set of language definitions into a sorted list and reports the one that the player
 * picks. SetLanguages wraps the definitions in cells, marks the current one, sorts them, and hands
 * them to the base list. A click runs from the cell's button through the cell's callback to the
 * list's own callback, carrying the definition's pointer all the way.
 */
#include "meta/settings/language_list_widget.h"

#include <algorithm>

namespace quintara::meta {

using engine::Bind;
using ui::LanguageDefinition;

void LanguageCellRenderer::Describe(engine::Description<LanguageCellRenderer>& d) {
    using D = LanguageCellRenderer;
    d.Base<DynamicCellRenderer<LanguageCellData>>().Fields<&D::languageNameTxt, &D::button, &D::animator>();
}

void LanguageCellRenderer::InitializeWidget() { button->OnClick.Add(Bind<&LanguageCellRenderer::OnSelected>(this)); }

void LanguageCellRenderer::OnDataApplied(LanguageCellData& cell) {
    languageNameTxt->SetText(ui::FixedLocalizedText(cell.language->languageName));
    // A planned language stays readable in the list, but its button cannot be pressed.
    button->SetInteractable(cell.language->isSupported);
    animator->SetBool("IsSupported", cell.language->isSupported);
}

void LanguageCellRenderer::OnDataUpdated() { animator->SetBool("IsActive", Data()->isSelected); }

void LanguageCellRenderer::OnSelected() {
    if (Data()) selectCallback(Data()->language);
}

void LanguageListWidget::Describe(engine::Description<LanguageListWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<LanguageCellData>, LanguageCellRenderer>>();
}

void LanguageListWidget::OnRendererCreated(LanguageCellRenderer& renderer) {
    renderer.SetSelectCallback(Bind<&LanguageListWidget::OnLanguageSelected>(this));
}

void LanguageListWidget::SetLanguages(const std::vector<const LanguageDefinition*>& languages,
                                      const LanguageDefinition* selectedLanguage) {
    std::vector<std::shared_ptr<LanguageCellData>> cells;
    for (const LanguageDefinition* const language : languages) {
        // The comparison is by address, so selectedLanguage must be one of the listed objects. An
        // equal copy would mark no cell.
        cells.push_back(std::make_shared<LanguageCellData>(language, language == selectedLanguage));
    }
    // False sorts before true, so the negated flag puts supported languages first, and the name
    // orders both groups. Supported "English" and "Deutsch" with a planned "Arabic" give Deutsch,
    // English, Arabic.
    std::ranges::stable_sort(cells, {}, [](const auto& cell) {
        return std::pair(!cell->language->isSupported, std::string_view(cell->language->languageName));
    });
    SetEntries(cells);
    Focus([](const LanguageCellData& cell) { return cell.isSelected; }, {});
}

}
