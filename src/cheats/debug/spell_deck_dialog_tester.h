/*
 * Two of the test calls go through Show, so they share the hero, its level and isBossBot, and
 * differ only in the spells and the card level.
 */
#pragma once

#include <vector>

#include "engine/component.h"

namespace quintara::match {
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::cheats {

// For developers: opens the dialog with an authored deck.
class SpellDeckDialogTester : public engine::Component {
public:
    static void Describe(engine::Description<SpellDeckDialogTester>& d);

    void TestIt() { Show(spells, spellLevel); }
    void TestWithDefaultDeck() { Show(DefaultSpells(), 1); }
    // Replaces the authored spells, so the default deck can be edited and then shown with TestIt.
    void CopyDeck() { spells = DefaultSpells(); }
    void TestInvalidDeck();

private:
    using Spells = std::vector<const match::SpellDefinition*>;

    Spells DefaultSpells() const;  // those of a new hero
    void Show(const Spells& shown, int level) const;

    // Must be set for each call but TestInvalidDeck.
    const player::CharacterDefinition* hero = nullptr;
    int heroLevel = 1, spellLevel = 1;
    bool isBossBot = false;
    Spells spells;
};

}
