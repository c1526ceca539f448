/*
 * Exposes a scene name and mode as described fields, and hands both to the scene system in
 * LoadScene.
 */
#include "toolbox/scene/scene_loader.h"
#include "engine/world.h"

namespace quintara::toolbox {

void SceneLoader::Describe(engine::Description<SceneLoader>& d) {
    using D = SceneLoader;
    d.Base<Component>().Fields<&D::sceneName, &D::sceneMode>().Call<&D::LoadScene>("LoadScene");
}

void SceneLoader::LoadScene() { engine::The<engine::SceneSystem>().Load(sceneName, sceneMode); }

}
