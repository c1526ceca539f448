#pragma once

#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::match {
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::tutorial {

// Teaches the player to upgrade a spell for the first time, and sends him into the next match.
struct MainMenuTutorialUpgradeSpell : AMainMenuTutorialSequenceDefinition {
    static void Describe(engine::Description<MainMenuTutorialUpgradeSpell>& d);
    // Whether the active hero has a spell that the player can upgrade now. Null stands for any hero and any spell.
    static bool CanUpgradeSpell(const match::SpellDefinition* spell, const player::CharacterDefinition* hero);

    bool IsReadyToStart() const override;
    bool CanBeSkipped() const override;  // there is an upgraded spell already
    TutorialSteps GetTutorialSteps() const override;

    const TutorialDialogue* openingDialogue = nullptr;
    const TutorialDialogue* closingDialogue = nullptr;
    const player::CharacterDefinition* hero = nullptr;
    const match::SpellDefinition* spell = nullptr;
};

}
