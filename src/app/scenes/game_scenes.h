#pragma once

#include <memory>
#include <string>

#include "core/common/conditions.h"
#include "core/messaging/binding.h"
#include "engine/scenes.h"
#include "engine/signal.h"

namespace quintara::app {

// The scenes of the game by name.
namespace Scenes {

struct SceneEntry {
    std::string sceneName;
    // When the scene is ready to be shown; null: as soon as it is loaded.
    std::shared_ptr<const core::ICondition> loadCondition;
};

extern const SceneEntry SceneLoadCurtain, Menu, Game, Matchmaking, LoadingScreen, GameUI, EmptyScene, MatchLoader,
    Streaming;

}

struct LoadSceneVO {
    Scenes::SceneEntry scene;
    engine::ESceneMode mode = engine::ESceneMode::Single;
    bool showCurtain = false;  // the curtain loads the scene and ignores the fields below
    bool asyncLoading = false;
    bool activateImmediately = true;  // false: activated when the caller allows the loading operation to do so
};

// Parameters of the curtain. It loads the scene once it is closed, and calls `callback` once it has opened again.
struct CurtainSceneLoadConfig {
    Scenes::SceneEntry scene;
    float showDelay = 0;  // in seconds
    engine::Callback<> callback;
};

// Only one scene can be loaded at a time; other requests are refused meanwhile.
class LoadSceneSignal : public engine::Signal<LoadSceneVO> {};
class BeforeLoadingSceneSignal : public engine::Signal<> {};
class StartedLoadingSceneSignal : public engine::Signal<std::string> {};  // with the scene's name
class BeforeChangingSceneSignal : public engine::Signal<> {};             // the new scene is loaded, but not started

class ISceneModel : public core::IModel {
public:
    virtual bool IsLoadingScene() const = 0;
    virtual float LoadingProgess() const = 0;  // 0 to 1; 0 without an asynchronous load
    virtual engine::SceneOperation* LoadingOperation() const = 0;
};

}
