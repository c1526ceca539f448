#pragma once

#include "app/scenes/game_load_parameters.h"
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

namespace quintara::startup {

// The part of the start-up that the loaders below use. Progress is in percent.
class IGameLoadingObserver {
public:
    virtual ~IGameLoadingObserver() = default;
    virtual void ReportProgress(int progress, bool instant) = 0;
    virtual int GetPreSceneLoadingProgress() const = 0;
};

// Loads the menu while the loading screen is visible, and unloads the loading screen when the menu is ready.
class MenuGameLoader : public engine::Component {
public:
    static void Describe(engine::Description<MenuGameLoader>& d);
    void LoadMenu(IGameLoadingObserver& observer);

private:
    engine::Routine Load();

    engine::Ref<ui::DialogController> dialogController;  // the one of the loading screen
    float maxConditionWaitTime = 3;                      // in seconds

    IGameLoadingObserver* loadingObserver = nullptr;  // in the same scene, so it lives long enough
};

// Takes a new player directly to the first match of the tutorial.
class TutorialGameLoader : public engine::Component {
public:
    static void Describe(engine::Description<TutorialGameLoader>& d);
    void LoadTutorial(IGameLoadingObserver& observer);

private:
    engine::Routine Load();

    const match::GameModeDefinition* gameModeDefinition = nullptr;

    IGameLoadingObserver* loadingObserver = nullptr;  // in the same scene, so it lives long enough
};

// Starts the game after the login: the menu, or the tutorial for a new player.
class GameLoader : public engine::Component {
public:
    static void Describe(engine::Description<GameLoader>& d);
    void StartLoading(const player::User& profile, IGameLoadingObserver& observer);
    void ShowTutorialRunningPopup();  // called by authored events; the popup continues with the tutorial

private:
    void LoadGame();

    engine::Ref<MenuGameLoader> menuLoader;
    engine::Ref<TutorialGameLoader> tutorialLoader;

    IGameLoadingObserver* loadingObserver = nullptr;  // in the same scene, so it lives long enough
    app::GameLoadParameters loadParameters;
};

}
