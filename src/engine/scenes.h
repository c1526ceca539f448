#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/callback_list.h"
#include "engine/scene_object.h"

namespace quintara::engine {

// A set of objects that come and go together.
class Scene {
public:
    explicit Scene(std::string name, int id) : name(std::move(name)), id(id) {}

    const std::string& Name() const { return name; }  // empty for the scene of templates
    int Id() const { return id; }                     // never used again
    bool IsLoaded() const { return isLive; }
    double StartTime() const { return startTime; }  // the game time at which it was loaded
    std::span<const std::unique_ptr<SceneObject>> Roots() const { return roots; }

private:
    friend class SceneObject;
    friend class SceneSystem;

    std::string name;
    int id;
    bool isLive = false;  // hooks run only while this is true
    double startTime = 0;
    std::vector<std::unique_ptr<SceneObject>> roots;
};

enum class ESceneMode { Single, Additive };

// The loading or unloading of a scene.
class SceneOperation {
public:
    bool IsDone() const { return isDone; }
    // The file is already read, so only the activation is missing.
    float Progress() const { return isDone ? 1.0f : 0.9f; }
    void SetAllowActivation(bool allow) { isAllowed = allow; }

    CallbackList<> OnCompleted;

private:
    friend class SceneSystem;

    enum class Kind { Single, Additive, Unload };
    Kind kind;
    std::string sceneName;
    Scene* scene = nullptr;
    bool isAllowed = true;
    bool isDone = false;
};

// All scenes of a world, and the hooks of their components.
//
// Scenes change at the end of a frame. A scene that replaces all others is only loaded after their objects have run
// OnDestroyed and OnSceneUnloaded was raised, so everything of the old scenes is released before anything new is
// created.
class SceneSystem {
public:
    SceneSystem();

    Scene& ActiveScene() const { return *active; }  // new objects are added to this scene
    void SetActiveScene(Scene& scene) { active = &scene; }
    Scene* FindScene(std::string_view name) const;
    std::vector<Scene*> LoadedScenes() const;

    // Reads assets/scenes/NAME.json; a broken file throws here, before anything has changed.
    std::shared_ptr<SceneOperation> Load(const std::string& name, ESceneMode mode = ESceneMode::Single);
    // Never completes if, in the same frame, another scene replaces this one first.
    std::shared_ptr<SceneOperation> Unload(Scene& scene);
    Scene& CreateScene(std::string name);  // an empty one, loaded at once

    void MoveToScene(SceneObject& root, Scene& scene);
    void KeepAlive(SceneObject& root) { MoveToScene(root, *kept); }  // the object stays when scenes change

    CallbackList<const Scene*> OnSceneLoaded;
    CallbackList<const Scene*> OnSceneUnloaded;  // its objects run no more hooks, but can still be called

    // Look-ups over all loaded scenes.
    template<class T> T* FindActive() const {
        for (const auto& scene : scenes) {
            for (const auto& root : scene->roots) {
                if (!scene->isLive || !root->IsActive()) continue;
                if (T* found = root->GetBelow<T>(false)) return found;
            }
        }
        return nullptr;
    }
    template<class T> std::vector<T*> FindAllActive() const {
        std::vector<T*> found;
        for (const auto& scene : scenes) {
            for (const auto& root : scene->roots) {
                if (scene->isLive && root->IsActive()) root->CollectBelow(found, false);
            }
        }
        return found;
    }

    // The frame loop's calls, in this order.
    void StartComponents();
    void CallPerFrame();
    void CallLatePerFrame();
    void TellRectChanges();
    void EndFrame();

    Scene& Templates() { return *templates; }

private:
    friend class Component;
    friend class SceneObject;
    friend class ObjectBuilder;
    friend SceneObject& NewObject(std::string, SceneObject*);
    friend SceneObject& Instantiate(const SceneObject&, SceneObject*, bool);
    friend Component& Instantiate(const Component&, SceneObject*, bool);
    friend void Destroy(SceneObject*);
    friend void Destroy(Component*);
    friend void DestroyAfter(SceneObject&, float);

    template<class T> struct FrameCall {
        Component* component;
        T* hook;
        int sizeVersion = -1;  // the last size version that a rect listener was told
    };

    std::unique_ptr<SceneObject> Make(std::string name);
    std::unique_ptr<SceneObject> Copy(const SceneObject& original);
    std::unique_ptr<SceneObject> CopyTree(const SceneObject& original, Twins& twins);
    void Place(std::unique_ptr<SceneObject> copy, const SceneObject& original, SceneObject* parent,
               bool keepWorldPlace);
    void Leave(SceneObject& object);
    void Leave(Component& component);
    SceneObject& Attach(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene);
    void UpdateActivity(std::span<SceneObject* const> tops);
    void Run(const std::vector<Component*>& components);
    void UpdateRunning(Component& component);
    void Empty(Scene& scene);
    void UnloadAll();
    void FreeLeaving(const std::vector<Scene*>& unloading);
    void ChangeScenes();

    int nextId = 1;  // of objects, components and scenes
    std::vector<std::unique_ptr<Scene>> scenes;
    Scene* active;
    Scene* kept;
    std::unique_ptr<Scene> templates;
    std::vector<std::shared_ptr<SceneOperation>> operations;

    std::vector<Component*> starting;
    std::vector<FrameCall<IPerFrame>> perFrame;
    std::vector<FrameCall<ILatePerFrame>> latePerFrame;
    std::vector<FrameCall<IRectListener>> rectListeners;

    std::vector<std::unique_ptr<SceneObject>> leavingObjects;
    std::vector<std::unique_ptr<Component>> leavingComponents;
    struct Timed {
        Ref<SceneObject> object;
        double due;
    };
    std::vector<Timed> leavingLater;
};

}
