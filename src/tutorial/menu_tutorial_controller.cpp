/*
 * Chooses the next lesson of the menu and runs it. A timer and the end of each lesson lead to
 * CheckTutorialStart, which asks GetNextTutorial for a candidate, takes control of the menu and
 * hands the steps to the base class. Progress comes from the local user and is raised through
 * signals, while closedTutorialIds keeps lessons from starting again during this visit. Control of
 * the menu is given back when no further lesson follows or the controller is destroyed.
 */
#include "tutorial/menu_tutorial_controller.h"

#include <algorithm>

#include "app/scenes/game_load_parameters.h"
#include "app/services/menu_authority_service.h"
#include "backend/activity_indicator_service.h"
#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "player/game_state.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/tutorial_level_definition.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_signals.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using player::LocalUser;

void MenuTutorialController::Describe(engine::Description<MenuTutorialController>& d) {
    using D = MenuTutorialController;
    d.Base<TutorialController>().Fields<&D::tutorials, &D::asynchronousTutorials>();
}

std::vector<const AMainMenuTutorialSequenceDefinition*> MenuTutorialController::Lessons() const {
    auto lessons = tutorials;
    lessons.insert(lessons.end(), asynchronousTutorials.begin(), asynchronousTutorials.end());
    return lessons;
}

bool MenuTutorialController::Initialize() {
    // Must be registered before the first check below, because that check may skip lessons and
    // relies on this listener to count them.
    GetSignal<IncremenetTutorialProgressSignal>().AddListener(
        engine::Bind<&MenuTutorialController::OnIncrementTutorialProgress>(this));
    GetService<toolbox::ILocalStorageWriter>()->SetInt(TUTORIAL_LEVEL_INDEX, tutorialFinished);
    if (IsTutorialCompleted() || engine::The<app::TutorialSkipping>().lessons) {
        // Returns before a timer exists. After false the caller must not use the controller any
        // more.
        engine::Destroy(&Object());
        return false;
    }
    const auto check = engine::Bind(this, [this] { CheckTutorialStart(); });
    timer = GetService<app::TimerService>()->AddTimer(check, 0.125f, true);
    // Checks at once, so that the first lesson need not wait for the timer.
    CheckTutorialStart();
    return true;
}

bool MenuTutorialController::IsTutorialCompleted() const {
    constexpr int lastProgress = 100;
    const int progress = LocalUser().tutorialProgress.Value();
    // Progress above 100 ends the tutorial whatever the lists contain. Otherwise both lists must
    // be done: with 5 ordered and 3 asynchronous lessons, a progress of 5 also needs three
    // finished asynchronous ids, while 101 needs none.
    if (progress > lastProgress) return true;
    return progress >= std::ssize(tutorials) &&
           LocalUser().asynchronousTutorialProgress.size() >= asynchronousTutorials.size();
}

// True if the lesson can only begin on another tab. Until the player opens it, others may use the menu.
static bool WaitsForTab(const TutorialSteps& lesson) {
    // The first step is read below, so a lesson without steps has to be sorted out here.
    if (lesson.begin() == lesson.end()) return false;
    const auto* const wait = dynamic_cast<const WaitForMainDialogTabTutorialStep*>(lesson.begin()->get());
    return wait && !wait->IsFulfilled();
}

// While the game waits for an answer, no lesson starts: it would lie over the dialog that the answer opens. The notice
// on the last match comes first, too, because a lesson may lead the player into the next one.
bool MenuTutorialController::CheckTutorialStart() {
    const bool isAnswerAwaited = GetService<backend::ActivityIndicatorService>()->IsActive();
    const bool isNoticeWaiting = LocalUser().lastMatchState != 0;
    if (IsTutorialCompleted() || !CanStartNewTutorial() || isAnswerAwaited || isNoticeWaiting) return false;
    const Definition* const next = GetNextTutorial();
    if (!next || !next->IsReadyToStart()) return false;
    const TutorialSteps lesson = next->GetTutorialSteps();
    // TakeMenu comes last because it is the one condition that changes something. A lesson that
    // waits for a tab is turned down before the menu is taken from others.
    if (WaitsForTab(lesson) || !TakeMenu()) return false;
    // Set before the start, since OnStepFailed closes the lesson with this id.
    runningTutorialId = next->Id();
    // Closed at the start and not at the end, so that a lesson abandoned halfway doesn't come back
    // during this visit either.
    if (!next->CanBeStartetAgain()) closedTutorialIds.push_back(next->Id());
    RegisterSteps(lesson);
    StartTutorial();
    return true;
}

