#pragma once

#include "engine/component.h"

namespace quintara::match {
class AGridEntryAttachment;
class GridEntry;
class ManaDefinition;
class QuintaraPlayer;
class SpellDefinition;
}

namespace quintara::cheats {

// Replays what happens when an opponent's effect destroys a card that is part of a selection. It changes the local
// player's grid, and so does nothing in a match that another device plays, too.
class MatchDestructionDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MatchDestructionDebugger>& d);

    void RespawnScenario();  // fills the grid with the cards of the test
    void ExecuteTest();

    static bool CanChangeMatch();  // logs why not

    // Casts a spell as if it came from a chain of that length.
    static void ActivateSpell(match::QuintaraPlayer* target, const match::SpellDefinition& spell, int chainLength,
                              int level);
    void CastSpell();  // the second one, for the local player
    void TurnGridsOver();

private:
    void DestroyArc(match::GridEntry* fireArc);

    // Both spells are of the chain's mana type.
    const match::ManaDefinition* otherMana = nullptr;
    const match::ManaDefinition* chainMana = nullptr;
    const match::SpellDefinition* destroyedSpell = nullptr;
    const match::SpellDefinition* castSpell = nullptr;
    int chainLength = 3, level = 1;
};

}
