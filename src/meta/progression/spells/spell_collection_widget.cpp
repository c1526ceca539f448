/*
 * Builds the list of spells on three levels: the collection makes one widget for each category in
 * the database, a category keeps as many entries as it has spells, and an entry draws one spell
 * with its shop mark. Clicks travel outwards through a callback on each level, updates travel
 * inwards. InitializeWidget has to make the categories before SetSpellTree can fill them.
 */
#include "meta/progression/spells/spell_collection_widget.h"

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/progression/spells/spell_widget.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "player/game_database.h"
#include "player/hero_spell_tree.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

void SpellCollectionEntryWidget::Describe(engine::Description<SpellCollectionEntryWidget>& d) {
    using D = SpellCollectionEntryWidget;
    d.Base<AWidget>().Fields<&D::activeUnderlay, &D::spellWidget, &D::button, &D::shopWidget>();
}

void SpellCollectionEntryWidget::InitializeWidget() {
    // Reads the spell at the click, so the listener stays right when SetSpell gives this entry
    // another one.
    button->AddListener(engine::Bind(this, [this] { clickCallback(Spell()); }));
    shopWidget->SetInteractable(false);
}

const std::shared_ptr<match::SpellVO>& SpellCollectionEntryWidget::Spell() const { return spellWidget->Spell(); }

void SpellCollectionEntryWidget::SetSpell(std::shared_ptr<match::SpellVO> spell) {
    spellWidget->SetSpell(std::move(spell), false);
    UpdateUI();
}

// Needs a spell, as it dereferences Spell() without a check; SetSpell has to come first.
void SpellCollectionEntryWidget::UpdateUI() {
    const match::SpellVO& spell = *Spell();
    shopWidget->SetVisible(core::GlobalContext::GetService<ShopContentService>()->IsSpellPurchaseable(spell), true);
    spellWidget->UpdateUI(false);
    activeUnderlay->SetActive(spell.IsInActiveDeck());
}

void SpellTreeCategoryWidget::Describe(engine::Description<SpellTreeCategoryWidget>& d) {
    using D = SpellTreeCategoryWidget;
    d.Base<AWidget>()
        .Fields<&D::entryTemplate, &D::entryContainer, &D::categoryIcon, &D::categoryNameTxt, &D::headerGradient>();
}

void SpellTreeCategoryWidget::SetCategory(const match::SpellCategoryDefinition& newCategory) {
    category = &newCategory;
    categoryIcon->SetSprite(category->uiIcon);
    categoryNameTxt->SetKey(category->categoryName);
    engine::Color transparent = category->color;
    // The gradient runs between the same color with zero and with full strength, so it fades
    // without a change of hue.
    transparent.a = 0;
    headerGradient->SetColors(transparent, category->color);
}

// Reuses the entries and creates or destroys just the difference: with 5 entries and 3 spells the
// last two go, and the first three get the new spells. An empty list also hides the whole
// category.
void SpellTreeCategoryWidget::SetSpells(const std::vector<std::shared_ptr<match::SpellVO>>& spells) {
    const auto tellSpell =
        engine::Bind(this, [this](const std::shared_ptr<match::SpellVO>& spell) { spellSelectedCallback(spell); });
    while (entryWidgets.size() < spells.size()) {
        entryWidgets.push_back(&ui::WidgetInstantiator::Instantiate(*entryTemplate, entryContainer.Get()));
        // Set once, when the entry is made; reused entries keep it. It reads spellSelectedCallback
        // at the click, so that one may be set later.
        entryWidgets.back()->SetClickCallback(tellSpell);
    }
    while (entryWidgets.size() > spells.size()) {
        // Comes before pop_back, which drops the reference needed to reach the object.
        engine::Destroy(&entryWidgets.back()->Object());
        entryWidgets.pop_back();
    }
    for (std::size_t i = 0; i < spells.size(); ++i) entryWidgets[i]->SetSpell(spells[i]);
    Object().SetActive(!spells.empty());
}

void SpellTreeCategoryWidget::UpdateUI() {
    for (const auto& entry : entryWidgets) entry->UpdateUI();
}

SpellCollectionEntryWidget* SpellTreeCategoryWidget::GetSpellWidget(const match::SpellVO& spell) const {
    // Compares addresses, so another SpellVO with the same definition is not found.
    const auto found =
        std::ranges::find_if(entryWidgets, [&](const auto& entry) { return entry->Spell().get() == &spell; });
    return found == entryWidgets.end() ? nullptr : found->Get();
}

void SpellTreeSpellCollectionWidget::Describe(engine::Description<SpellTreeSpellCollectionWidget>& d) {
    d.Base<AWidget>().Fields<&SpellTreeSpellCollectionWidget::categoryTemplate>();
}

void SpellTreeSpellCollectionWidget::InitializeWidget() {
    const auto tellSpell =
        engine::Bind(this, [this](const std::shared_ptr<match::SpellVO>& spell) { spellClickCallback(spell); });
    for (const match::SpellCategoryDefinition* category : player::Database().spellDatabase.spellCategories) {
        categoryWidgets.push_back(&ui::WidgetInstantiator::Instantiate(*categoryTemplate, &Object()));
        categoryWidgets.back()->SetCategory(*category);
        categoryWidgets.back()->SetSpellSelectedCallback(tellSpell);
    }
}

void SpellTreeSpellCollectionWidget::SetSpellTree(const player::HeroSpellTree& tree) {
    for (const match::SpellCategoryRule& rule : tree.SpellTreeDefinition()->DeckRules()) {
        std::vector<std::shared_ptr<match::SpellVO>> spells;
        for (const auto& spell : tree.SpellList()) {
            // Leaves out a spell only if it is both locked and in DEVELOPMENT; an unlocked one is
            // shown even in that state.
            const bool isShown =
                !spell->IsLocked() || spell->SpellSlotDefinition().status != match::ESpellSlotState::DEVELOPMENT;
            if (isShown && spell->SpellDefinition()->category == rule.category) spells.push_back(spell);
        }
        // Called even when no spell matched, as the empty list is what hides the category.
        if (SpellTreeCategoryWidget* const widget = GetCategoryWidget(*rule.category)) widget->SetSpells(spells);
    }
}

void SpellTreeSpellCollectionWidget::UpdateUI() {
    for (const auto& category : categoryWidgets) category->UpdateUI();
}

// A spell without an entry is ignored, such as one that SetSpellTree left out.
void SpellTreeSpellCollectionWidget::UpdateSpell(const match::SpellVO& spell) {
    if (SpellCollectionEntryWidget* const entry = GetSpellWidget(spell)) entry->UpdateUI();
}

SpellCollectionEntryWidget* SpellTreeSpellCollectionWidget::GetSpellWidget(const match::SpellVO& spell) const {
    const SpellTreeCategoryWidget* const category = GetCategoryWidget(*spell.SpellDefinition()->category);
    return category ? category->GetSpellWidget(spell) : nullptr;
}

SpellTreeCategoryWidget* SpellTreeSpellCollectionWidget::GetCategoryWidget(
    const match::SpellCategoryDefinition& category) const {
    // Null if the category isn't among the database's spellCategories, from which the widgets were
    // made.
    const auto found =
        std::ranges::find_if(categoryWidgets, [&](const auto& widget) { return widget->Category() == &category; });
    return found == categoryWidgets.end() ? nullptr : found->Get();
}

}
