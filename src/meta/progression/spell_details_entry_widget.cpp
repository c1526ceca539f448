/*
 * Shows one line of spell details and reports taps to its delegate. The owner has to set the
 * delegate and call Setup before the line can be tapped, because the handlers use both without a
 * check. The category and details are kept as plain pointers, so they must outlive the line.
 */
#include "meta/progression/spell_details_entry_widget.h"

#include "match/spells/spell_details.h"

namespace quintara::meta {

static engine::Vector2 PlaceOf(const engine::Transform& transform) {
    return static_cast<engine::Vector2>(transform.Position());
}

void SpellDetailsEntryWidget::Describe(engine::Description<SpellDetailsEntryWidget>& d) {
    using D = SpellDetailsEntryWidget;
    d.Base<AWidget>().Fields<&D::tooltipAnchor, &D::icon, &D::headerTxt, &D::valueTxt, &D::infoButton>();
}

void SpellDetailsEntryWidget::InitializeWidget() {
    AWidget::InitializeWidget();
    // Dereferencing the details is fine here because SetDetails hides the button when they are
    // null.
    infoButton->OnClick.Add(
        engine::Bind(this, [this] { Delegate->OnShowDetails(PlaceOf(infoButton->GetTransform()), *details); }));
}

void SpellDetailsEntryWidget::Setup(const match::SpellDetailsCategoryDefinition& newCategory) {
    Setup(newCategory, ui::LocalizedText(newCategory.categoryName));
    // The name already stands in the value text, so the header would repeat it. This must follow
    // the other Setup, which turns the header on.
    headerTxt->Object().SetActive(false);
}

void SpellDetailsEntryWidget::Setup(const match::SpellDetailsCategoryDefinition& newCategory, ui::SharedText value) {
    category = &newCategory;
    icon->SetSprite(category->categoryIcon);
    headerTxt->Object().SetActive(true);
    headerTxt->SetKey(category->categoryName);
    valueTxt->SetText(std::move(value));
}

void SpellDetailsEntryWidget::SetDetails(const match::ASpellDetailsDefinition* value) {
    details = value;
    infoButton->Object().SetActive(details != nullptr);
}

void SpellDetailsEntryWidget::OnPointerClick(const engine::Pointer&) {
    Delegate->OnShowTooltip(PlaceOf(*tooltipAnchor), *category);
}

}
