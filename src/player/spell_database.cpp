/*
 * Names the fields of the spell database and of authored decks for the engine's data handling.
 */
#include "player/spell_database.h"

#include "match/players/mana_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/token_definition.h"

namespace quintara::player {

void SpellDatabase::Describe(engine::Description<SpellDatabase>& d) {
    using D = SpellDatabase;
    d.Fields<&D::spells, &D::manaDefinitions, &D::tokens, &D::spellCategories, &D::highestCategoryLevel>();
}

// The key is spelled "Scrolls", unlike the member, and has to match the authored data.
void SerializedDeck::Describe(engine::Description<SerializedDeck>& d) { d.Field<&SerializedDeck::scrolls>("Scrolls"); }

}
