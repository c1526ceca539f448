#pragma once

#include "tutorial/grid_path_hints.h"
#include "tutorial/guided_ui_tutorial_step.h"

// What the scripts of the tutorial's matches have in common.
namespace quintara::tutorial {

struct TutorialDialogue;

bool IsMatchRunning();
bool IsCastingSpell();  // the local player

// Only the script moves the match: no wave comes by itself, the bot and the player have to wait. After the dialogue, a
// tap on a card explains nothing.
TutorialSteps BeginScriptedMatch(const TutorialDialogue* openingDialogue);

std::function<void()> ShowPath(GridPathAnimationVO path);
GuidedUi GridHint(std::string hint, GridPathAnimationVO path = {});  // until the player has cast a spell

// Lets the player cast the chain.
TutorialSteps AskForChain(GridPathAnimationVO path);

// One wave after another, with the same chain in each, until the opponent is beaten.
TutorialSteps FightToTheEnd(GridPathAnimationVO path);

}
