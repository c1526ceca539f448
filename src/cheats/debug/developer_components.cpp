/*
 * Small components that let a scene or a tool try out loading, logging, sounds and effects.
 * Describe makes their authored fields and operations known, and the work then starts in
 * OnCreated, OnStarted or OnFrame, or when a described operation is called. The classes share no
 * state with each other; they act through engine services and through the components on or below
 * their own object.
 */
#include "cheats/debug/developer_components.h"

#include <cmath>

#include "app/scenes/game_scenes.h"
#include "engine/application.h"
#include "engine/audio/sounds.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/ui/input/input.h"
#include "engine/ui/shapes.h"
#include "match/view/loader.h"
#include "match/view/loading_steps.h"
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
    // Handed over first, because the Load call below passes only the name of the curtain's scene
    // and has no way to carry the config.
    meta::SceneLoadingCurtain::SetupLoading(std::move(config));
    // Additive, so the current scene stays loaded while the curtain comes up.
    The<engine::SceneSystem>().Load(app::Scenes::SceneLoadCurtain.sceneName, engine::ESceneMode::Additive);
}

void LoaderTester::Describe(engine::Description<LoaderTester>& d) {
    d.Base<Component>().Fields<&LoaderTester::progressTxt, &LoaderTester::progressBar>();
}

void LoaderTester::OnCreated() {
    auto* loader = Object().Get<match::Loader>();
    // A loader that is already on the object is used again, and gets the callbacks and steps of
    // this test.
    if (!loader) loader = &Object().Add<match::Loader>();
    // Callbacks and steps are set before Load, so that a report made during that call is not lost.
    loader->OnLoadingProgressUpdated = engine::Bind<&LoaderTester::ShowProgress>(this);
    loader->OnLoadingFinished = [](match::ELoadingResults) { engine::Log::Message("Loading finished!"); };
    loader->SetLoadingSteps({match::AdditiveSceneLoadingStep(app::Scenes::GameUI.sceneName)});
    loader->Load();
}

void LoaderTester::ShowProgress(float progress) const {
    // Rounds to the nearest percent: 0.426 becomes 42.6 and shows as 43%. The bar takes the
    // fraction itself.
    progressTxt->SetText(engine::Format("{0}%", std::lround(progress * 100)));
    progressBar->SetProgress(progress);
}

void QuitOnEscapeOrBack::OnFrame() {
    for (const engine::WindowEvent& event : The<engine::Input>().Events()) {
        const auto* const key = std::get_if<engine::KeyEvent>(&event);
        // Only the press counts, not the release of the same key. Events of other kinds give a
        // null key.
        if (key && key->isBack && key->isDown) The<engine::Application>().Quit();
    }
}

void LogComponent::Describe(engine::Description<LogComponent>& d) {
    using D = LogComponent;
    d.Base<Component>().Call<&D::Log>("Log").Call<&D::LogWarning>("LogWarning").Call<&D::LogError>("LogError");
}

void LogComponent::Write(engine::ELogType type, const std::string& text) const {
    // The text is an argument and not the format, so braces in it, such as {1}, are logged as they
    // are. It needs a local variable, because the list below only points to it.
    const engine::FormatArgument argument(text);
    engine::Log::Write(type, Object().name, "{0}", {&argument, 1});
}

void ImmediateSceneLoader::Describe(engine::Description<ImmediateSceneLoader>& d) {
    d.Base<Component>().Fields<&ImmediateSceneLoader::sceneName>();
}

void ImmediateSceneLoader::OnCreated() { The<engine::SceneSystem>().Load(sceneName); }

void EditorSpawnPrefabAtComponent::ComponentPrefabLinker::Describe(engine::Description<ComponentPrefabLinker>& d) {
    d.Fields<&ComponentPrefabLinker::prefab, &ComponentPrefabLinker::script>();
}

void EditorSpawnPrefabAtComponent::Describe(engine::Description<EditorSpawnPrefabAtComponent>& d) {
    using D = EditorSpawnPrefabAtComponent;
    d.Base<Component>().Fields<&D::spawnRules>().Call<&D::SpawnPrefabs>("SpawnPrefabs");
}

void EditorSpawnPrefabAtComponent::SpawnPrefabs() {
    for (const ComponentPrefabLinker& rule : spawnRules) {
        const engine::Class* const type = engine::Classes::Find(rule.script);
        if (!type) continue;
        // Searched anew for each rule, so a later rule can also match components in instances that
        // an earlier rule has created. Two matching components on one object give two instances,
        // and a second call adds another set.
        for (const Component* each : Object().GetAllBelow<Component>(false)) {
            if (engine::Classes::Of(*each).IsA(type->key)) Instantiate(*rule.prefab, &each->Object());
        }
    }
}

void OneShotSoundDispatcher::Describe(engine::Description<OneShotSoundDispatcher>& d) {
    using D = OneShotSoundDispatcher;
    d.Base<Component>().Fields<&D::clip, &D::volumeScale>().Call<&D::PlaySound>("PlaySound");
}

void OneShotSoundDispatcher::PlaySound() {
    if (clip) The<engine::Sounds>().Play(*clip, {.volume = volumeScale});
}

void TrailLayer::Describe(engine::Description<TrailLayer>& d) {
    d.Base<Component>().Fields<&TrailLayer::layerName, &TrailLayer::layerOrder>();
}

void TrailLayer::OnStarted() {
    // Without a trail on the object, nothing happens. The fields are read once, at the start, so
    // later changes to them do not move the trail.
    if (auto* const trail = Object().Get<engine::Trail>()) {
        trail->SetSorting({engine::SortingLayerFromName(layerName), layerOrder});
    }
}

}
