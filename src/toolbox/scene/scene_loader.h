#pragma once

#include <string>
#include "engine/scenes.h"

namespace quintara::toolbox {

// Loads a scene when an authored event, of a button or an animation, calls "LoadScene".
class SceneLoader : public engine::Component {
public:
    static void Describe(engine::Description<SceneLoader>& d);
    void LoadScene();

private:
    std::string sceneName;
    engine::ESceneMode sceneMode = engine::ESceneMode::Single;
};

}
