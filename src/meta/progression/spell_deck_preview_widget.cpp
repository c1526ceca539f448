/*
 * Fills a row of icon slots from a spell deck and passes on clicks. SortedCards drops unusable
 * cards and orders the rest, SetDeck fits that list to the number of slots, and each slot shows
 * its card or hides itself.
 */
#include "meta/progression/spell_deck_preview_widget.h"

#include <algorithm>

#include "match/spells/spell_category_definition.h"

namespace quintara::meta {

void SpellDeckPreviewSlot::Describe(engine::Description<SpellDeckPreviewSlot>& d) {
    d.Base<Component>().Fields<&SpellDeckPreviewSlot::clickArea, &SpellDeckPreviewSlot::icon>();
}

void SpellDeckPreviewSlot::OnCreated() {
    // The lambda reads the card and the callback at the time of the click, so both may be set or
    // replaced after this.
    clickArea->OnClick.Add(engine::Bind(this, [this] { clickCallback(spellCard); }));
}

void SpellDeckPreviewSlot::SetSpell(std::shared_ptr<match::ISpellCard> card) {
    spellCard = std::move(card);
    icon->SetSprite(spellCard ? spellCard->SpellDefinition()->visuals.icon : engine::Sprite());
    Object().SetActive(spellCard != nullptr);
}

void SpellDeckPreviewWidget::Describe(engine::Description<SpellDeckPreviewWidget>& d) {
    d.Base<Component>().Fields<&SpellDeckPreviewWidget::spellSlots>();
}

std::vector<std::shared_ptr<match::ISpellCard>> SortedCards(const match::SpellCardDeck& deck) {
    auto cards = deck.Cards();
    std::erase_if(cards, [](const auto& card) { return !card || !card->SpellDefinition(); });
    std::ranges::stable_sort(cards, {}, [](const auto& card) {
        // Equal category levels fall back to the definition's id, so the same deck gives the same
        // order whatever order its cards came in.
        return std::pair(card->SpellDefinition()->category->level, card->SpellDefinition()->Id());
    });
    return cards;
}

void SpellDeckPreviewWidget::SetDeck(const match::SpellCardDeck& deck) {
    auto cards = SortedCards(deck);
    // Exactly one entry per slot: with 6 slots, 4 cards gain two nulls that hide the last slots,
    // and of 8 cards the last two are dropped.
    cards.resize(spellSlots.size());
    for (std::size_t i = 0; i < cards.size(); ++i) spellSlots[i]->SetSpell(cards[i]);
}

void SpellDeckPreviewWidget::SetClickCallback(const SpellCardCallback& callback) {
    for (const auto& slot : spellSlots) slot->SetClickCallback(callback);
}

}
