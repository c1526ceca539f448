/*
 * Declares two small components for developers, one started by a described call and the other
 * checking the input every frame.
 */
#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::cheats {

// Tries the curtain over a change of scenes.
class SceneLoadingDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SceneLoadingDebugger>& d);
    void TestLoading();

private:
    // Goes into the curtain's configuration as the scene to load.
    std::string TargetSceneName;
    float HideDelay = 0;
};

class QuitOnEscapeOrBack : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<QuitOnEscapeOrBack>& d) { d.Base<Component>(); }
    void OnFrame() override;
};

}
