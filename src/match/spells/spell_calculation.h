#pragma once

#include <map>

#include "core/messaging/binding.h"
#include "match/effects/spell_power.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class ManaMatchDefinition;

// Calculates the power of a chain from the current modifiers of its cards and its owner.
class SpellCalculationService : public core::IService {
public:
    SpellPower GetSpellPower(const SpellChain& spellChain) const;

    // Estimates the value of a chain for bots; 0 if the first card is not a spell.
    int GetPredictedSpellValue(const SpellChain& spellChain) const;
    int GetPredictedSpellValue(int castPower, int spellLevel, const SpellDefinition& spell) const;
};

// Looks up how mana types look in the match, and caches the result.
class ManaService : public core::IService {
public:
    const ManaMatchDefinition* GetMatchDefinition(const ManaDefinition* mana);

private:
    std::map<const ManaDefinition*, const ManaMatchDefinition*> matchDefinitions;
};

}
