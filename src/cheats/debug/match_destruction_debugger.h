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

// Tests what happens when an opponent's effect destroys a card of the current chain. It changes the local player's
// grid, so it does nothing if another device takes part in the match.
class MatchDestructionDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MatchDestructionDebugger>& d);

    void RespawnScenario();  // fills the grid with the cards for the test
    void ExecuteTest();

    static bool CanChangeMatch();  // logs the reason if it returns false

    // Casts a spell as if a chain of this length had been locked in.
    static void ActivateSpell(match::QuintaraPlayer* target, const match::SpellDefinition& spell, int chainLength,
                              int level);
    void CastSpell();  // casts `castSpell` for the local player
    void TurnGridsOver();

private:
    void DestroyArc(match::GridEntry* fireArc);

    // Both spells must have the mana type `chainMana`.
    const match::ManaDefinition* otherMana = nullptr;
    const match::ManaDefinition* chainMana = nullptr;
    const match::SpellDefinition* destroyedSpell = nullptr;
    const match::SpellDefinition* castSpell = nullptr;
    int chainLength = 3, level = 1;
};

}
