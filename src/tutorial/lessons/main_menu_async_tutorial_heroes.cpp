/*
 * Decides from the player's stored heroes, and partly from his place on the map, when each hero
 * lesson may start and when it has become pointless. IsReadyToStart sets the lower limit of a
 * lesson, and CanBeSkipped, where a lesson has one here, tells that the player is already past it.
 * The guidance lesson builds on the one for an unlocked hero and adds steps that end when that
 * hero is active. The lesson about ranks replaces the whole sequence, so it has to report its own
 * end.
 */
#include "tutorial/lessons/main_menu_async_tutorial_heroes.h"

#include <algorithm>

#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using meta::EMainDialogTabs;
using player::CharacterDefinition;
using player::Hero;
using player::LocalUser;

void MainMenuAsyncTutorialHeroUnlockedDialog::Describe(
    engine::Description<MainMenuAsyncTutorialHeroUnlockedDialog>& d) {
    using D = MainMenuAsyncTutorialHeroUnlockedDialog;
    d.Base<AMainMenuAsyncTutorial>().Fields<&D::hero, &D::maxUnlockHeroCount>();
}

bool MainMenuAsyncTutorialHeroUnlockedDialog::IsReadyToStart() const {
    return LocalUser().heroStorage.HasHeroUnlocked(hero->Id());
}

bool MainMenuAsyncTutorialHeroUnlockedDialog::CanBeSkipped() const {
    const player::HeroStorage& heroes = LocalUser().heroStorage;
    const Hero* const unlocked = heroes.GetUnlockedHero(hero->Id());
    // A hero who is still locked leaves the lesson pending, however many others are unlocked.
    if (!unlocked) return false;
    // With a limit of 3, the fourth unlocked hero makes the lesson pointless. The default of -1
    // fails the first test, so the number of heroes then plays no part.
    const bool knowsHeroes = maxUnlockHeroCount >= 1 && heroes.UnlockedHeroCount() > maxUnlockHeroCount;
    return unlocked->level > 1 || unlocked->xp >= 1 || knowsHeroes;
}

void MainMenuAsyncTutorialHeroGuidance::Describe(engine::Description<MainMenuAsyncTutorialHeroGuidance>& d) {
    // Only the new field is listed, since the hero and the limit are described by the base.
    d.Base<MainMenuAsyncTutorialHeroUnlockedDialog>().Fields<&MainMenuAsyncTutorialHeroGuidance::closingDialog>();
}

static bool IsCharacterActive(const CharacterDefinition& character) {
    const Hero* const active = LocalUser().heroStorage.ActiveHero();
    // Without an active hero the answer is false for every character.
    return active && active->Definition() == character;
}

bool MainMenuAsyncTutorialHeroGuidance::CanBeSkipped() const {
    // Making this hero active is the aim of the guided step, so a player who has already done it
    // needs no lesson.
    return IsCharacterActive(*hero) || MainMenuAsyncTutorialHeroUnlockedDialog::CanBeSkipped();
}

TutorialSteps MainMenuAsyncTutorialHeroGuidance::GetAdditionalTutorialSteps() const {
    // The lambda below refers to the definition itself, not to this local name, so the definition
    // must outlive the steps.
    const CharacterDefinition& character = *hero;
    // The list begins with the shared steps, since the hero's cell must be open and scrolled to
    // before the next step can point at it.
    TutorialSteps steps = LeadToHero(hero);
    // The step checks the result, that the hero has become active, and not which of the two
    // targets was tapped.
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_herounlocked_hint2",
                 .targets = {PartOfHero("Select", hero), PartOfHero("Window", hero).OnlyInView()},
                 .userActionValid = [&character] { return IsCharacterActive(character); }});
    steps.Add(ShowDialogue(closingDialog));
    // Comes after the closing dialogue, so that this sequence does not free the scrolling while
    // the dialogue is still shown.
    steps.Unlock(MainDialogScrolling);
    return steps;
}

std::vector<EMainDialogTabs> MainMenuAsyncTutorialHeroGuidance::GetAllowedTabs() const {
    return {EMainDialogTabs::Map, EMainDialogTabs::Shop};
}

