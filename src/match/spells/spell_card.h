#pragma once

#include "core/collections/card_deck.h"
#include "engine/bytes.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

// A spell and its level, as used in decks, matches and records. Cards are equal if they have the same spell, whatever
// their levels.
class ISpellCard : public core::ICard {
public:
    virtual const match::SpellDefinition* SpellDefinition() const = 0;  // null if this game doesn't know the spell
    virtual int Level() const = 0;
    virtual void SetLevel(int level) = 0;

    friend bool operator==(const ISpellCard& a, const ISpellCard& b) {
        return a.SpellDefinition() && b.SpellDefinition() && *a.SpellDefinition() == *b.SpellDefinition();
    }
};

class SimpleSpellCard : public ISpellCard {
public:
    SimpleSpellCard(int level, const match::SpellDefinition* spellDefinition)
        : level(level),
          spellDefinition(spellDefinition) {}

    const match::SpellDefinition* SpellDefinition() const override { return spellDefinition; }
    int Level() const override { return level; }
    void SetLevel(int newLevel) override { level = newLevel; }

private:
    int level;
    const match::SpellDefinition* spellDefinition;
};

// The binary record has the number of cards, then the spell id and level of each.
class SpellCardDeck : public core::CardDeck<ISpellCard> {
public:
    using CardDeck::CardDeck;

    static void Transfer(engine::ByteWriter& bytes, const SpellCardDeck& deck);
    static void Transfer(engine::ByteReader& bytes, SpellCardDeck& deck);

    // A record from elsewhere may contain spells that don't exist here. Such a deck can't be used in a match.
    bool HasUnknownSpells() const;
    void RemoveUnknownSpells();

    void Add(int level, const SpellDefinition* spell) {
        CardDeck::Add(std::make_shared<SimpleSpellCard>(level, spell));
    }
    using CardDeck::Add;
};

}
