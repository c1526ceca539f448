#pragma once

#include <map>

#include "core/messaging/binding.h"
#include "match/effects/spell_power.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class ManaMatchDefinition;

// The strength of a chain, by the modifiers of its cards and its owner at this moment.
class SpellCalculationService : public core::IService {
public:
    SpellPower GetSpellPower(const SpellChain& spellChain) const;

    // What a chain is worth to a bot; 0 for one that a spell does not lead.
    int GetPredictedSpellValue(const SpellChain& spellChain) const;
    int GetPredictedSpellValue(int castPower, int spellLevel, const SpellDefinition& spell) const;
};

// Keeps what the mana types look like in the match.
class ManaService : public core::IService {
public:
    const ManaMatchDefinition* GetMatchDefinition(const ManaDefinition* mana);

private:
    std::map<const ManaDefinition*, const ManaMatchDefinition*> matchDefinitions;
};

}
