/*
 * Offers a trial of the loading curtain and a component that quits the application on the back
 * key.
 */
#include "cheats/developer_components.h"

#include "app/scenes/scenes.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/ui/input/input.h"
#include "meta/menu/scene_loading_curtain.h"

namespace quintara::cheats {

using engine::The;

void SceneLoadingDebugger::Describe(engine::Description<SceneLoadingDebugger>& d) {
    using D = SceneLoadingDebugger;
    d.Base<Component>().Fields<&D::TargetSceneName, &D::HideDelay>().Call<&D::TestLoading>("TestLoading");
}

void SceneLoadingDebugger::TestLoading() {
    app::CurtainSceneLoadConfig config{.scene = {TargetSceneName}, .showDelay = HideDelay};
    config.callback = [] { engine::Log::Message("Callback executed."); };
    // The configuration has to be in place before the curtain's scene is loaded. That scene is
    // loaded additively, so the current one stays while the curtain appears.
    meta::SceneLoadingCurtain::SetupLoading(std::move(config));
    The<engine::SceneSystem>().Load(app::Scenes::SceneLoadCurtain.sceneName, engine::ESceneMode::Additive);
}

void QuitOnEscapeOrBack::OnFrame() {
    for (const engine::WindowEvent& event : The<engine::Input>().Events()) {
        const auto* const key = std::get_if<engine::KeyEvent>(&event);
        // Events of other kinds give a null key. Checking isDown reacts to the press alone and not
        // to the release as well.
        if (key && key->isBack && key->isDown) The<engine::Application>().Quit();
    }
}

}
