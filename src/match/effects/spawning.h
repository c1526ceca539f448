#pragma once

#include <vector>

#include "match/grid/grid_entry.h"
#include "match/spells/spell_cast.h"

// Spawn new cards for all targets of a cast. If no cell is given, or too few, the grid chooses.
namespace quintara::match {

class SpellDefinition;
class TokenDefinition;

using Cells = std::vector<GridCoordinates>;
Cells CellsOf(const std::vector<GridEntry*>& entries);

// Each target gets `count` cards of one mana type, which is drawn for each target.
void SpawnManaCards(const SpellCastVO& cast, const std::vector<const ManaDefinition*>& manaTypes, int count,
                    ESpawnSources source, const Cells& cells = {});

// Each target gets one of the spells, which is drawn for each target. It has the level of the cast.
struct SpellSpawn {
    ESpawnSources source = ESpawnSources::Effect;
    GridCoordinates cell = GridCoordinates::Undefined;
    bool forceLevelDisplay = true;
    int levelDelta = 0;
};
void SpawnSpell(const SpellCastVO& cast, const std::vector<const SpellDefinition*>& spells, const SpellSpawn& how);

void SpawnTokens(const SpellCastVO& cast, const TokenDefinition* token, int count, ESpawnSources source,
                 GridCoordinates cell = GridCoordinates::Undefined);

}
