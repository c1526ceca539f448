/*
 * Builds a match around level-ups: two hints with images, then three rounds that each wait for
 * casts, raise the player's level and explain it. ScheduleLevelupGuidance makes one round,
 * stopping waves and bot around its hint and releasing them afterwards. The rounds run in order
 * and name rising levels, so each relies on the one before it having brought the player to the
 * previous level.
 */
#include "core/messaging/global_context.h"
#include "match/players/player_model.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/levels/level_steps.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/match_wait_steps.h"

namespace quintara::tutorial {

void TutorialSequenceLevel4::Describe(engine::Description<TutorialSequenceLevel4>& d) {
    using D = TutorialSequenceLevel4;
    d.Base<ATutorialSequenceLevel>()
        .Fields<&D::allCategoriesImageTemplate, &D::advancedImageTemplate, &D::eliteImageTemplate,
                &D::ultimateImageTemplate>();
}

static GuidedUi HintWithImage(std::string hint, const app::AssetReference& image) {
    return {.hint = std::move(hint), .textImage = image};
}

static void LevelUpLocalPlayer(int nextLevel) {
    match::QuintaraPlayer* const player = core::GlobalContext::GetService<match::PlayerService>()->GetLocalPlayer();
    // Grants just the XP missing for one level, and only below the target. At level 1 with a
    // target of 2 the player rises; if he has reached 2 by his own casts, nothing is added.
    if (player->Level() < nextLevel) player->EarnXp(player->GetRemainingRequiredXpForLevelUp());
}

static TutorialSteps ScheduleLevelupGuidance(int nextLevel, int expectedCasts, GuidedUi hint) {
    TutorialSteps steps;
    // With two expected casts this gives cast, pause, cast, pause, so the level-up comes after the
    // second.
    for (int i = 0; i < expectedCasts; ++i) {
        steps.Add<WaitForSpellCastTutorialStep>(true);
        steps.Wait(0.5f);
    }
    // Deferred to a step, since the player's level must be read when the casts are done, not when
    // the list is built.
    steps.Do([nextLevel] { LevelUpLocalPlayer(nextLevel); });
    steps.Add<SetAutoWaveSpawningTutorialStep>(false);
    steps.Add<SetBotPauseTutorialStep>(true);
    steps.Wait(1.5f);
    steps.Add<SetPlayerInputAllowedTutorialStep>(false);
    // Spawned by hand while automatic waves are off, so that the hint appears with a new wave.
    steps.Add<SpawnNextWaveTutorialStep>();
    steps.Add<SetAutoWaveSpawningTutorialStep>(true);
    steps.Add<GuidedUiTutorialStep>(std::move(hint));
    steps.Wait(0.25f);
    steps.Add<SetBotPauseTutorialStep>(false);
    return steps;
}

TutorialSteps TutorialSequenceLevel4::GetTutorialSteps() const {
    TutorialSteps steps = BeginScriptedMatch(openingDialogue);
    steps.Add<ShowTutorialProgressTutorialStep>(showTutorialProgressTemplate, "tutorial_lvl4_title", 3);
    steps.Add<SpawnNextWaveTutorialStep>();
    steps.Wait(0.5f);
    steps.Add<GuidedUiTutorialStep>(HintWithImage("tutorial_lvl4_hint1", allCategoriesImageTemplate));
    steps.Add<GuidedUiTutorialStep>(HintWithImage("tutorial_lvl4_hint2", allCategoriesImageTemplate));
    steps.Add<SpawnNextWaveTutorialStep>();
    // Waves run from here, but the bot stays paused until the first round below has shown its
    // hint.
    steps.Add<SetAutoWaveSpawningTutorialStep>(true);
    steps.Add(ScheduleLevelupGuidance(2, 1, HintWithImage("tutorial_lvl4_hint3", advancedImageTemplate)));
    steps.Add(ScheduleLevelupGuidance(3, 2, HintWithImage("tutorial_lvl4_hint4", eliteImageTemplate)));
    steps.Add(ScheduleLevelupGuidance(4, 2, HintWithImage("tutorial_lvl4_hint5", ultimateImageTemplate)));
    steps.Add<SetGridSpellDetailsEnabledTutorialStep>(true);
    return steps;
}

}
