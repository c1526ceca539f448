/*
 * Builds the step sequences shared by the scripts of the matches. BeginScriptedMatch takes control
 * of waves, bot and input, and the scripts then give the player single turns through AskForChain
 * or GridHint. FightToTheEnd closes a match by repeating one such turn until the opponent is
 * killed. The functions return lists or callbacks that act only when the tutorial runs them.
 */
#include "tutorial/levels/level_steps.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_state_model.h"
#include "match/players/player_model.h"
#include "match/spells/cast_queue.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/match_wait_steps.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

bool IsMatchRunning() { return GetModel<match::MatchStateModel>()->isMatchRunning; }

bool IsCastingSpell() {
    return GetModel<match::MatchCastModel>()->IsCastingSpell(GetService<match::PlayerService>()->GetLocalPlayer());
}

TutorialSteps BeginScriptedMatch(const TutorialDialogue* openingDialogue) {
    TutorialSteps steps;
    steps.Add<SetAutoWaveSpawningTutorialStep>(false);
    steps.Add<SetBotPauseTutorialStep>(true);
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Add(ShowDialogue(openingDialogue, &IsMatchRunning));
    steps.Add<WaitForMatchStartTutorialStep>();
    steps.Add<SetGridSpellDetailsEnabledTutorialStep>(false);
    return steps;
}

std::function<void()> ShowPath(GridPathAnimationVO path) {
    // The callback owns its copy of the path, so it can run after the caller's path is gone, and
    // more than once.
    return [path = std::move(path)] { GetSignal<ShowGridPathSignal>().Dispatch(path); };
}

GuidedUi GridHint(std::string hint, GridPathAnimationVO path) {
    GuidedUi ui{.hint = std::move(hint), .userActionValid = IsCastingSpell, .inputDelay = 0.25f};
    // Without a path onOpen stays unset, and a caller can assign its own.
    if (!path.coordinates.empty()) ui.onOpen = [show = ShowPath(std::move(path))](TutorialController&) { show(); };
    return ui;
}

TutorialSteps AskForChain(GridPathAnimationVO path) {
    TutorialSteps steps;
    steps.Add<SetPlayerInputAllowedTutorialStep>(true);
    steps.Add<ShowGridArrowTutorialStep>(std::move(path));
    steps.Add<WaitForCastingTutorialStep>();
    return steps;
}

// The list is taken by value because the coroutine is suspended between steps and needs it to
// outlive the call.
static engine::Routine RunFinalAttackLogic(TutorialController& controller, TutorialSteps attack) {
    // The opponent is checked only between rounds. If the second round kills him, its remaining
    // steps still run, and there is no third.
    while (!GetService<match::PlayerService>()->GetOpponentOfLocalPlayer()->IsKilled()) {
        for (const SharedTutorialStep& step : attack) {
            const auto running = controller.Run(step);
            co_await engine::Finished(running);
        }
    }
}

TutorialSteps FightToTheEnd(GridPathAnimationVO path) {
    TutorialSteps attack;
    attack.Add<SpawnScriptedWaveTutorialStep>();
    attack.Wait(1.5f);
    attack.Add(AskForChain(std::move(path)));
    // AskForChain leaves input on, so it is turned off here until the next round asks again.
    attack.Add<SetPlayerInputAllowedTutorialStep>(false);
    attack.Add<WaitForPlayerDamagedTutorialStep>(false);
    attack.Wait(1);

    TutorialSteps steps;
    steps.Add<GroupedTutorialStep>(
        [attack](TutorialController& controller) { return RunFinalAttackLogic(controller, attack); });
    return steps;
}

}
