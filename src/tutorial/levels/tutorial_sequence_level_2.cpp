/*
 * Builds a match in which the player casts three guided chains and then repeats a short one until
 * the opponent is killed. Each guided turn spawns a wave, waits, shows a path with a hint that
 * ends on a cast, turns input off and waits for the damage. The script gives the bot no cells and
 * does not lift its pause, so the player learns without being struck.
 */
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/levels/level_steps.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/match_wait_steps.h"

namespace quintara::tutorial {

void ATutorialSequenceLevel::Describe(engine::Description<ATutorialSequenceLevel>& d) {
    using D = ATutorialSequenceLevel;
    d.Base<ATutorialSequenceDefinition>().Fields<&D::openingDialogue, &D::showTutorialProgressTemplate>();
}

TutorialSteps TutorialSequenceLevel2::GetTutorialSteps() const {
    static const app::AssetReference notice("tutorial/notice");
    TutorialSteps steps = BeginScriptedMatch(openingDialogue);
    steps.Add<ShowTutorialProgressTutorialStep>(showTutorialProgressTemplate, "tutorial_lvl2_title", 1);
    steps.Wait(0.5f);
    steps.Add<SetLevelUpAnimationEnabledTutorialStep>(false);
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_lvl2_hint1", .targets = {"Interface/Opponent/Character"}, .contextPanel = notice});
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);

    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    // Here the hint itself shows the path when it opens; the later turns show theirs in a separate
    // step just before the hint.
    steps.Add<GuidedUiTutorialStep>(GridHint("tutorial_lvl2_hint2", {{{1, 1}, {2, 1}, {2, 0}}, 1, 5}));
    steps.Add<HideGridPathTutorialStep>();
    // Turned off before the wait, so that a second chain cannot be started while the first spell
    // is still on its way.
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Add<WaitForPlayerDamagedTutorialStep>(false);

    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Do(ShowPath({{{0, 0}, {0, 1}, {1, 1}, {2, 1}, {2, 0}}, 1, 2}));
    steps.Add<GuidedUiTutorialStep>(GridHint("tutorial_lvl2_hint3"));
    steps.Add<HideGridPathTutorialStep>();
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Add<WaitForPlayerDamagedTutorialStep>(false);
    steps.Wait(0.5f);

    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Do(ShowPath({{{3, 2}, {3, 1}, {3, 0}}, 1, 0.5f}));
    steps.Add<GuidedUiTutorialStep>(GridHint("tutorial_lvl2_hint5"));
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Add<WaitForPlayerDamagedTutorialStep>(false);
    steps.Wait(1);
    // The same two cells are asked for in every round, so each further wave must allow this chain.
    steps.Add(FightToTheEnd({{{0, 0}, {0, 1}}, 1, 3}));
    return steps;
}

}
