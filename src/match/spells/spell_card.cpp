#include "match/spells/contracts/spell_card.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "match/spells/contracts/spell_database_service.h"

namespace quintara::match {

static bool IsUnknown(const std::shared_ptr<ISpellCard>& card) { return !card->SpellDefinition(); }

void SpellCardDeck::Transfer(engine::ByteWriter& bytes, const SpellCardDeck& deck) {
    bytes.WriteCount(deck.Count());
    for (const auto& card : deck) bytes(IsUnknown(card) ? -1 : card->SpellDefinition()->Id(), card->Level());
}

void SpellCardDeck::Transfer(engine::ByteReader& bytes, SpellCardDeck& deck) {
    const auto spells = core::GlobalContext::GetService<SpellDatabaseService>();
    deck.Clear();
    for (std::size_t left = bytes.ReadCount(); left > 0; --left) {
        const int spellId = bytes.Read<int>();
        deck.Add(bytes.Read<int>(), spells->GetSpell(spellId));
    }
}

bool SpellCardDeck::HasUnknownSpells() const { return std::ranges::any_of(Cards(), IsUnknown); }

void SpellCardDeck::RemoveUnknownSpells() {
    std::vector<Card> known;
    std::ranges::remove_copy_if(Cards(), std::back_inserter(known), IsUnknown);
    *this = SpellCardDeck(std::move(known));
}

}
