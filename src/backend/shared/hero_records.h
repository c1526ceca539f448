/*
 * Holds the records for heroes, their skins and their spells as plain data with default values. A
 * hero contains its spell tree by value, and the tree owns the spell slots and the decks, so
 * copying a hero copies the state below it too. The records for requests stand apart from this
 * tree and name their hero by a text id.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/description.h"

namespace quintara::backend {

struct BackendSkinIdFragmentPair {
    static void Describe(engine::Description<BackendSkinIdFragmentPair>& d);

    int skinId = 0;
    int fragments = 0;
};

struct BackendSpell {
    static void Describe(engine::Description<BackendSpell>& d);

    int spellSlotDefinitionId = 0;
    int spentSpellPoints = 0;
    int spellPoints = 0;
    int level = 0;  // 0 while the spell is locked
};

struct BackendSpellDeck {
    static void Describe(engine::Description<BackendSpellDeck>& d);

    // These are slot ids, whereas a BackendSpellCard names its spell by spellDefinitionId; both
    // are int, so the compiler does not catch a mix-up.
    std::vector<int> spellSlotDefinitionIds;
};

struct BackendSpellTree {
    static void Describe(engine::Description<BackendSpellTree>& d);

    std::string id;
    int spellTreeDefinitionId = 0;
    std::vector<BackendSpell> spellSlots;
    std::vector<BackendSpellDeck> spellDecks;
};

struct BackendHero {
    static void Describe(engine::Description<BackendHero>& d);

    std::string id;
    int heroDefinitionId = 0;
    int skinDefinitionId = 0;
    int level = 0;
    int xp = 0;
    int elo = 0;
    int skillElo = 0;
    bool active = false;
    int runes = 0;
    int keys = 0;
    int spellUnlockCounter = 0;
    int highestReachedRank = 0;
    std::vector<int> skinIds;
    // A list rather than a map: the type does not rule out two pairs with one skinId.
    std::vector<BackendSkinIdFragmentPair> skinIdToFragments;
    BackendSpellTree spellTree;
    std::vector<int> deckEmoteIds;
};

struct BackendSpellCard {
    static void Describe(engine::Description<BackendSpellCard>& d);

    int spellDefinitionId = 0;
    int level = 0;
};

struct BackendSpellConversionData {
    static void Describe(engine::Description<BackendSpellConversionData>& d);

    std::string heroId;
    int spellSlotDefinitionId = 0;
    int spellPoints = 0;
};

struct BackendBuySkinFragmentRequest {
    static void Describe(engine::Description<BackendBuySkinFragmentRequest>& d);

    std::string heroId;
    int skinId = 0;
    int amount = 0;
};

}
