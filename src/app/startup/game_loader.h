#pragma once

#include "app/startup/game_load_parameters.h"
#include "engine/component.h"

namespace quintara::match {
class GameModeDefinition;
}
namespace quintara::player {
struct User;
}
namespace quintara::ui {
class DialogController;
}

namespace quintara::app {

// The start-up as its loaders see it. Progress is in percent.
class IGameLoadingObserver {
public:
    virtual ~IGameLoadingObserver() = default;
    virtual void ReportProgress(int progress, bool instant) = 0;
    virtual int GetPreSceneLoadingProgress() const = 0;
};

// Loads the menu beside the loading screen, and unloads the loading screen when the menu is ready.
class MenuGameLoader : public engine::Component {
public:
    static void Describe(engine::Description<MenuGameLoader>& d);
    void LoadMenu(IGameLoadingObserver& observer);

private:
    engine::Routine Load();

    engine::Ref<ui::DialogController> dialogController;  // of the loading screen
    float maxConditionWaitTime = 3;                      // in seconds

    IGameLoadingObserver* loadingObserver = nullptr;  // lies in the same scene
};

// Leads a new player straight into the first match of the tutorial.
class TutorialGameLoader : public engine::Component {
public:
    static void Describe(engine::Description<TutorialGameLoader>& d);
    void LoadTutorial(IGameLoadingObserver& observer);

private:
    engine::Routine Load();

    const match::GameModeDefinition* gameModeDefinition = nullptr;

    IGameLoadingObserver* loadingObserver = nullptr;  // lies in the same scene
};

// Leads a player who has logged in into the game.
class GameLoader : public engine::Component {
public:
    static void Describe(engine::Description<GameLoader>& d);
    void StartLoading(const player::User& profile, IGameLoadingObserver& observer);
    void ShowTutorialRunningPopup();  // leads on into the tutorial; for events that are authored

private:
    void LoadGame();

    engine::Ref<MenuGameLoader> menuLoader;
    engine::Ref<TutorialGameLoader> tutorialLoader;

    IGameLoadingObserver* loadingObserver = nullptr;  // lies in the same scene
    GameLoadParameters loadParameters;
};

}
