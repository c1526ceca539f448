/*
 * Introduces a match without guiding the player's casts: input, waves and pausing are held back
 * for the opening dialogue and then released. The bot is not paused by this script, unlike in
 * BeginScriptedMatch.
 */
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/levels/level_steps.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"

namespace quintara::tutorial {

TutorialSteps TutorialSequenceLevel5::GetTutorialSteps() const {
    TutorialSteps steps;
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Add<SetAutoWaveSpawningTutorialStep>(false);
    steps.Lock(MatchPause);
    steps.Add<SetGridSpellDetailsEnabledTutorialStep>(true);
    steps.Add(ShowDialogue(openingDialogue, &IsMatchRunning));
    steps.Add<ShowTutorialProgressTutorialStep>(showTutorialProgressTemplate, "tutorial_lvl5_title", 4);
    // Brings the first wave at once, before automatic spawning takes over.
    steps.Add<SpawnNextWaveTutorialStep>();
    steps.Add<SetAutoWaveSpawningTutorialStep>(true);
    steps.Add<SetPlayerInputAllowedTutorialStep>(true);
    steps.Unlock(MatchPause);
    return steps;
}

}
