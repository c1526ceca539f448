/*
 * Starts lessons from the outcome of matches: the number of defeats, the victory point multiplier
 * and the active hero's keys. The conditions read the local player's data anew at each call and
 * store nothing. The lesson on the first defeat only adds a step to the base's sequence, while the
 * one on missing keys builds its sequence whole, from waiting for the main dialog to reporting the
 * end.
 */
#include "tutorial/lessons/main_menu_async_tutorial_matches.h"

#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/shared/player_stat.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/main_menu_tutorial_first_fight.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using player::LocalUser;

void MainMenuAsyncTutorialFirstDefeat::Describe(engine::Description<MainMenuAsyncTutorialFirstDefeat>& d) {
    d.Base<AMainMenuAsyncTutorial>();
}

static int LostMatches() {
    const auto& profile = LocalUser().publicProfile;
    const player::PlayerStat* const lost = profile ? profile->GetStat(player::EPlayerStatTypes::MatchLost) : nullptr;
    // A missing profile or statistic counts as 0, which keeps the lesson waiting: 0 neither starts
    // nor skips it, 1 starts it and 2 skips it.
    return lost ? lost->Score() : 0;
}

bool MainMenuAsyncTutorialFirstDefeat::IsReadyToStart() const { return LostMatches() == 1; }
bool MainMenuAsyncTutorialFirstDefeat::CanBeSkipped() const { return LostMatches() > 1; }
TutorialSteps MainMenuAsyncTutorialFirstDefeat::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    // While the player is ready for an area boss, the button does not lead to a match, so nothing
    // is added. This is decided when the steps are built.
    const bool isButtonForMatches = !LocalUser().IsReadyForAreaBossFight();
    if (isButtonForMatches) steps.Add(MainMenuTutorialFirstFight::ShowFightButton(0.25f));
    return steps;
}

void MainMenuAsyncTutorialNoVPMultiplier::Describe(engine::Description<MainMenuAsyncTutorialNoVPMultiplier>& d) {
    d.Base<AMainMenuAsyncTutorial>().Fields<&MainMenuAsyncTutorialNoVPMultiplier::blockStageDefinition>();
}

bool MainMenuAsyncTutorialNoVPMultiplier::IsReadyToStart() const {
    const float multiplier = LocalUser().victoryPointMultiplier.Value();
    if (multiplier > 2.0f) return false;
    const player::StageDefinition* const stage = player::Database().GetStageDefinition(blockStageDefinition);
    // A multiplier of 1.5 starts the lesson at once, while 2.5 was ruled out above. At 1.0 the
    // score must first reach the start of the blocking stage, unless no such stage exists. The
    // margin of 0.01 keeps a rounding error from passing for a real multiplier.
    return multiplier > 1.01f || !stage || LocalUser().Score()->score.Value() >= stage->mapPoints;
}

void MainMenuTutorialNoKeys::Describe(engine::Description<MainMenuTutorialNoKeys>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&MainMenuTutorialNoKeys::openingDialogue>();
}

bool MainMenuTutorialNoKeys::IsReadyToStart() const {
    const player::Hero* const hero = LocalUser().heroStorage.ActiveHero();
    // A locked hero does not count, even if he has no keys.
    return hero && !hero->IsLocked() && hero->keys == 0;
}

TutorialSteps MainMenuTutorialNoKeys::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Add(ShowDialogue(openingDialogue));
    steps.Unlock(MainDialogInteraction);
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    return steps;
}

}
