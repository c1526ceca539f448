/*
 * Fills the card of a spell in the collection. SetSpell stores the spell and draws what depends on
 * its definition, while UpdateUI refreshes what can change later: level, points, unlock state and
 * whether the player can pay. Both halves of the refresh feed one animator. UpdateLevel sets its
 * bools first, then UpdateState sets the integer and advances the animator, so that it settles
 * with all parameters in place.
 */
#include "meta/progression/spells/spell_widget.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "match/spells/owned_spell.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "meta/shop/currency_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void SpellWidget::Describe(engine::Description<SpellWidget>& d) {
    using D = SpellWidget;
    d.Base<ASpellWidget>()
        .Fields<&D::animator, &D::card, &D::levelTxt, &D::spellPointsTxt, &D::notUnlockableTxt, &D::unlockableTxt>()
        .Fields<&D::levelProgressBar, &D::unlockPurchaseableVisuals, &D::eventPoolVisuals>();
}

void SpellWidget::SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate) {
    spell = std::move(value);
    if (spell) {
        card->SetSpell(*spell->SpellDefinition());
        eventPoolVisuals->SetActive(spell->SpellDefinition()->theme == match::ESpellTheme::Event);
    }
    UpdateUI(forceUpdate);
}

void SpellWidget::UpdateUI(bool forceUpdate) {
    // SetSpell accepts null, and the widget may be enabled before it has a spell. In both cases
    // the visuals stay as they are.
    if (!spell) return;
    UpdateLevel();
    UpdateState();
    if (forceUpdate) levelProgressBar->ForceUpdate();
}

void SpellWidget::UpdateState() {
    using enum match::ESpellUnlockStates;
    const match::ESpellUnlockStates state = spell->GetUnlockState();
    // `spellUnlockLevel` counts areas from 0, but players see them counted from 1.
    if (state == NotUnlockable) {
        notUnlockableTxt->SetKey("label_notUnlockable_spellTree", spell->SpellSlotDefinition().spellUnlockLevel + 1);
    }
    if (state == NotReleased) notUnlockableTxt->SetKey("label_comingsoon_spellTree");
    if (state == Unlockable) {
        const bool isFromEvents = spell->UnlockPool() == match::ESpellUnlockPool::Event;
        unlockableTxt->SetKey(isFromEvents ? "label_eventUnlockable_spellTree" : "label_unlockable_spellTree");
    }
    unlockPurchaseableVisuals->SetActive(state == Unlockable &&
                                         GetService<UnlockTokenService>()->IsSpellUnlockPurchaseable(spell.get()));
    // The enum's numbers have to match the animator's integer. An unlocked spell gives 2, and the
    // bool adds 1 if it is in the active deck, which makes 3.
    animator->SetInteger("State", static_cast<int>(state) + spell->IsInActiveDeck());
    // Skips the transition to the state. The random time keeps the cards from moving in step.
    animator->Advance(engine::The<engine::Random>().Float(5, 6));
}

void SpellWidget::UpdateLevel() {
    const bool isLocked = spell->IsLocked();
    const match::SpellUpgradeCost* const cost = spell->GetUpgradeCost();
    const bool hasUpgrade = spell->HasUpgradeAvailable();
    // A missing cost means the maximum level only for a spell that isn't locked.
    animator->SetBool("IsMaxLevel", !isLocked && !cost);
    animator->SetBool("IsUpgradeable", hasUpgrade);
    // The cost is dereferenced only after `hasUpgrade`, which must therefore never be true without
    // a cost.
    animator->SetBool("IsPurchaseable",
                      hasUpgrade && GetService<CurrencyService>()->GetPlayerSoftCurrency() >= cost->softCurrency);
    if (isLocked) {
        levelTxt->SetText(ui::EmptyText());
        spellPointsTxt->SetText(ui::EmptyText());
        return levelProgressBar->SetProgress(0, false);
    }
    levelTxt->SetText(ui::LocalizedNumber(spell->Level()));
    if (cost)
        spellPointsTxt->SetKey("label_spellPoints_spellTree", ui::LocalizedNumber(spell->spellPoints),
                               cost->spellPoints);
    else
        spellPointsTxt->SetText(ui::LocalizedNumber(spell->spellPoints));
    // Points can pile up beyond the cost, so a progress of 1.5 is drawn as 1. Without a next level
    // the bar is full.
    levelProgressBar->SetProgress(cost ? std::min(spell->GetUpgradeProgress(), 1.0f) : 1, !cost);
}

}