bool MenuTutorialController::IsClosed(const Definition& lesson) const {
    return std::ranges::count(closedTutorialIds, lesson.Id()) > 0;
}

const AMainMenuTutorialSequenceDefinition* MenuTutorialController::GetNextLinearTutorial() {
    // Progress never falls back here: with 3 counted locally and 2 at the user, it stays 3.
    tutorialProgress = std::max(tutorialProgress, LocalUser().tutorialProgress.Value());
    while (tutorialProgress < std::ssize(tutorials)) {
        const Definition* const next = tutorials[tutorialProgress];
        // A closed lesson blocks the ones after it instead of being passed over, because the list
        // must be finished in order.
        if (!next->CanBeSkipped()) return IsClosed(*next) ? nullptr : next;
        // OnIncrementTutorialProgress answers this by raising tutorialProgress, and only that
        // moves the loop on. If lesson 1 can be skipped, progress goes from 1 to 2 and lesson 2 is
        // looked at next.
        GetSignal<IncremenetTutorialProgressSignal>().Dispatch();
    }
    return nullptr;
}

// Ready lessons with priority come first. Otherwise the next lesson of the list is returned even if it is not ready
// yet, so that ordinary asynchronous lessons wait for it.
const AMainMenuTutorialSequenceDefinition* MenuTutorialController::GetNextTutorial() {
    const Definition* next = GetNextLinearTutorial();
    if (next && next->IsReadyToStart() && next->IsPriority()) return next;

    for (const Definition* tutorial : asynchronousTutorials) {
        if (std::ranges::count(LocalUser().asynchronousTutorialProgress, tutorial->Id())) continue;
        if (IsClosed(*tutorial)) continue;
        if (tutorial->CanBeSkipped()) {
            // The ordered progress is sent unchanged, and the id marks the asynchronous lesson as
            // the one that is done.
            GetSignal<SetTutorialProgressSignal>().Dispatch(LocalUser().tutorialProgress.Value(), tutorial->Id());
            GetSignal<OnTutorialProgressUpdatedSignal>().Dispatch(*tutorial);
            continue;
        }
        if (!tutorial->IsReadyToStart()) continue;
        if (tutorial->IsPriority()) return tutorial;
        // Only remembered, not returned, since a later lesson of the list may have priority.
        if (!next) next = tutorial;
    }
    return next;
}

// If another tutorial starts at once, it keeps the control of the menu.
void MenuTutorialController::FinishTutorial() {
    // Must come before the check, which refuses to start anything while a lesson is running.
    TutorialController::FinishTutorial();
    if (!CheckTutorialStart()) LeaveMenu();
}

bool MenuTutorialController::TakeMenu() {
    if (!GetService<app::MenuAuthorityService>()->Authorize("MenuTutorialController", *this)) return false;
    // The state is added only after the authority was granted, so a refusal leaves nothing to
    // undo.
    GetService<meta::MenuStateService>()->AddState(tutorialState);
    return true;
}

bool MenuTutorialController::HasMenu() const { return GetService<app::MenuAuthorityService>()->IsAuthority(*this); }

void MenuTutorialController::LeaveMenu() {
    // This also runs on destruction, when the service may already be unbound.
    if (core::GlobalContext::Services().HasBinding<app::MenuAuthorityService>())
        GetService<app::MenuAuthorityService>()->ReleaseAuthority(*this);
    GetService<meta::MenuStateService>()->RemoveState(tutorialState);
}

void MenuTutorialController::OnDestroyed() {
    TutorialController::OnDestroyed();
    GetService<app::TimerService>()->RemoveTimer(timer);
    LeaveMenu();
}

void MenuTutorialController::OnIncrementTutorialProgress() {
    // Announces the lesson that is being completed, so it must read the index before the
    // increment. At progress 2 it reports tutorials[2] and then sends 3. Past the end of the list
    // there is no lesson to report, but the number still rises.
    if (tutorialProgress < std::ssize(tutorials))
        GetSignal<OnTutorialProgressUpdatedSignal>().Dispatch(*tutorials[tutorialProgress]);
    GetSignal<SetTutorialProgressSignal>().Dispatch(++tutorialProgress, -1);
}

}