void MainMenuAsyncTutorialHeroProgress::Describe(engine::Description<MainMenuAsyncTutorialHeroProgress>& d) {
    using D = MainMenuAsyncTutorialHeroProgress;
    d.Base<AMainMenuAsyncTutorial>()
        .Fields<&D::minStage, &D::maxStage, &D::hero, &D::minUnlockProgress, &D::maxUnlockProgress>();
}

static bool HasReachedStage(int stageId) {
    const player::StageDefinition* const stage = player::Database().GetStageDefinition(stageId);
    const player::StageDefinition* const current = GetService<player::MapProgressService>()->GetCurrentStage();
    // Compares positions on the map, not ids, and includes the stage itself: with a stage at 300
    // points, a current stage at 300 has reached it. An unknown id gives false, which suits a
    // maxStage without a limit.
    return stage && current && current->mapPoints >= stage->mapPoints;
}

bool MainMenuAsyncTutorialHeroProgress::IsReadyToStart() const {
    const Hero* const expected = LocalUser().heroStorage.GetHero(hero->Id());
    // A minStage of 0 has to be tested separately, because HasReachedStage would answer false for
    // an id without a stage and block the lesson.
    if (!expected || (minStage && !HasReachedStage(minStage))) return false;
    // With a minimum of 1, an unlocked hero passes even if his progress reads less than 1.
    return expected->UnlockProgress() >= minUnlockProgress || (minUnlockProgress >= 1 && !expected->IsLocked());
}

// Whether the hero has played, or was chosen as the active one.
static bool WasPlayed(const Hero& hero) {
    // Besides rank, experience and level, any change of the elo from its start value counts, up or
    // down. Keys count only when some were spent: with 3 at the start, 2 left is a sign of play,
    // but 4 is not.
    const CharacterDefinition& character = hero.Definition();
    return !hero.IsLocked() &&
           (hero.highestReachedRank > 1 || hero.xp > 0 || hero.level > 1 || IsCharacterActive(character) ||
            hero.elo != character.startElo || hero.keys < character.startKeys);
}

bool MainMenuAsyncTutorialHeroProgress::CanBeSkipped() const {
    // Reaching maxStage is already too late, which makes it exclusive.
    if (HasReachedStage(maxStage)) return true;
    const Hero* const expected = LocalUser().heroStorage.GetHero(hero->Id());
    // Sets the upper limit that IsReadyToStart lacks: with a range from 0.5 to 0.8, a progress of
    // 0.6 gets the lesson and 0.8 skips it.
    return expected && (WasPlayed(*expected) || expected->UnlockProgress() >= maxUnlockProgress);
}

void MainMenuAsyncTutorialRanUpDialog::Describe(engine::Description<MainMenuAsyncTutorialRanUpDialog>& d) {
    using D = MainMenuAsyncTutorialRanUpDialog;
    d.Base<AMainMenuTutorialSequenceDefinition>().Fields<&D::rank, &D::openingDialogue>();
}

bool MainMenuAsyncTutorialRanUpDialog::IsReadyToStart() const {
    // The rank must match exactly, and one such hero is enough.
    return std::ranges::any_of(LocalUser().heroStorage.GetHeroes(),
                               [this](const auto& each) { return each->Rank() == rank; });
}

bool MainMenuAsyncTutorialRanUpDialog::CanBeSkipped() const {
    // A single hero above the rank is enough, even while another stands exactly on it: for rank 3,
    // heroes of ranks 3 and 5 make both this and IsReadyToStart true.
    return std::ranges::any_of(LocalUser().heroStorage.GetHeroes(),
                               [this](const auto& each) { return each->Rank() > rank; });
}

TutorialSteps MainMenuAsyncTutorialRanUpDialog::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition(false);
    steps.Add(ShowDialogue(openingDialogue));
    // Reported before the main dialog is unlocked, so the lesson is finished by the time the
    // player can act again.
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    steps.Unlock(MainDialogInteraction);
    return steps;
}

void MainMenuAsynTutorialMultiDecks::Describe(engine::Description<MainMenuAsynTutorialMultiDecks>& d) {
    d.Base<AMainMenuAsyncTutorial>();
}

bool MainMenuAsynTutorialMultiDecks::IsReadyToStart() const {
    // The loaded profile is tested first, so the feature's status is asked only once there is a
    // profile.
    return core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded() &&
           GetService<app::FeatureService>()->HasStatus(app::EFeatures::MULTI_DECKS, app::EFeatureStatus::UNLOCKED);
}

}
