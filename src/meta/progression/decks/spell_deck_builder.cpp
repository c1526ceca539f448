/*
 * Checks a foreign deck against a hero's spell tree and copies it slot by slot. IsDeckCopyable
 * counts the unlocked spells but does not check that the deck is valid; BuildDeck checks validity
 * but not that count, so callers need both.
 */
#include "meta/progression/decks/spell_deck_builder.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "match/spells/owned_spell.h"
#include "player/hero_spell_tree.h"

namespace quintara::meta::SpellDeckBuilder {

bool IsValidHeroDeck(const match::SpellTreeDefinition& spellTree, const match::SpellCardDeck& deck) {
    const auto isOfTree = [&](const auto& card) {
        // Tests for a missing definition first, since HasSpell takes a reference.
        return card->SpellDefinition() && spellTree.HasSpell(*card->SpellDefinition());
    };
    return deck.Count() == std::ssize(backend::rules::DeckCategories(spellTree)) && std::ranges::all_of(deck, isOfTree);
}

int GetAvailableSpellCount(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck) {
    return static_cast<int>(std::ranges::count_if(deck, [&](const auto& card) {
        const auto* const own = card->SpellDefinition() ? spellTree.GetSpell(card->SpellDefinition()) : nullptr;
        return own && !own->IsLocked();
    }));
}

bool IsDeckCopyable(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck) {
    // With a minimum of 5, a deck with 4 unlocked spells is refused and one with 5 is accepted.
    return GetAvailableSpellCount(spellTree, deck) >= MinRequiredSpells;
}

bool BuildDeck(player::HeroSpellDeck& target, const match::SpellCardDeck& source) {
    const player::HeroSpellTree& spellTree = target.SpellTree();
    // Must come before the loop, which dereferences the result of GetSpell for each card and would
    // otherwise meet spells that are not in the tree.
    if (!IsValidHeroDeck(*spellTree.SpellTreeDefinition(), source)) {
        core::Logger<"SpellDeckBuilder">().LogDebug("Not a deck of this hero!");
        return false;
    }
    for (int i = 0; i < target.SlotCount(); ++i) {
        target.AssignSpellToSlot(i, *spellTree.GetSpell(source.GetCard(i)->SpellDefinition()));
    }
    return true;
}

}
