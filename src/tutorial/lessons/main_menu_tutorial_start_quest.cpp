/*
 * Builds two lessons about quests on the map. The first scrolls to a quest, opens its details and,
 * depending on the quest's state, guides the player through choosing a hero, starting the quest
 * and taking the reward; the second only leads him to open a quest. Both work on the slot that
 * GetOpenQuestMapSlot returns, and build no steps if there is none. Once the details are open, the
 * conditions of the first lesson also accept that the player has left them, so the lesson can
 * reach its end and unlock scrolling.
 */
#include "tutorial/lessons/main_menu_tutorial_start_quest.h"

#include "meta/progression/quests/quest_details_dialog.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/player_stat.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/lessons/main_menu_tutorial_deckbuild.h"
#include "tutorial/lessons/main_menu_tutorial_upgrade_spell.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using meta::QuestDetailsDialog;
using player::LocalUser;
using player::MapSlot;
using enum player::MapReward::ERewardStates;

void MainMenuTutorialStartQuest::Describe(engine::Description<MainMenuTutorialStartQuest>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&MainMenuTutorialStartQuest::openingDialogue>();
}

void MainMenuTutorialStartQuest2::Describe(engine::Description<MainMenuTutorialStartQuest2>& d) {
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&MainMenuTutorialStartQuest2::mapSlotDefinition>();
}

// Returns the last slot with a quest, in any state, since the loop goes on after a match: with
// quests in the first and third slots it is the third. Null if there is none. The slot still
// belongs to the user data.
const MapSlot* MainMenuTutorialStartQuest::GetOpenQuestMapSlot() {
    const MapSlot* found = nullptr;
    for (const auto& slot : LocalUser().mapSlots) {
        const auto& reward = slot->activeMapReward;
        if (reward && reward->rewardDefinition->conditionType == player::EConditionType::QUEST) found = slot.get();
    }
    return found;
}

// Looks only at the slot chosen above, so a waiting quest in an earlier slot is not noticed if a
// later one is running.
bool MainMenuTutorialStartQuest::IsQuestWaiting() {
    const MapSlot* const slot = GetOpenQuestMapSlot();
    return slot && slot->activeMapReward->State() == NotStarted;
}

static bool KnowsQuests() {
    const player::PlayerStat* const finished =
        LocalUser().publicProfile->GetStat(player::EPlayerStatTypes::QuestFinished);
    // One finished quest is not enough: a score of 1 gives false and 2 gives true. A player
    // without this stat counts as new to quests.
    return finished && finished->Score() > 1;
}

bool MainMenuTutorialStartQuest::CanBeSkipped() const {
    // A possible upgrade makes the lesson give way, even if the player does not know quests yet.
    return KnowsQuests() || MainMenuTutorialUpgradeSpell::CanUpgradeSpell(nullptr, nullptr);
}

bool MainMenuTutorialStartQuest2::CanBeSkipped() const {
    if (MainMenuTutorialDeckbuild::HasHeroUnlockedSpells(false)) return true;
    const MapSlot* const slot = MainMenuTutorialStartQuest::GetOpenQuestMapSlot();
    // The lesson is meant for a quest in the slot mapSlotDefinition that has not been started.
    // Without any quest this test is passed over, and KnowsQuests decides.
    if (slot && (slot->activeMapReward->State() != NotStarted || slot->mapSlotDefinition->Id() != mapSlotDefinition))
        return true;
    return KnowsQuests();
}

static bool IsQuestClosed() { return !IsInFront<QuestDetailsDialog>(); }

// True also when the player has left the dialog, so that no step waits for him there.
template<bool (QuestDetailsDialog::*test)() const> static bool IsQuestClosedOr() {
    // The method is a template argument, so each use is a plain function without captures that can
    // serve as a condition of a GuidedUi.
    const auto* const dialog = FindForegroundDialog<QuestDetailsDialog>();
    return !dialog || (dialog->*test)();
}

// If the quest has finished by itself, "Collect" is shown instead of "Finish now".
static engine::SceneObject* FindRewardButton() {
    engine::SceneObject* const collect = TutorialTarget("QuestDetailsDialog/Collect").Find();
    return collect ? collect : TutorialTarget("QuestDetailsDialog/Finish now").Find();
}

TutorialSteps MainMenuTutorialStartQuest::GetTutorialSteps() const {
    const MapSlot* const slot = GetOpenQuestMapSlot();
    if (!slot) return {};
    // Read once, when the list is built, and it decides which steps are in it. A quest that is not
    // started gets all of them, a running one skips the dialogue and the choice of a hero, and a
    // finished one only has to be opened.
    const auto state = slot->activeMapReward->State();

    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Add(ScrollToMapSlot(slot->mapSlotDefinition->Id()));
    steps.Lock(MainDialogScrolling);
    if (state == NotStarted) steps.Add(ShowDialogue(openingDialogue));
    steps.Add(OpenQuest("tutorial_startquest_hint1", slot->mapSlotDefinition->Id()));
    if (state == NotStarted) {
        steps.Add<GuidedUiTutorialStep>(
            GuidedUi{.hint = "tutorial_startquest_hint2",
                     .targets = {"QuestDetailsDialog/Heroes/Row"},
                     .userActionValid = IsQuestClosedOr<&QuestDetailsDialog::IsQuestReadyToStart>,
                     .inputDelay = 0.1f});
        // Skipped if the player closed the details during the step before; otherwise it ends when
        // the quest has started or he leaves.
        steps.Add<GuidedUiTutorialStep>(
            GuidedUi{.targets = {"QuestDetailsDialog/Start", "QuestDetailsDialog/Heroes/Row"},
                     .userActionValid = IsQuestClosedOr<&QuestDetailsDialog::IsQuestStarted>,
                     .shouldBeSkipped = IsQuestClosed});
    }
    if (state != Finished) {
        // The target is a function because the button can change while the hint is open. The step
        // ends when the details are no longer in front, whichever way the player left them.
        steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_startquest_hint3",
                                                 .targets = {FindRewardButton},
                                                 .userActionValid = IsQuestClosed,
                                                 .shouldBeSkipped = IsQuestClosed,
                                                 .inputDelay = 0.1f});
    }
    steps.Unlock(MainDialogScrolling);
    steps.Add<NotifyFinishedTutorialStep>();
    return steps;
}

TutorialSteps MainMenuTutorialStartQuest2::GetTutorialSteps() const {
    const MapSlot* const slot = MainMenuTutorialStartQuest::GetOpenQuestMapSlot();
    if (!slot) return {};
    TutorialSteps steps = WaitForMainDialogTransition(false);
    // The slot is looked up when the list is built, so scrolling and opening refer to the same
    // quest.
    steps.Add(ScrollToMapSlot(slot->mapSlotDefinition->Id()));
    steps.Lock(MainDialogScrolling);
    steps.Add(OpenQuest("tutorial_startquest2_hint1", slot->mapSlotDefinition->Id()));
    steps.Add<NotifyFinishedTutorialStep>();
    steps.Unlock(MainDialogScrolling);
    return steps;
}

}
