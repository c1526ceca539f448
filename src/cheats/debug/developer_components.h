#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/component.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/ui/label.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::engine {
class AudioClip;
}

namespace quintara::cheats {

// Tests the curtain that covers a change of scenes.
class SceneLoadingDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SceneLoadingDebugger>& d);
    void TestLoading();

private:
    std::string TargetSceneName;
    float HideDelay = 0;
};

// Loads an empty scene with the match loader, and shows the progress.
class LoaderTester : public engine::Component {
public:
    static void Describe(engine::Description<LoaderTester>& d);

protected:
    void OnCreated() override;

private:
    void ShowProgress(float progress) const;

    engine::Ref<engine::Label> progressTxt;
    engine::Ref<toolbox::ProgressBar> progressBar;
};

class QuitOnEscapeOrBack : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<QuitOnEscapeOrBack>& d) { d.Base<Component>(); }
    void OnFrame() override;
};

// Lets authored events write to the log.
class LogComponent : public engine::Component {
public:
    static void Describe(engine::Description<LogComponent>& d);

private:
    void Log(const std::string& text) { Write(engine::ELogType::Log, text); }
    void LogWarning(const std::string& text) { Write(engine::ELogType::Warning, text); }
    void LogError(const std::string& text) { Write(engine::ELogType::Error, text); }
    void Write(engine::ELogType type, const std::string& text) const;
};

// Loads another scene at once, without a curtain.
class ImmediateSceneLoader : public engine::Component {
public:
    static void Describe(engine::Description<ImmediateSceneLoader>& d);

protected:
    void OnCreated() override;

private:
    std::string sceneName;
};

// Creates an instance of a template below each component of a given class.
class EditorSpawnPrefabAtComponent : public engine::Component {
public:
    static void Describe(engine::Description<EditorSpawnPrefabAtComponent>& d);
    void SpawnPrefabs();

private:
    struct ComponentPrefabLinker {
        static void Describe(engine::Description<ComponentPrefabLinker>& d);
        engine::Ref<engine::SceneObject> prefab;
        std::string script;  // the component's class name; empty: none
    };
    std::vector<ComponentPrefabLinker> spawnRules;
};

// Plays a sound with each call. Several sounds can overlap.
class OneShotSoundDispatcher : public engine::Component {
public:
    static void Describe(engine::Description<OneShotSoundDispatcher>& d);
    void PlaySound();

private:
    engine::AudioClip* clip = nullptr;
    float volumeScale = 1;
};

// Moves the trail on its object to another layer.
class TrailLayer : public engine::Component {
public:
    static void Describe(engine::Description<TrailLayer>& d);

protected:
    void OnStarted() override;

private:
    std::string layerName = "VFX";
    int layerOrder = 0;
};

class StringListAsset : public engine::Asset {
public:
    static void Describe(engine::Description<StringListAsset>& d) { d.Base<Asset>().Fields<&StringListAsset::list>(); }
    const std::vector<std::string>& List() const { return list; }

private:
    std::vector<std::string> list;
};

}
