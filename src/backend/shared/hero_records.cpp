/*
 * Ties the members of the hero, skin and spell records to their field names. A hero is the largest
 * record here and carries its spell tree and skin fragments as fields; the tree in turn has fields
 * for slots and decks. The small records at the end stand outside a hero and refer to spells,
 * slots and skins by id.
 */
#include "backend/shared/hero_records.h"

namespace quintara::backend {

using engine::Description;

void BackendSkinIdFragmentPair::Describe(Description<BackendSkinIdFragmentPair>& d) {
    d.Field<&BackendSkinIdFragmentPair::skinId>("skinId").Field<&BackendSkinIdFragmentPair::fragments>("fragments");
}

void BackendSpell::Describe(Description<BackendSpell>& d) {
    using D = BackendSpell;
    // The level is given beside the two point fields and is not worked out from them here.
    d.Field<&D::spellSlotDefinitionId>("spellSlotDefinitionId")
        .Field<&D::spentSpellPoints>("spentSpellPoints")
        .Field<&D::spellPoints>("spellPoints")
        .Field<&D::level>("level");
}

void BackendSpellDeck::Describe(Description<BackendSpellDeck>& d) {
    // A deck lists slot definition ids, so it refers to slots rather than holding spells.
    d.Field<&BackendSpellDeck::spellSlotDefinitionIds>("spellSlotDefinitionIds");
}

void BackendSpellTree::Describe(Description<BackendSpellTree>& d) {
    using D = BackendSpellTree;
    d.Field<&D::id>("id")
        .Field<&D::spellTreeDefinitionId>("spellTreeDefinitionId")
        .Field<&D::spellSlots>("spellSlots")
        .Field<&D::spellDecks>("spellDecks");
}

void BackendHero::Describe(Description<BackendHero>& d) {
    using D = BackendHero;
    // skinDefinitionId is given apart from skinIds, so changing one leaves the other as it is.
    d.Field<&D::id>("id")
        .Field<&D::heroDefinitionId>("heroDefinitionId")
        .Field<&D::skinDefinitionId>("skinDefinitionId")
        .Field<&D::level>("level")
        .Field<&D::xp>("xp")
        .Field<&D::elo>("elo")
        .Field<&D::skillElo>("skillElo")
        .Field<&D::active>("active")
        .Field<&D::runes>("runes")
        .Field<&D::keys>("keys")
        .Field<&D::spellUnlockCounter>("spellUnlockCounter")
        .Field<&D::highestReachedRank>("highestReachedRank")
        .Field<&D::skinIds>("skinIds")
        .Field<&D::skinIdToFragments>("skinIdToFragments")
        .Field<&D::spellTree>("spellTree")
        .Field<&D::deckEmoteIds>("deckEmoteIds");
}

void BackendSpellCard::Describe(Description<BackendSpellCard>& d) {
    // Goes by the spell's definition id, while BackendSpell goes by the slot's; the two are not
    // interchangeable.
    d.Field<&BackendSpellCard::spellDefinitionId>("spellDefinitionId").Field<&BackendSpellCard::level>("level");
}

void BackendSpellConversionData::Describe(Description<BackendSpellConversionData>& d) {
    using D = BackendSpellConversionData;
    // Names the hero as well as the slot, as this record is not nested in a hero.
    d.Field<&D::heroId>("heroId")
        .Field<&D::spellSlotDefinitionId>("spellSlotDefinitionId")
        .Field<&D::spellPoints>("spellPoints");
}

void BackendBuySkinFragmentRequest::Describe(Description<BackendBuySkinFragmentRequest>& d) {
    using D = BackendBuySkinFragmentRequest;
    d.Field<&D::heroId>("heroId").Field<&D::skinId>("skinId").Field<&D::amount>("amount");
}

}
