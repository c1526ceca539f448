#pragma once

#include "tutorial/grid_path_hints.h"
#include "tutorial/guided_ui_tutorial_step.h"

// Helpers for the scripts of the tutorial's matches.
namespace quintara::tutorial {

struct TutorialDialogue;

bool IsMatchRunning();
bool IsCastingSpell();  // of the local player

// Starts a match in which only the script acts: waves do not come by themselves, and the bot and the player are paused.
// After the dialogue, tapping a card no longer shows its explanation.
TutorialSteps BeginScriptedMatch(const TutorialDialogue* openingDialogue);

std::function<void()> ShowPath(GridPathAnimationVO path);
GuidedUi GridHint(std::string hint, GridPathAnimationVO path = {});  // ends when the player has cast a spell

// Asks the player to cast this chain.
TutorialSteps AskForChain(GridPathAnimationVO path);

// Spawns one wave after another and asks for the same chain in each, until the opponent is defeated.
TutorialSteps FightToTheEnd(GridPathAnimationVO path);

}
