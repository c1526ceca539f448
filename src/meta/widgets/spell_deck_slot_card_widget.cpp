/*
 * Shows a spell in a deck slot with its level, its points and its progress. SetSpell stores the
 * spell and UpdateUI reads the values from it again, after which the path splits into locked and
 * unlocked. The visuals of an unlocked spell depend on whether a next upgrade has a cost, is
 * available and can be paid for.
 */
#include "meta/widgets/spell_deck_slot_card_widget.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/shop/currency_service.h"

namespace quintara::meta {

void SpellDeckSlotCardWidget::Describe(engine::Description<SpellDeckSlotCardWidget>& d) {
    using D = SpellDeckSlotCardWidget;
    d.Base<ASpellWidget>()
        .Fields<&D::card, &D::levelTxt, &D::spellPointsTxt, &D::levelProgressBar, &D::unlockedVisuals,
                &D::maxLevelVisuals, &D::upradeVisuals, &D::purchaseableVisuals>();
}

void SpellDeckSlotCardWidget::SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate) {
    spell = std::move(value);
    UpdateUI(forceUpdate);
}

void SpellDeckSlotCardWidget::UpdateUI(bool forceUpdate) {
    // Without a spell the slot keeps its present look.
    if (!spell) return;
    card->SetSpell(*spell->SpellDefinition());
    if (spell->IsLocked()) return UpdateLockedState();
    UpdateUnlockedState(forceUpdate);
}

void SpellDeckSlotCardWidget::UpdateUnlockedState(bool forceUpdate) {
    const match::SpellUpgradeCost* const cost = spell->GetUpgradeCost();
    const bool hasUpgrade = spell->HasUpgradeAvailable();
    const auto currencies = core::GlobalContext::GetService<CurrencyService>();
    unlockedVisuals->SetActive(true);
    maxLevelVisuals->SetActive(!cost);
    upradeVisuals->SetActive(hasUpgrade);
    // The cost is read only after hasUpgrade, so an available upgrade must have a cost. At a price
    // of 100, a balance of 100 is enough and 99 is not.
    purchaseableVisuals->SetActive(hasUpgrade && currencies->GetPlayerSoftCurrency() >= cost->softCurrency);
    levelTxt->SetText(ui::LocalizedNumber(spell->Level()));
    // No cost means the maximum level, so the points stand alone and the bar is full.
    if (!cost) {
        spellPointsTxt->SetText(ui::LocalizedNumber(spell->spellPoints));
        return levelProgressBar->SetProgress(1, true);
    }
    spellPointsTxt->SetKey("label_spellPoints_spellTree", ui::LocalizedNumber(spell->spellPoints), cost->spellPoints);
    // Surplus points can push the progress past the end: 1.5 is shown as 1.
    levelProgressBar->SetProgress(std::min(spell->GetUpgradeProgress(), 1.0f), false);
    if (forceUpdate) levelProgressBar->ForceUpdate();
}

}
