/*
 * Takes a player from the loading screen into the menu. GameLoader works out the load parameters,
 * lets the url manager handle a start link unless this is a reload, and then hands over to
 * MenuGameLoader. That one runs a routine over many frames, which loads the menu scene beside the
 * current one, waits for its load condition and finally unloads its own scene. The observer is
 * kept as a plain pointer throughout, so it must live as long as the loading does.
 */
#include "app/startup/game_loader.h"

#include <cmath>

#include "app/assets/asset_loading_service.h"
#include "app/context/vellmora_game_context.h"
#include "app/scenes/scenes.h"
#include "core/logging/log_manager.h"
#include "engine/time.h"
#include "player/account/login.h"
#include "social/url_manager.h"
#include "toolbox/storage/preference_store.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::app {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::SceneSystem;
using engine::The;

void GameLoader::Describe(engine::Description<GameLoader>& d) { d.Base<Component>().Fields<&GameLoader::menuLoader>(); }

void GameLoader::StartLoading(const player::User& profile, IGameLoadingObserver& observer) {
    core::Logger<GameLoader>().LogDebug("Started game loading. Collecting parameters");
    loadingObserver = &observer;
    const int tutorialLevel = GetService<toolbox::ILocalStorageReader>()->GetInt(player::TUTORIAL_LEVEL_INDEX, 0);
    // Both sources must agree: a profile progress of -1 does not make a new user if the local
    // storage already holds the finished index.
    loadParameters = {.isNewUser = profile.tutorialProgress.Value() < 0 && tutorialLevel != player::tutorialFinished};
    if (GetModel<GameLoadModel>()->IsReload()) {
        core::Logger<GameLoader>().LogDebug("Reload. Ignoring deep link.");
        return LoadGame();
    }
    core::Logger<GameLoader>().LogDebug("Loading start deep link");
    // LoadGame is passed as the callback, so the menu starts to load when the url manager calls
    // back, not when this line returns.
    social::UrlManager::Instance().LoadGameStartUrl(engine::Bind<&GameLoader::LoadGame>(this), loadParameters);
}

void GameLoader::LoadGame() {
    core::Logger<GameLoader>().LogDebug("Loading game!");
    core::Logger<GameLoader>().LogDebug("Load menu");
    menuLoader->LoadMenu(*loadingObserver);
}

void MenuGameLoader::Describe(engine::Description<MenuGameLoader>& d) {
    d.Base<Component>().Fields<&MenuGameLoader::dialogController, &MenuGameLoader::maxConditionWaitTime>();
}

void MenuGameLoader::LoadMenu(IGameLoadingObserver& observer) {
    loadingObserver = &observer;
    StartRoutine(Load());
}

engine::Routine MenuGameLoader::Load() {
    const int before = loadingObserver->GetPreSceneLoadingProgress();
    loadingObserver->ReportProgress(before, true);
    co_await engine::NextFrame();

    // The menu builds itself behind the loading dialog.
    constexpr int aboveMenuDialogs = 25000;
    // Has to come before the controller is destroyed, since the dialog is found through it.
    if (auto* const dialog = dialogController->GetForegroundDialog()) dialog->SetDialogSortingIndex(aboveMenuDialogs);

    // The menu brings its own controller, and two of them would both open every dialog.
    engine::Destroy(dialogController.Get());
    // Additive loading keeps the current scene, and with it this component and its routine, while
    // the menu loads.
    const auto operation = The<SceneSystem>().Load(Scenes::Menu.sceneName, engine::ESceneMode::Additive);
    while (!operation->IsDone()) {
        // Maps the scene's progress onto what is left of the bar: with 40 percent done before and
        // the scene half loaded, 60 * 0.5 = 30 is added, which gives 70.
        const float loaded = static_cast<float>(100 - before) * operation->Progress();
        loadingObserver->ReportProgress(before + static_cast<int>(std::nearbyint(loaded)), false);
        co_await engine::NextFrame();
    }
    // The scene is looked up after the load is done, because the result is dereferenced without a
    // check.
    The<SceneSystem>().SetActiveScene(*The<SceneSystem>().FindScene(Scenes::Menu.sceneName));
    loadingObserver->ReportProgress(99, true);

    core::Logger<MenuGameLoader>().LogDebug("Waiting for load conditions.");
    const auto condition = Scenes::Menu.loadCondition;
    float timeLeft = maxConditionWaitTime;
    // Without a condition there is no wait. With one, the menu is shown after maxConditionWaitTime
    // at the latest, give or take a frame, even if it is not met.
    while (condition && !condition->IsFullfilled() && timeLeft > 0) {
        co_await engine::NextFrame();
        timeLeft -= The<engine::Clock>().DeltaTime();
    }
    core::Logger<MenuGameLoader>().LogDebug("Load conditions fullfilled. Remaining time: {0}", timeLeft);
    loadingObserver->ReportProgress(100, true);
    co_await engine::NextFrame();

    core::Logger<MenuGameLoader>().LogDebug("Unloading LoadingScreen.");
    // This unloads the scene in which this component lives, so the handler captures nothing of it.
    The<SceneSystem>().Unload(*Object().GetScene())->OnCompleted.Add([] {
        GetService<AssetLoadingService>()->UnloadUnusedAssets(true);
    });
}

}
