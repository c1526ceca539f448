/*
 * Builds a match that starts with two guided casts and then lets the player fight on freely. The
 * first turns use the grid hints, with an extra image in one and a wider end condition in the
 * other, followed by a scripted strike of the bot. Waves and bot are then released, and the script
 * only waits for the end of the match.
 */
#include "core/messaging/global_context.h"
#include "match/players/player_model.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "tutorial/levels/level_steps.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;

void TutorialSequenceLevel3::Describe(engine::Description<TutorialSequenceLevel3>& d) {
    d.Base<ATutorialSequenceLevel>().Fields<&TutorialSequenceLevel3::elementsImageTemplate>();
}

static bool HasSpellUnderWay() {
    const auto* const player = core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
    // Casting alone may be over too soon to be noticed, so a queued spell or an effect still
    // active also counts as the player's action.
    return IsCastingSpell() || GetModel<match::MatchCastModel>()->HasSpellsInQeue(player) ||
           GetModel<match::ActiveSpellEffectModel>()->HasActiveSpellEffect(player);
}

static bool HasMatchEnded() {
    // Either player's defeat ends the wait, so a lost match finishes the script too.
    return std::ranges::any_of(GetModel<match::PlayerModel>()->GetPlayers(), &match::QuintaraPlayer::IsKilled);
}

TutorialSteps TutorialSequenceLevel3::GetTutorialSteps() const {
    TutorialSteps steps = BeginScriptedMatch(openingDialogue);
    steps.Add<ShowTutorialProgressTutorialStep>(showTutorialProgressTemplate, "tutorial_lvl3_title", 2);

    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Do(ShowPath({{{1, 1}, {1, 0}}, 1, 3}));
    GuidedUi elements = GridHint("tutorial_lvl3_hint1");
    elements.textImage = elementsImageTemplate;
    steps.Add<GuidedUiTutorialStep>(std::move(elements));
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    steps.Wait(2.5f);

    steps.Add<SpawnScriptedWaveTutorialStep>();
    steps.Wait(1.5f);
    steps.Do(ShowPath({{{0, 2}, {0, 1}, {0, 0}}, 1, 1}));
    GuidedUi shield = GridHint("tutorial_lvl3_hint2");
    // Replaces the condition set by GridHint, which looks at casting only.
    shield.userActionValid = HasSpellUnderWay;
    // The path is shown by the step before, not passed to GridHint, because this assignment would
    // replace the callback that shows it.
    shield.onOpen = [](TutorialController&) {
        core::GlobalContext::GetSignal<match::SetInputAllowedSignal>().Dispatch(true);
    };
    steps.Add<GuidedUiTutorialStep>(std::move(shield));
    steps.Add<HideGridPathTutorialStep>();
    steps.Add<SpawnScriptedWaveTutorialStep>();
    // Comes after the hint has ended, so the player's spell is under way before the bot strikes.
    steps.Add<BotInputTutorialStep>(0.01f, BotInputTutorialStep::Cells{{1, 0}, {0, 0}});
    steps.Wait(4.5f);

    steps.Add<SpawnNextWaveTutorialStep>();
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_lvl3_hint3"});
    // This and the next step reverse the settings of BeginScriptedMatch that held back the waves
    // and the bot.
    steps.Add<SetAutoWaveSpawningTutorialStep>(true);
    steps.Add<SetBotPauseTutorialStep>(false);
    steps.WaitUntil(HasMatchEnded);
    steps.Add<SetGridSpellDetailsEnabledTutorialStep>(true);
    return steps;
}

}
