/*
 * Builds the lesson that reminds the player of one thing he has left undone. Three tests on the
 * user data decide whether it can start, and FindReminder repeats them in order of importance:
 * rewards to pick up, quests not started, then spells to upgrade. The choice is made inside a
 * grouped step, after the menu has come to rest, and RunReminderTutorial plays the chosen steps
 * one by one. The number of finished quests at the last such reminder is kept in local storage, so
 * it outlasts the session.
 */
#include "tutorial/lessons/main_menu_tutorial_reminder.h"

#include <algorithm>

#include "match/spells/owned_spell.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/lessons/main_menu_tutorial_deckbuild.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using player::LocalUser;
using player::User;
using QuestState = player::MapReward::ERewardStates;

void MainMenuTutorialReminder::Describe(engine::Description<MainMenuTutorialReminder>& d) {
    using D = MainMenuTutorialReminder;
    d.Base<AMainMenuTutorialSequenceDefinition>()
        .Fields<&D::pickupQuestRewardReminder, &D::questReminderDialog, &D::upgradeReminderDialog>();
}

// A slot without a reward, or with one of another condition type, does not count.
static bool HasQuest(const player::MapSlot& slot, QuestState state) {
    const auto& reward = slot.activeMapReward;
    return reward && reward->rewardDefinition->conditionType == player::EConditionType::QUEST &&
           reward->State() == state;
}

static int CountQuests(const User& user, QuestState state) {
    return static_cast<int>(
        std::ranges::count_if(user.mapSlots, [state](const auto& slot) { return HasQuest(*slot, state); }));
}

// The highest number of finished quests of which the player was reminded.
constexpr char remindedOfRewards[] = "tutorial_can_pickup_rewards";

// After a reminder at two finished quests the stored value is 2, so two finished quests give false
// and a third gives true. A missing value counts as 0.
bool MainMenuTutorialReminder::CanPlayerPickupQuestRewards(const User& user) {
    return CountQuests(user, QuestState::Finished) >
           GetService<toolbox::ILocalStorageReader>()->GetInt(remindedOfRewards, 0);
}

// Holds only if no quest is running or finished and at least two wait for a start. Two waiting
// quests beside a running one give false, because the player is then using quests already.
bool MainMenuTutorialReminder::HasPlayerForgottenQuests(const User& user) {
    return CountQuests(user, QuestState::Running) + CountQuests(user, QuestState::Finished) == 0 &&
           CountQuests(user, QuestState::NotStarted) >= 2;
}

// Counts the upgrades that the present soft currency can pay for; two are not enough, three are.
bool MainMenuTutorialReminder::HasPlayerForgottenUpgrades(const User& user) {
    const player::Hero* const hero = user.heroStorage.ActiveHero();
    return hero && hero->SpellTree().GetUpgradeCount(user.softCurrency.Amount()).purchaseable >= 3;
}

bool MainMenuTutorialReminder::IsReadyToStart() const {
    const User& user = LocalUser();
    return CanPlayerPickupQuestRewards(user) || HasPlayerForgottenQuests(user) || HasPlayerForgottenUpgrades(user);
}

bool MainMenuTutorialReminder::CanBeSkipped() const {
    using Decks = MainMenuTutorialDeckbuild;
    // The first part means that an extra spell waits outside the deck, which the lesson about the
    // deck deals with.
    return (Decks::HasHeroUnlockedSpells(false) && !Decks::HasHeroUnlockedSpells(true)) ||
           std::ranges::any_of(LocalUser().heroStorage.GetHeroes(), [](const auto& hero) { return hero->level > 1; });
}

// Sets the panel and the reach of the hint itself, so callers fill in only what differs, such as
// text and targets.
static TutorialSteps PointAt(const TutorialDialogue* dialogue, GuidedUi hint) {
    hint.contextPanel = app::AssetReference("tutorial/notice");
    hint.reachesTargets = true;
    TutorialSteps steps;
    steps.Add(ShowDialogue(dialogue));
    steps.Add<GuidedUiTutorialStep>(std::move(hint));
    return steps;
}

static TutorialSteps PointAtQuest(const TutorialDialogue* dialogue, QuestState state, GuidedUi hint) {
    const auto isQuest = [state](const auto& slot) { return HasQuest(*slot, state); };
    // The result of the search is used unchecked, so a quest in this state must exist.
    // FindReminder ensures it: the tests before its two calls need at least one finished quest or
    // two that are not started.
    const int slotId = (*std::ranges::find_if(LocalUser().mapSlots, isQuest))->mapSlotDefinition->Id();
    hint.targets = {QuestOnMap(slotId)};
    // The scrolling comes first, so that the quest is in view when the dialogue speaks of it.
    TutorialSteps steps = ScrollToMapSlot(slotId);
    steps.Add(PointAt(dialogue, std::move(hint)));
    return steps;
}

// The steps for the first thing that the player has forgotten, or no steps.
static TutorialSteps FindReminder(const MainMenuTutorialReminder& reminder) {
    const User& user = LocalUser();
    if (reminder.CanPlayerPickupQuestRewards(user)) {
        // Stored when the reminder is chosen, so the same number of finished quests does not bring
        // it up again.
        GetService<toolbox::ILocalStorageWriter>()->SetInt(remindedOfRewards, CountQuests(user, QuestState::Finished));
        return PointAtQuest(
            reminder.pickupQuestRewardReminder, QuestState::Finished,
            {.hint = "tutorial_reminder_hint1", .textImage = app::AssetReference("tutorial/quest_complete")});
    }
    if (reminder.HasPlayerForgottenQuests(user))
        return PointAtQuest(reminder.questReminderDialog, QuestState::NotStarted, {.hint = "tutorial_reminder_hint2"});
    if (reminder.HasPlayerForgottenUpgrades(user))
        return PointAt(reminder.upgradeReminderDialog,
                       {.hint = "tutorial_reminder_hint3", .targets = {"MapTab/Active hero"}});
    // Reached if the user data has changed since IsReadyToStart; the lesson then ends without a
    // hint.
    return {};
}

static engine::Routine RunReminderTutorial(const MainMenuTutorialReminder& reminder, TutorialController& controller) {
    // Kept in the routine, as the loop below goes on over many frames.
    const TutorialSteps steps = FindReminder(reminder);
    for (const SharedTutorialStep& step : steps) {
        if (!step) continue;
        // Waiting for each step before running the next keeps the dialogue ahead of its hint.
        const auto running = controller.Run(step);
        co_await engine::Finished(running);
    }
}

TutorialSteps MainMenuTutorialReminder::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition();
    // The lambda keeps a pointer to this definition, and the routine a reference, so the
    // definition must outlive the running lesson.
    steps.Add<GroupedTutorialStep>(
        [this](TutorialController& controller) { return RunReminderTutorial(*this, controller); });
    return steps;
}

}
