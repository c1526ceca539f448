/*
 * Writes decks to binary records and reads them back, including cards whose spell id the database
 * can't resolve. Reading turns such a card into a placeholder with a null spell that carries the
 * id, and writing takes the id from there. The other functions detect and drop cards by that null
 * spell.
 */
#include "match/spells/spell_card.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/spells/spell_database_service.h"

namespace quintara::match {

namespace {

// A card of a spell that this game doesn't know. It keeps the id, so that writing the record again doesn't change it.
struct UnknownSpellCard : SimpleSpellCard {
    UnknownSpellCard(int level, int cardId) : SimpleSpellCard(level, nullptr), cardId(cardId) {}
    int cardId;
};

}

static int IdOf(const ISpellCard& card) {
    if (card.SpellDefinition()) return card.SpellDefinition()->Id();
    // Only reached without a definition. A card that has neither a spell nor a stored id is
    // written as -1.
    const auto* unknown = dynamic_cast<const UnknownSpellCard*>(&card);
    return unknown ? unknown->cardId : -1;
}

static bool IsUnknown(const std::shared_ptr<ISpellCard>& card) { return !card->SpellDefinition(); }

void SpellCardDeck::Transfer(engine::ByteWriter& bytes, const SpellCardDeck& deck) {
    bytes.WriteCount(deck.Count());
    for (const auto& card : deck) bytes(IdOf(*card), card->Level());
}

void SpellCardDeck::Transfer(engine::ByteReader& bytes, SpellCardDeck& deck) {
    const auto spells = core::GlobalContext::GetService<SpellDatabaseService>();
    deck.Clear();
    for (std::size_t left = bytes.ReadCount(); left > 0; --left) {
        // Both numbers are read before the lookup, so an unknown id still leaves the reader at the
        // start of the next card.
        const int spellId = bytes.Read<int>();
        const int level = bytes.Read<int>();
        if (const SpellDefinition* spell = spells->GetSpell(spellId))
            deck.Add(level, spell);
        else
            deck.Add(std::make_shared<UnknownSpellCard>(level, spellId));
    }
}

bool SpellCardDeck::HasUnknownSpells() const { return std::ranges::any_of(Cards(), IsUnknown); }

void SpellCardDeck::RemoveUnknownSpells() {
    std::vector<Card> known;
    // The remaining cards keep their order.
    std::ranges::remove_copy_if(Cards(), std::back_inserter(known), IsUnknown);
    *this = SpellCardDeck(std::move(known));
}

}
