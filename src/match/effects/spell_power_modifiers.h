#pragma once

#include "app/context/definition.h"
#include "match/effects/spell_power.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class SpellEntryAttachment;

// A modifier that belongs to a spell, and lies on each of its cards. It works on the sum of the chain only.
class ASpellPowerModifierDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<ASpellPowerModifierDefinition>& d) { d.Base<ADefinition>(); }

    ISpellPowerModifier* GetModifier(const SpellEntryAttachment& card) const;  // a new one
    bool HasMade(const ISpellPowerModifier& modifier) const;  // this definition, or another one of its class

    virtual SpellPowerModificationResult ModifyTotalSpellPower(const SpellEntryAttachment& card,
                                                               const SpellChain& chain, int totalSpellPower,
                                                               int unmodifiedTotalSpellPower) const = 0;
};

// Adds the base power of the chain's first card. Each spell and mana card has one, so longer chains are stronger.
class DefaultSpellPowerModifier : public ISpellPowerModifier {
public:
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;
};

// What tokens add to the chain that they are part of. They count as a card of the chain, too.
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
    bool IsManaFilterMatch(const SpellChain& chain) const;  // chains without a leading spell pass

    int fixedModifier;
    int elementModifier;          // for each card of the chain
    const MetaInformation* meta;  // of the spell, or none
};

class MultiplierSpellPowerModifier : public ISpellPowerModifier {
public:
    MultiplierSpellPowerModifier(int multiplier, int divisor = 1, int cap = -1, const MetaInformation* meta = nullptr)
        : multiplier(multiplier),
          divisor(divisor),
          cap(cap),
          meta(meta) {}
    void SetTokenLevel(int level) { tokenLevel = level; }  // from 1 on, the cap grows with it
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    int multiplier, divisor;
    int cap;  // of what is gained; below 1 there is none
    const MetaInformation* meta;
    int tokenLevel = -1;
};

// Held by players, for all their chains.
class FixedTokenSpellPowerModifier : public ISpellPowerModifier {
public:
    explicit FixedTokenSpellPowerModifier(int modifier) : modifier(modifier) {}
    int Modifier() const { return modifier; }
    SpellPowerModificationResult ModifyTotalSpellPower(const SpellChain& chain, int totalSpellPower,
                                                       int unmodifiedTotalSpellPower) const override;

private:
    int modifier;  // for each card of the chain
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
        const MetaInformation* meta = nullptr;  // of the spell, or none
    };
    explicit EnhancedSpellPowerModifier(const Settings& settings) : settings(settings) {}
    SpellPowerModificationResult ModifySpellPower(const SpellChain& chain, int spellPower) const override;

private:
    Settings settings;
};

}
