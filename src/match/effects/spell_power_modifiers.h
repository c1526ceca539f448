#pragma once

#include "app/context/definition.h"
#include "match/effects/spell_power.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class SpellEntryAttachment;

// A modifier that belongs to a spell, and applies to each of its cards. It only modifies the total power of the chain.
class ASpellPowerModifierDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<ASpellPowerModifierDefinition>& d) { d.Base<ADefinition>(); }

    ISpellPowerModifier* GetModifier(const SpellEntryAttachment& card) const;  // creates a new one
    bool HasMade(const ISpellPowerModifier& modifier) const;  // also true for other definitions of the same class

    virtual SpellPowerModificationResult ModifyTotalSpellPower(const SpellEntryAttachment& card,
                                                               const SpellChain& chain, int totalSpellPower,
                                                               int unmodifiedTotalSpellPower) const = 0;
};

// Adds the base power of the chain's first card. All spell and mana cards have this modifier, so longer chains are
// stronger.
class DefaultSpellPowerModifier : public ISpellPowerModifier {
public:
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;
};

// The power that a token adds to its chain, besides counting as one of its cards.
class BonusManaSpellPowerModifier : public ISpellPowerModifier {
public:
    explicit BonusManaSpellPowerModifier(int bonusManaCards) : bonusManaCards(bonusManaCards) {}
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;

private:
    int bonusManaCards;
};

class FixedSpellPowerModifier : public ISpellPowerModifier {
public:
    FixedSpellPowerModifier(int fixedModifier, int elementModifier, const MetaInformation* meta = nullptr)
        : fixedModifier(fixedModifier),
          elementModifier(elementModifier),
          meta(meta) {}
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    bool IsManaFilterMatch(const SpellChain& chain) const;  // true if the chain doesn't begin with a spell

    int fixedModifier;
    int elementModifier;          // for each card of the chain
    const MetaInformation* meta;  // the tags that the spell needs, or null
};

class MultiplierSpellPowerModifier : public ISpellPowerModifier {
public:
    MultiplierSpellPowerModifier(int multiplier, int divisor = 1, int cap = -1, const MetaInformation* meta = nullptr)
        : multiplier(multiplier),
          divisor(divisor),
          cap(cap),
          meta(meta) {}
    void SetTokenLevel(int level) { tokenLevel = level; }  // from level 1 on, the cap grows with the level
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    int multiplier, divisor;
    int cap;  // the limit of the increase; below 1: none
    const MetaInformation* meta;
    int tokenLevel = -1;
};

// A modifier of players, for all their chains.
class FixedTokenSpellPowerModifier : public ISpellPowerModifier {
public:
    explicit FixedTokenSpellPowerModifier(int modifier) : modifier(modifier) {}
    int Modifier() const { return modifier; }
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    int modifier;  // added for each card of the chain
};

class DivideSpellPowerModifier : public ISpellPowerModifier {
public:
    explicit DivideSpellPowerModifier(int divisor) : divisor(divisor) {}
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    int divisor;
};

class EnhancedSpellPowerModifier : public ISpellPowerModifier {
public:
    struct Settings {
        int multiplier = 1, divisor = 1;
        int modifier = 0;                       // for each card of the chain
        const MetaInformation* meta = nullptr;  // the tags that the spell needs, or null
    };
    explicit EnhancedSpellPowerModifier(const Settings& settings) : settings(settings) {}
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;

private:
    Settings settings;
};

}
