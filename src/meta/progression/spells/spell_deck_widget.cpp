/*
 * Shows a hero's deck in a set of slots, with shop marks, the hero's emblem and highlights for the
 * category that is being assigned. SetDeck hands the spells to the slots and then redraws them
 * all; UpdateUI and UpdateSlot redraw from the spells that the slots already hold. ShowSlots
 * starts an animation, and entering "Idle" at its end fires OnSlotsShown. Clicks pass from a slot
 * through this widget to spellSelectedCallback.
 */
#include "meta/progression/spells/spell_deck_widget.h"

#include <limits>

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/spell_deck_slot_card_widget.h"
#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/scene/list_access.h"

namespace quintara::meta {

void SpellDeckSlotWidget::Describe(engine::Description<SpellDeckSlotWidget>& d) {
    using D = SpellDeckSlotWidget;
    d.Base<AWidget>()
        .Fields<&D::assignableVisuals, &D::notAssignableVisuals, &D::shopWidget, &D::card, &D::clickArea>();
}

void SpellDeckSlotWidget::InitializeWidget() {
    clickArea->OnClick.Add(engine::Bind(this, [this] { clickCallback(*this); }));
    shopWidget->SetInteractable(false);
}

const match::SpellCategoryDefinition* SpellDeckSlotWidget::Category() const {
    return spell ? spell->SpellDefinition()->category : nullptr;
}

// Without forceUpdate the card and the shop mark stay as they were until UpdateUI runs; SetDeck
// uses this to draw each slot once.
void SpellDeckSlotWidget::SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate) {
    spell = std::move(value);
    if (forceUpdate) UpdateUI();
}

void SpellDeckSlotWidget::UpdateUI() {
    const auto shop = core::GlobalContext::GetService<ShopContentService>();
    // The null check comes first, as an empty slot has no spell to ask the shop about.
    shopWidget->SetVisible(spell && shop->IsSpellPurchaseable(*spell), true);
    card->Object().SetActive(spell != nullptr);
    card->SetSpell(spell, false);
}

void SpellDeckSlotWidget::Highlight(const match::SpellCategoryDefinition& category) {
    // An empty slot has a null category and so counts as not assignable.
    const bool isAssignable = Category() == &category;
    assignableVisuals->SetActive(isAssignable);
    notAssignableVisuals->SetActive(!isAssignable);
}

void SpellDeckSlotWidget::ClearHighlight() {
    assignableVisuals->SetActive(false);
    notAssignableVisuals->SetActive(false);
}

void SpellDeckWidget::Describe(engine::Description<SpellDeckWidget>& d) {
    using D = SpellDeckWidget;
    d.Base<AWidget>().Fields<&D::animator, &D::spellSlots, &D::heroEmblem>();
}

void SpellDeckWidget::InitializeWidget() {
    const auto tellSpell =
        engine::Bind(this, [this](SpellDeckSlotWidget& slot) { spellSelectedCallback(slot.Spell()); });
    for (const auto& slot : spellSlots) slot->SetClickCallback(tellSpell);
    AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "Idle",
                     engine::Bind(this, [this] { OnSlotsShown(); }));
}

void SpellDeckWidget::SetDeck(player::HeroSpellDeck& newDeck) {
    deck = &newDeck;
    const app::AssetReference& emblem = deck->SpellTree().owner->Definition().details.emblemReference;
    heroEmblem->Object().SetActive(emblem.IsSet());
    // Without an emblem the image is cleared as well as hidden, so that the last hero's emblem
    // isn't carried over.
    if (emblem.IsSet())
        heroEmblem->SetMainAsset(emblem);
    else
        heroEmblem->Clear();
    const auto& slots = deck->DeckSlots();
    // Stops at the shorter of the two lists: 8 deck slots and 6 widgets fill 6 widgets.
    for (std::size_t i = 0; i < std::min(slots.size(), spellSlots.size()); ++i) {
        spellSlots[i]->SetSpell(slots[i].spell, false);
    }
    UpdateUI();
}

void SpellDeckWidget::ShowSlots(EShowTypes type) {
    animator->Advance(0);  // a new animator first enters "Idle", which must not end this animation
    animator->SetBool("SlotsVisible", true);
    // The animator gets -1, 0 or 1 for FromBottom, Centered and FromTop.
    animator->SetInteger("ShowType", static_cast<int>(type));
    animator->SetTrigger("ShowSlots");
}

void SpellDeckWidget::HideSlots() {
    animator->SetBool("SlotsVisible", false);
    // The smallest positive float gives the animator a step that takes practically no time, so it
    // acts on the bool now and not at its next regular update.
    animator->Advance(std::numeric_limits<float>::denorm_min());
}

void SpellDeckWidget::UpdateUI() {
    for (const auto& slot : spellSlots) slot->UpdateUI();
}

void SpellDeckWidget::UpdateSlot(const match::SpellVO& spell) {
    if (SpellDeckSlotWidget* const slot = GetSlotWidget(spell)) slot->UpdateUI();
}

SpellDeckSlotWidget* SpellDeckWidget::GetSlot(int index) const { return toolbox::GetSafe(spellSlots, index).Get(); }

SpellDeckSlotWidget* SpellDeckWidget::GetSlotWidget(const match::SpellVO& spell) const {
    // Compares addresses. Empty slots hold null, which can't equal the address of a spell, so they
    // need no check.
    const auto found =
        std::ranges::find_if(spellSlots, [&](const auto& slot) { return slot->Spell().get() == &spell; });
    return found == spellSlots.end() ? nullptr : found->Get();
}

void SpellDeckWidget::HighlightSlots(const match::SpellCategoryDefinition& category) {
    for (const auto& slot : spellSlots) slot->Highlight(category);
}

void SpellDeckWidget::ClearHighlight() {
    for (const auto& slot : spellSlots) slot->ClearHighlight();
}

}
