#pragma once

#include "core/collections/card_deck.h"
#include "engine/bytes.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

// A spell at a level: what decks, matches and records exchange. Cards of one spell are equal, whatever their levels.
class ISpellCard : public core::ICard {
public:
    virtual const match::SpellDefinition* SpellDefinition() const = 0;  // null for one that this game doesn't know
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

// As bytes: the number of cards, then of each the spell's id and its level.
class SpellCardDeck : public core::CardDeck<ISpellCard> {
public:
    using CardDeck::CardDeck;

    static void Transfer(engine::ByteWriter& bytes, const SpellCardDeck& deck);
    static void Transfer(engine::ByteReader& bytes, SpellCardDeck& deck);

    // Records of others may name spells that are gone or never were. No match is played with such a deck.
    bool HasUnknownSpells() const;
    void RemoveUnknownSpells();

    void Add(int level, const SpellDefinition* spell) {
        CardDeck::Add(std::make_shared<SimpleSpellCard>(level, spell));
    }
    using CardDeck::Add;
};

}
