/*
 * Fills a dialog with one spell's name, level, category, mana type and effect lines.
 * OnContextChanged rebuilds all of it from the context, and makes the lines by cloning a template.
 * Each line gets the dialog as its delegate, so taps come back here and open either the details
 * popup or the category tooltip. The spell level stored from the context is used again when a
 * details page is opened later.
 */
#include "meta/progression/spell_details_dialog.h"

#include <algorithm>
#include <functional>

#include "engine/ui/layout/layout.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "meta/profile/detailed_information_widget.h"
#include "meta/profile/text_tooltip_widget.h"
#include "meta/rewards/spell_card_visualizer.h"
#include "meta/widgets/popup_widget.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using match::ECategoryValueTypes;
using ui::LocalizedText;

void SpellDetailsDialog::Describe(engine::Description<SpellDetailsDialog>& d) {
    using D = SpellDetailsDialog;
    d.Base<ADialog>()
        .Fields<&D::underlayImage, &D::spellCard, &D::spellNameTxt, &D::spellLevelTxt, &D::categoryTxt,
                &D::manaTypeTxt>()
        .Fields<&D::dialogContentContainer, &D::entryTemplate, &D::detailsEntryContainer, &D::secondaryEntryContainer,
                &D::detailsPopup, &D::detailedInformationWidget, &D::categoryTooltip>();
}

// Must run before a context changes the colour, since later contexts without an opacity of their
// own fall back to this value. If 0.5 was authored and one context asks for 0.8, the next one
// without a value gets 0.5 again.
void SpellDetailsDialog::InitializeView() { authoredUnderlayOpacity = underlayImage->GetColor().a; }

void SpellDetailsDialog::OnOpen() {
    engine::RebuildNow(*dialogContentContainer);  // popups open at the places of its lines
    // Both overlays start hidden, so nothing from an earlier opening stays on the screen.
    detailsPopup->Hide(true);
    categoryTooltip->Hide(true);
}

void SpellDetailsDialog::OnContextChanged() {
    const auto* const shown = GetContext<SpellDetailsDialogContext>();
    if (!shown) return;
    const match::SpellDefinition& spell = *shown->spell;
    // Stored before the lines are built, because ShowPrimary reads it, and kept for OnShowDetails.
    spellLevel = shown->spellLevel;
    underlayImage->SetColor(
        underlayImage->GetColor().WithAlpha(shown->underlayOpacity.value_or(authoredUnderlayOpacity)));
    spellNameTxt->SetKey(spell.description->name);
    spellCard->SetSpell(spell);
    spellLevelTxt->SetKey("label_level_spellDetails", spellLevel);
    categoryTxt->SetKey(spell.category->categoryName);
    manaTypeTxt->SetKey(spell.manaType->name);

    // The lines of the previous spell have to go first, or the new ones would be added to them.
    toolbox::DestroyChildren(*detailsEntryContainer);
    // A copy, because sorting must not change the order in the spell's definition. Entries that
    // compare equal keep their authored order.
    std::vector<match::SpellDetailsEntry> entries = spell.description->detailEntries;
    std::ranges::stable_sort(entries, std::less());
    for (const auto& entry : entries) ShowPrimary(entry);

    toolbox::DestroyChildren(*secondaryEntryContainer);
    // Secondary effects stay in authored order. Unlike the primary lines, they can have a details
    // page.
    for (const auto& entry : spell.description->secondaryEffectDetailEntries) {
        SpellDetailsEntryWidget& widget = AddEntry(*secondaryEntryContainer);
        widget.SetDetails(entry.detailedInformation);
        if (entry.category->valueType == ECategoryValueTypes::CategoryOnly)
            widget.Setup(*entry.category);
        else
            widget.Setup(*entry.category, entry.value.CreateText(spellLevel, false));
    }
}

SpellDetailsEntryWidget& SpellDetailsDialog::AddEntry(engine::SceneObject& container) {
    auto& widget = ui::WidgetInstantiator::Instantiate(*entryTemplate, &container);
    // The line calls its delegate on a tap without a null check, so it must be set for each clone.
    widget.Delegate = this;
    return widget;
}

// Picks the text of a line by the value type of its category. Two types localize the same authored
// value as a number, but at different levels.
void SpellDetailsDialog::ShowPrimary(const match::SpellDetailsEntry& entry) {
    using Number = match::SpellTextParameter;
    const auto numberAt = [&](int level, Number::ETypes type) {
        return ui::FixedLocalizedText(Number{type, entry.value}.Localize(level, false));
    };
    SpellDetailsEntryWidget& widget = AddEntry(*detailsEntryContainer);
    // Primary entries have no details page, so this hides the info button.
    widget.SetDetails(nullptr);
    switch (entry.category->valueType) {
        case ECategoryValueTypes::CategoryOnly:
            return widget.Setup(*entry.category);
        case ECategoryValueTypes::Text:
            return widget.Setup(*entry.category, LocalizedText(entry.value));
        case ECategoryValueTypes::Numeric:
            // Fixed at level 1: the number stays the same whatever level the dialog shows.
            return widget.Setup(*entry.category, numberAt(1, Number::ETypes::LeveledNumber));
        case ECategoryValueTypes::LeveledPower:
            // Follows the level shown: at spell level 7 the value is localized for level 7.
            return widget.Setup(*entry.category, numberAt(spellLevel, Number::ETypes::LevelScaledNumber));
    }
}

void SpellDetailsDialog::OnShowDetails(engine::Vector2 position, const match::ASpellDetailsDefinition& details) {
    // While a page is open, further taps are ignored, so its content isn't replaced under the
    // reader.
    if (detailsPopup->IsVisible()) return;
    detailedInformationWidget->SetData(LocalizedText(details.header),
                                       ui::FixedLocalizedText(details.LocalizeMessage(spellLevel)), details.Icon());
    detailsPopup->Show(&details, position);
}

void SpellDetailsDialog::OnShowTooltip(engine::Vector2 position,
                                       const match::SpellDetailsCategoryDefinition& category) {
    categoryTooltip->SetContent(LocalizedText(category.categoryName), LocalizedText(category.categoryDescription))
        .Show(position);
}

}
