#pragma once

#include "app/scenes/game_scenes.h"
#include "engine/animation/animator.h"

namespace quintara::meta {

// Hides a change of scenes. It has its own scene, "SceneLoading": it closes, changes the scenes behind it, and opens
// again when the new one is ready. Its animator has the bool "IsVisible" and the states "Loop" and "Outro".
class SceneLoadingCurtain : public engine::Component {
public:
    static void Describe(engine::Description<SceneLoadingCurtain>& d);

    static void SetupLoading(app::CurtainSceneLoadConfig config);  // for the next curtain

protected:
    void OnStarted() override;

private:
    engine::Routine Run(app::CurtainSceneLoadConfig config);
    engine::Routine Open(app::CurtainSceneLoadConfig config);

    engine::Ref<engine::Animator> animator;
    float maxConditionWaitTime = 3;  // in seconds
    float extraTimeout = 1;          // seconds after which an outro that has not ended is cut off
};

}
