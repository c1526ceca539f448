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
    std::shared_ptr<const core::ICondition> loadCondition;  // when it is ready to be shown; none: once it is loaded
};

extern const SceneEntry SceneLoadCurtain, Menu, Game, Matchmaking, LoadingScreen, GameUI, EmptyScene, MatchLoader,
    Streaming;

}

struct LoadSceneVO {
    Scenes::SceneEntry scene;
    engine::ESceneMode mode = engine::ESceneMode::Single;
    bool showCurtain = false;  // the curtain decides about what follows
    bool asyncLoading = false;
    bool activateImmediately = true;  // or when the requester allows the loading operation to
};

// What the curtain does: when it is closed it loads the scene, and when it has opened it calls back.
struct CurtainSceneLoadConfig {
    Scenes::SceneEntry scene;
    float showDelay = 0;  // in seconds
    engine::Callback<> callback;
};

// One scene can be loaded at a time; a request in between is refused.
class LoadSceneSignal : public engine::Signal<LoadSceneVO> {};
class BeforeLoadingSceneSignal : public engine::Signal<> {};
class StartedLoadingSceneSignal : public engine::Signal<std::string> {};  // with the scene's name
class BeforeChangingSceneSignal : public engine::Signal<> {};             // the scene is there, but not started

class ISceneModel : public core::IModel {
public:
    virtual bool IsLoadingScene() const = 0;
    virtual float LoadingProgess() const = 0;  // 0 to 1; 0 when nothing is loaded asynchronously
    virtual engine::SceneOperation* LoadingOperation() const = 0;
};

}
