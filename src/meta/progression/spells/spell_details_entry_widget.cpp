/*
 * Fills one line of a spell's details and sends its taps out through Delegate. Setup gives the
 * line its category and value, then SetDetails and SetUpgradeable switch the optional parts. The
 * line keeps plain pointers to the category and the details, so both must live as long as the line
 * shows them, and Delegate and the category must be set before a tap arrives.
 */
#include "meta/progression/spells/spell_details_entry_widget.h"

#include "engine/random.h"
#include "match/spells/spell_details.h"

namespace quintara::meta {

static engine::Vector2 PlaceOf(const engine::Transform& transform) {
    return static_cast<engine::Vector2>(transform.Position());
}

void SpellDetailsEntryWidget::Describe(engine::Description<SpellDetailsEntryWidget>& d) {
    using D = SpellDetailsEntryWidget;
    d.Base<AWidget>().Fields<&D::tooltipAnchor, &D::icon, &D::headerTxt, &D::valueTxt, &D::infoButton, &D::animator>();
}

void SpellDetailsEntryWidget::InitializeWidget() {
    // Reads `details` at the time of the tap, so this one listener also serves details that are
    // set later.
    infoButton->OnClick.Add(
        engine::Bind(this, [this] { Delegate->OnShowDetails(PlaceOf(infoButton->GetTransform()), *details); }));
}

void SpellDetailsEntryWidget::Setup(const match::SpellDetailsCategoryDefinition& newCategory, ui::SharedText value) {
    category = &newCategory;
    icon->SetSprite(category->categoryIcon);
    // Without a value the header is hidden, and the category's name takes the place of the value.
    headerTxt->Object().SetActive(static_cast<bool>(value));
    headerTxt->SetKey(category->categoryName);
    valueTxt->SetText(value ? std::move(value) : ui::LocalizedText(category->categoryName));
}

void SpellDetailsEntryWidget::SetUpgradeable(bool value) {
    isUpgradeable = value;
    animator->SetBool("IsUpgradeable", value);
    // A random start time keeps several lines from pulsing in step.
    if (value) animator->Play("Upgradeable", 0, engine::The<engine::Random>().Float(0, 1));
}

void SpellDetailsEntryWidget::SetDetails(const match::ASpellDetailsDefinition* value) {
    details = value;
    infoButton->Object().SetActive(details != nullptr);
}

void SpellDetailsEntryWidget::OnPointerClick(const engine::Pointer&) {
    Delegate->OnShowTooltip(PlaceOf(*tooltipAnchor), *category);
}

}
