/*
 * Leads the start of the game either into the tutorial or into the menu and reports the progress
 * to an observer. StartLoading stores the observer and the parameters, lets the start link be
 * handled unless the game reloads, and then LoadGame passes control to one of the two loaders.
 * Each loader runs a routine over several frames and keeps only a pointer to the observer, which
 * therefore has to outlive the loading. The menu is loaded beside the loading screen, which is
 * unloaded last.
 */
#include "startup/game_loader.h"

#include <cmath>

#include "app/assets/asset_loading_service.h"
#include "app/context/vellmora_game_context.h"
#include "app/scenes/game_scenes.h"
#include "core/logging/log_manager.h"
#include "engine/time.h"
#include "match/modes/game_mode.h"
#include "player/user.h"
#include "pvp/matchmaking/local_controllers.h"
#include "social/links/url_manager.h"
#include "tutorial/tutorial_level_definition.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup.h"

namespace quintara::startup {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::SceneSystem;
using engine::The;

void GameLoader::Describe(engine::Description<GameLoader>& d) {
    d.Base<Component>()
        .Fields<&GameLoader::menuLoader, &GameLoader::tutorialLoader>()
        .Call<&GameLoader::ShowTutorialRunningPopup>("ShowTutorialRunningPopup");
}

void GameLoader::StartLoading(const player::User& profile, IGameLoadingObserver& observer) {
    core::Logger<GameLoader>().LogDebug("Started game loading. Collecting parameters");
    loadingObserver = &observer;
    // Both signs must agree: a progress of -1 counts as new only if HasFinishedTutorial is false
    // as well, and a progress of 0 does not count as new.
    const bool isNewUser = profile.tutorialProgress.Value() < 0 && !tutorial::HasFinishedTutorial();
    // A match of TutorialSkipping sends even a new user to the menu.
    loadParameters = {.isNewUser = isNewUser && !The<app::TutorialSkipping>().matches};
    if (GetModel<app::GameLoadModel>()->IsReload()) {
        core::Logger<GameLoader>().LogDebug("Reload. Ignoring deep link.");
        return LoadGame();
    }
    core::Logger<GameLoader>().LogDebug("Loading start deep link");
    // LoadGame runs as the callback, possibly within this call, so the observer and the parameters
    // have to be set by now.
    social::UrlManager::Instance().LoadGameStartUrl(engine::Bind<&GameLoader::LoadGame>(this), loadParameters);
}

void GameLoader::LoadGame() {
    core::Logger<GameLoader>().LogDebug("Loading game!");
    if (loadParameters.isNewUser) {
        core::Logger<GameLoader>().LogDebug("Load tutorial");
        return tutorialLoader->LoadTutorial(*loadingObserver);
    }
    core::Logger<GameLoader>().LogDebug("Load menu");
    menuLoader->LoadMenu(*loadingObserver);
}

void GameLoader::ShowTutorialRunningPopup() {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("GameLoader-TutorialRunning");
    popup->headerText = ui::LocalizedText("label_tutorialRunning_popUpHeader");
    popup->messageText = ui::LocalizedText("label_tutorialRunning_popUpDesc");
    // The button uses the stored observer, so the popup may only be shown after StartLoading.
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok,
                     engine::Bind(this, [this] { tutorialLoader->LoadTutorial(*loadingObserver); }));
    ui::OpenDialog(popup);
}

void TutorialGameLoader::Describe(engine::Description<TutorialGameLoader>& d) {
    d.Base<Component>().Fields<&TutorialGameLoader::gameModeDefinition>();
}

void TutorialGameLoader::LoadTutorial(IGameLoadingObserver& observer) {
    loadingObserver = &observer;
    StartRoutine(Load());
}

engine::Routine TutorialGameLoader::Load() {
    // The tutorial has no gradual progress: the full value is reported at once, and the frame that
    // follows gives the display a chance to show it before the match loads.
    loadingObserver->ReportProgress(100, true);
    co_await engine::NextFrame();
    pvp::LoadTutorialMatch(
        match::GameModeBuilder(-1, match::EMatchTypes::TutorialMatch).With(*gameModeDefinition).Build());
}

void MenuGameLoader::Describe(engine::Description<MenuGameLoader>& d) {
    d.Base<Component>().Fields<&MenuGameLoader::dialogController, &MenuGameLoader::maxConditionWaitTime>();
}

void MenuGameLoader::LoadMenu(IGameLoadingObserver& observer) {
    loadingObserver = &observer;
    StartRoutine(Load());
}

engine::Routine MenuGameLoader::Load() {
    // The scene load fills the range from this value to 100. With 40 before and the operation half
    // done, 60 * 0.5 = 30 is added and 70 reported.
    const int before = loadingObserver->GetPreSceneLoadingProgress();
    loadingObserver->ReportProgress(before, true);
    co_await engine::NextFrame();
    if (GetModel<app::ISceneModel>()->IsLoadingScene()) co_return;  // the game reloads, and will load another menu

    // Keeps the loading dialog in front of the menu while that is being built.
    constexpr int aboveMenuDialogs = 25000;
    // The controller is asked here because it is destroyed in the next step.
    if (auto* const dialog = dialogController->GetForegroundDialog()) dialog->SetDialogSortingIndex(aboveMenuDialogs);

    // The menu has its own DialogController. With two of them, every dialog would be opened twice.
    engine::Destroy(dialogController.Get());
    // Loaded additively, so that the loading screen, and with it this component and its routine,
    // lives on until the menu is ready.
    const auto operation = The<SceneSystem>().Load(app::Scenes::Menu.sceneName, engine::ESceneMode::Additive);
    while (!operation->IsDone()) {
        const float loaded = static_cast<float>(100 - before) * operation->Progress();
        loadingObserver->ReportProgress(before + static_cast<int>(std::nearbyint(loaded)), false);
        co_await engine::NextFrame();
    }
    // The menu becomes the active scene while both are loaded, before the loading screen goes
    // away.
    The<SceneSystem>().SetActiveScene(*The<SceneSystem>().FindScene(app::Scenes::Menu.sceneName));
    loadingObserver->ReportProgress(99, true);

    core::Logger<MenuGameLoader>().LogDebug("Waiting for load conditions.");
    const auto condition = app::Scenes::Menu.loadCondition;
    float timeLeft = maxConditionWaitTime;
    // Waits until the condition holds or maxConditionWaitTime is used up; a scene without a
    // condition is not waited for. After a timeout the menu is shown all the same, so a condition
    // that stays unmet cannot block the start.
    while (condition && !condition->IsFullfilled() && timeLeft > 0) {
        co_await engine::NextFrame();
        timeLeft -= The<engine::Clock>().DeltaTime();
    }
    // Also reached after a timeout; the remaining time is then zero or less.
    core::Logger<MenuGameLoader>().LogDebug("Load conditions fullfilled. Remaining time: {0}", timeLeft);
    loadingObserver->ReportProgress(100, true);
    co_await engine::NextFrame();

    core::Logger<MenuGameLoader>().LogDebug("Unloading LoadingScreen.");
    // This unloads the component's own scene, so it has to be the last step. The callback captures
    // nothing of the component, which may be gone by then, and unloads unused assets only once the
    // loading screen no longer holds its own.
    The<SceneSystem>().Unload(*Object().GetScene())->OnCompleted.Add([] {
        GetService<app::AssetLoadingService>()->UnloadUnusedAssets(true);
    });
}

}
