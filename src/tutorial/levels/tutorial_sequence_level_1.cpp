/*
 * Scripts a match as a fixed exchange of blows. After BeginScriptedMatch, each section spawns a
 * wave, pauses, and asks the player for a chain; in the later sections the bot is then fed its own
 * cells. Waiting for damage or a block keeps a section from starting before the last blow has
 * landed. The chains are fixed coordinates, so they depend on what the scripted waves put on the
 * grid.
 */
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/levels/level_steps.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/match_wait_steps.h"

namespace quintara::tutorial {

void TutorialSequenceLevel1::Describe(engine::Description<TutorialSequenceLevel1>& d) {
    using D = TutorialSequenceLevel1;
    d.Base<ATutorialSequenceDefinition>().Fields<&D::openingDialogue, &D::finalDialogue>();
}

TutorialSteps TutorialSequenceLevel1::GetTutorialSteps() const {
    TutorialSteps steps = BeginScriptedMatch(openingDialogue);

    // An attack.
    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(2);
    steps.Add<SetLevelUpAnimationEnabledTutorialStep>(false);
    steps.Add(AskForChain({{{1, 1}, {1, 0}, {2, 0}, {3, 0}, {3, 1}}}));
    // The flag is false after the player's own attack and true further down, where the bot
    // strikes.
    steps.Add<WaitForPlayerDamagedTutorialStep>(false);
    steps.Wait(1);

    // A shield, in time for the opponent's attack.
    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Add(AskForChain({{{1, 0}, {1, 1}}}));
    steps.Add<BotInputTutorialStep>(0.0f, BotInputTutorialStep::Cells{{1, 1}, {1, 0}, {2, 0}});
    steps.Add<WaitForBlockTutorialStep>(true);

    // The opponent strikes back with nearly all of his cards.
    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1);
    steps.Add(AskForChain({{{0, 0}, {1, 0}, {2, 0}, {2, 1}}}));
    // The chain before this left input on; it is turned off so that the player cannot act during
    // the bot's long turn.
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    // The twelve cells form one unbroken path, each next to the one before it, from {3, 0} to {0,
    // 0}.
    steps.Add<BotInputTutorialStep>(
        0.025f, BotInputTutorialStep::Cells{
                    {3, 0}, {3, 1}, {3, 2}, {3, 3}, {2, 3}, {2, 2}, {2, 1}, {2, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}});
    steps.Add<WaitForPlayerDamagedTutorialStep>(true);
    steps.Wait(1.5f);
    steps.Add(ShowDialogue(finalDialogue));

    // And the player finishes him.
    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Add(AskForChain({{{0, 0}, {0, 1}}}));
    steps.Add<BotInputTutorialStep>(0.25f, BotInputTutorialStep::Cells{{1, 0}, {0, 0}, {0, 1}});
    steps.Add<WaitForPlayerDamagedTutorialStep>(true);
    steps.Add(FightToTheEnd({{{0, 0}, {1, 0}, {2, 0}, {3, 0}}}));
    // Reached only once the opponent is killed, and undoes the setting made in BeginScriptedMatch.
    steps.Add<SetGridSpellDetailsEnabledTutorialStep>(true);
    return steps;
}

}
