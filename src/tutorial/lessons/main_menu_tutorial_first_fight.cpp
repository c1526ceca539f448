/*
 * Builds the lesson that greets the player in the menu and then points at the play button of the
 * map. Scrolling stays locked from the greeting until the button step has ended, and the lesson is
 * then reported as finished. ShowFightButton is a public static method that takes its own input
 * delay, so the same step can be used outside this sequence.
 */
#include "tutorial/lessons/main_menu_tutorial_first_fight.h"

#include "meta/settings/player_settings_dialog.h"
#include "player/game_state.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

void MainMenuTutorialFirstFight::Describe(engine::Description<MainMenuTutorialFirstFight>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&MainMenuTutorialFirstFight::welcomeDialogue>();
}

// The settings dialog counts too, so the button step also ends when that one comes to the front.
bool MainMenuTutorialFirstFight::IsMatchmakingOpened() {
    return IsInFront<pvp::DefaultMatchmakingDialog>() || IsInFront<meta::PlayerSettingsDialog>();
}

SharedTutorialStep MainMenuTutorialFirstFight::ShowFightButton(float inputDelay) {
    // If the player has reached the boss of the area, the button offers that fight instead.
    const auto isPressed = [] { return IsMatchmakingOpened() || player::LocalUser().IsReadyForAreaBossFight(); };
    return std::make_shared<GuidedUiTutorialStep>(GuidedUi{.targets = {"MapTab/Play"},
                                                           .userActionValid = isPressed,
                                                           .onOpen = UnlockMainDialog,
                                                           .inputDelay = inputDelay});
}

TutorialSteps MainMenuTutorialFirstFight::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Lock(MainDialogScrolling);
    steps.Add(ShowDialogue(welcomeDialogue));
    steps.Add(ShowFightButton(0.25f));
    steps.Unlock(MainDialogScrolling);
    steps.Add<NotifyFinishedTutorialStep>();
    return steps;
}

}
