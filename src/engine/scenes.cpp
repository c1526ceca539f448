/*
 * Carries scenes, objects and components from creation to release. Attach puts an object into a
 * hierarchy, UpdateActivity works out what is active below it, and Run and UpdateRunning call the
 * hooks and keep the per-frame lists. Destroying only moves ownership into the leaving lists;
 * EndFrame later runs the last hooks, frees what has left and carries out the queued scene
 * operations. Hooks can create, destroy or switch objects in the middle of this, so many loops
 * count by index or walk a copy.
 */
#include "engine/scenes.h"

#include <algorithm>
#include <functional>

#include "engine/error.h"
#include "engine/log.h"
#include "engine/object_builder.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {

namespace {

// Logs an exception in a hook, so that the frame and the other hooks go on.
template<class F> void Guard(const Component& component, const F& call) {
    try {
        call();
    } catch (const std::exception& exception) {
        Log::Exception(exception, SimpleName(typeid(component)) + " " + component.Object().name);
    }
}

template<class F> void ForEachBelow(SceneObject& top, const F& visit) {
    visit(top);
    for (std::size_t i = 0; i < top.Children().size(); ++i) ForEachBelow(*top.Children()[i], visit);
}

}

// The templates are not in the list of scenes and never become live, so look-ups pass them by and
// their objects stay inactive.
SceneSystem::SceneSystem() : templates(std::make_unique<Scene>("", nextId++)) {
    kept = &CreateScene("Kept");
    active = &CreateScene("Main");
    World::Current().BeforeEnd([this] { UnloadAll(); });
}

// Objects that the last hooks still add to the scene run no hooks themselves, and are freed with it.
void SceneSystem::Empty(Scene& scene) {
    scene.isLive = false;
    while (!scene.roots.empty()) Leave(*scene.roots.front());
}

void SceneSystem::UnloadAll() {
    std::vector<Scene*> all;
    for (const auto& scene : scenes) {
        // Read before Empty clears the flag. A scene still waiting for its activation is emptied
        // too, but not reported as unloaded.
        if (scene->isLive) all.push_back(scene.get());
        Empty(*scene);
    }
    FreeLeaving(all);
}

Scene* SceneSystem::FindScene(std::string_view name) const {
    const auto found = std::find_if(scenes.begin(), scenes.end(), [&](auto& each) { return each->name == name; });
    return found == scenes.end() ? nullptr : found->get();
}

std::vector<Scene*> SceneSystem::LoadedScenes() const {
    std::vector<Scene*> loaded;
    for (const auto& scene : scenes) {
        // Leaving out the kept scene is what lets its objects survive a Single load, which unloads
        // just the scenes listed here.
        if (scene->isLive && scene.get() != kept) loaded.push_back(scene.get());
    }
    return loaded;
}

Scene& SceneSystem::CreateScene(std::string name) {
    scenes.push_back(std::make_unique<Scene>(std::move(name), nextId++));
    scenes.back()->isLive = true;
    scenes.back()->startTime = The<Clock>().GameTime();
    return *scenes.back();
}

std::shared_ptr<SceneOperation> SceneSystem::Load(const std::string& name, ESceneMode mode) {
    auto scene = std::make_unique<Scene>(name, nextId++);
    // Built before anything is queued, so an exception leaves the system as it was. The scene is
    // not live yet, so its roots cannot become active before ChangeScenes.
    ObjectBuilder::BuildScene(*scene);
    auto operation = std::make_shared<SceneOperation>();
    operation->kind = mode == ESceneMode::Single ? SceneOperation::Kind::Single : SceneOperation::Kind::Additive;
    operation->sceneName = name;
    operation->scene = scene.get();
    scenes.push_back(std::move(scene));
    operations.push_back(operation);
    return operation;
}

std::shared_ptr<SceneOperation> SceneSystem::Unload(Scene& scene) {
    auto operation = std::make_shared<SceneOperation>();
    operation->kind = SceneOperation::Kind::Unload;
    operation->sceneName = scene.name;
    operation->scene = &scene;
    operations.push_back(operation);
    return operation;
}

void SceneSystem::MoveToScene(SceneObject& root, Scene& scene) {
    if (root.parent) throw Error("Only an object without a parent can be moved to another scene");
    auto& roots = root.scene->roots;
    const auto own = std::find_if(roots.begin(), roots.end(), [&](auto& each) { return each.get() == &root; });
    if (own == roots.end() || root.scene == &scene) return;
    auto held = std::move(*own);
    roots.erase(own);
    Attach(std::move(held), nullptr, scene);
}

std::unique_ptr<SceneObject> SceneSystem::Make(std::string name) {
    // make_unique cannot reach the private constructor. Without a scene the object is inactive, so
    // components added to it run no hooks yet.
    return std::unique_ptr<SceneObject>(new SceneObject(std::move(name), nullptr));
}

// Gives the object its place in the hierarchy, and runs the hooks that follow from it.
SceneObject& SceneSystem::Attach(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene) {
    SceneObject& attached = *object;
    attached.parent = parent;
    // The flag follows the new parent: a child moved out of a destroyed parent before that is
    // freed lives on, while one moved below a destroyed object leaves with it.
    const bool isLeaving = parent && parent->isLeaving;
    ForEachBelow(attached, [&](SceneObject& each) {
        each.scene = &scene;
        each.isLeaving = isLeaving;
    });
    attached.Siblings().push_back(std::move(object));
    attached.transform->Changed();
    SceneObject* const top = &attached;
    UpdateActivity({&top, 1});
    return attached;
}

void SceneSystem::UpdateActivity(std::span<SceneObject* const> tops) {
    std::vector<Component*> changed;
    const std::function<void(SceneObject&, bool)> spread = [&](SceneObject& object, bool isAboveActive) {
        const bool isActive = isAboveActive && object.isActive;
        // What lies below depends on this value and its own flags, so an unchanged value ends the
        // walk. Below an inactive parent, SetActive(true) gives false && true = false, which
        // equals the stored false, and no hook runs.
        if (isActive == object.isActiveInHierarchy) return;
        object.isActiveInHierarchy = isActive;
        for (const auto& component : object.components) changed.push_back(component.get());
        for (const auto& child : object.children) spread(*child, isActive);
    };
    for (SceneObject* top : tops) {
        spread(*top, top->parent ? top->parent->isActiveInHierarchy : top->scene && top->scene->isLive);
    }
    // Comes after all flags are set, so that no hook sees a half-updated tree.
    Run(changed);
}

// Calls OnCreated on all components before OnEnabled on the first.
void SceneSystem::Run(const std::vector<Component*>& components) {
    for (Component* component : components) {
        // An earlier hook may have switched the object off again; the component is then created at
        // the next activation.
        if (component->wasCreated || !component->object->isActiveInHierarchy) continue;
        // Set first, so that an OnCreated that leads to another Run is not called twice.
        component->wasCreated = true;
        Guard(*component, [&] { component->OnCreated(); });
    }
    for (Component* component : components) {
        UpdateRunning(*component);
        // Routines end with the object's activity; disabling only the component leaves them
        // running.
        if (!component->object->isActiveInHierarchy) component->StopAllRoutines();
    }
}

void SceneSystem::UpdateRunning(Component& component) {
    const bool shouldRun = component.wasCreated && component.isEnabled && component.object->isActiveInHierarchy;
    if (component.isRunning == shouldRun) return;
    // Set before the hook, so that a change made inside it counts: if OnEnabled calls
    // SetEnabled(false), OnDisabled runs at once, inside OnEnabled.
    component.isRunning = shouldRun;
    // Entries are blanked rather than erased, because a CallRound may be walking the list. Running
    // again in the same frame appends a new entry, and the blank one causes no second call.
    const auto list = [&]<class T>(std::vector<FrameCall<T>>& calls) {
        auto* const hook = dynamic_cast<T*>(&component);
        if (!hook) return;
        if (shouldRun) {
            calls.push_back({&component, hook});
        } else {
            for (auto& call : calls) {
                if (call.component == &component) call.component = nullptr;  // dropped after the next round
            }
        }
    };
    list(perFrame);
    list(latePerFrame);
    list(rectListeners);
    // A component switched off and on before its start is listed twice; StartComponents skips the
    // second entry by wasStarted.
    if (shouldRun && !component.wasStarted) starting.push_back(&component);
    Guard(component, [&] { shouldRun ? component.OnEnabled() : component.OnDisabled(); });
}

void SceneSystem::StartComponents() {
    for (std::size_t i = 0; i < starting.size(); ++i) {  // components that a hook adds are started in this frame, too
        Component& component = *starting[i];
        // One that is not running drops out here; UpdateRunning lists it again when it next runs.
        if (component.wasStarted || !component.isRunning || component.IsLeaving()) continue;
        component.wasStarted = true;
        Guard(component, [&] { component.OnStarted(); });
    }
    starting.clear();
}

namespace {

// Components that are added during the loop are first called in the next frame.
template<class Calls, class F> void CallRound(Calls& calls, const F& call) {
    const std::size_t count = calls.size();
    for (std::size_t i = 0; i < count; ++i) {
        Component* const component = calls[i].component;
        // Destroyed components stay listed until FreeLeaving disables them, so they have to be
        // skipped.
        if (!component || component->IsLeaving()) continue;
        Guard(*component, [&] { call(calls[i]); });
    }
    std::erase_if(calls, [](const auto& each) { return !each.component; });
}

}

void SceneSystem::CallPerFrame() {
    CallRound(perFrame, [](const auto& call) {
        auto* const hook = call.hook;
        hook->OnFrame();
    });
}

void SceneSystem::CallLatePerFrame() {
    CallRound(latePerFrame, [](const auto& call) {
        auto* const hook = call.hook;
        hook->OnLateFrame();
    });
}

void SceneSystem::TellRectChanges() {
    CallRound(rectListeners, [](auto& call) {
        const int version = call.component->GetTransform().SizeVersion();
        if (version == call.sizeVersion) return;
        // Stored before the hook, which may move the list and with it the entry. Several size
        // changes between two rounds lead to one call.
        call.sizeVersion = version;
        auto* const hook = call.hook;
        hook->OnRectChanged();
    });
}

void SceneSystem::EndFrame() {
    const double now = The<Clock>().GameTime();
    for (auto& timed : leavingLater) {
        if (timed.due <= now) Destroy(timed.object.Get());
    }
    std::erase_if(leavingLater, [&](const Timed& timed) { return timed.due <= now || !timed.object; });
    FreeLeaving({});
    ChangeScenes();
}

// Works in three passes: hooks, then EndLife, then freeing. A component can therefore still reach
// others that leave in the same frame from its last hooks.
void SceneSystem::FreeLeaving(const std::vector<Scene*>& unloading) {
    const auto end = [&](Component& component) {
        if (component.isRunning) {
            // With the flag off, UpdateRunning calls OnDisabled ahead of OnDestroyed and blanks
            // the per-frame entries, which would otherwise point to freed memory.
            component.isEnabled = false;
            UpdateRunning(component);
        }
        component.StopAllRoutines();
        if (component.wasCreated) Guard(component, [&] { component.OnDestroyed(); });
        // A component that a hook destroys after its object was already handled comes by here
        // again; the cleared flag spares it a second OnDestroyed.
        component.wasCreated = false;
    };
    // These positions are kept between the calls of runHooks, so a later call handles only what
    // has left since.
    std::size_t objects = 0, components = 0;
    const auto runHooks = [&] {
        // Hooks may destroy more objects.
        while (objects < leavingObjects.size() || components < leavingComponents.size()) {
            if (components < leavingComponents.size()) {
                end(*leavingComponents[components++]);
                continue;
            }
            ForEachBelow(*leavingObjects[objects++], [&](SceneObject& object) {
                for (std::size_t i = 0; i < object.components.size(); ++i) end(*object.components[i]);
            });
        }
    };
    runHooks();
    for (const Scene* scene : unloading) {
        try {
            OnSceneUnloaded(scene);
        } catch (const std::exception& exception) {
            Log::Exception(exception, scene->name);
        }
        runHooks();
    }
    // The list holds plain pointers, so whatever is about to be freed has to go from it.
    std::erase_if(starting, [](Component* each) { return each->IsLeaving(); });
    for (const auto& component : leavingComponents) component->EndLife();
    for (const auto& object : leavingObjects) {
        ForEachBelow(*object, [](SceneObject& each) {
            each.EndLife();
            for (const auto& component : each.components) component->EndLife();
        });
    }
    const auto freedComponents = std::exchange(leavingComponents, {});
    const auto freedObjects = std::exchange(leavingObjects, {});
}

void SceneSystem::ChangeScenes() {
    // Operations queued by the hooks below wait for the next frame, as do those that are not
    // allowed yet.
    const auto due = std::exchange(operations, {});
    for (const auto& operation : due) {
        if (!operation->isAllowed) {
            operations.push_back(operation);
            continue;
        }
        // A scene that has just replaced all others has also replaced the one that is to be unloaded.
        const auto isIts = [&](const auto& each) { return each.get() == operation->scene; };
        if (std::none_of(scenes.begin(), scenes.end(), isIts)) continue;
        std::vector<Scene*> unloading;
        if (operation->kind == SceneOperation::Kind::Unload) unloading = {operation->scene};
        // The new scene is not live yet, so it is not among these. If two Single loads are due
        // together, the second unloads the scene of the first.
        if (operation->kind == SceneOperation::Kind::Single) unloading = LoadedScenes();
        for (Scene* scene : unloading) Empty(*scene);
        FreeLeaving(unloading);
        // The scenes go only after FreeLeaving, whose hooks and handlers still use them.
        std::erase_if(scenes, [&](const auto& each) {
            return std::find(unloading.begin(), unloading.end(), each.get()) != unloading.end();
        });
        const bool hasLostActive = std::find(unloading.begin(), unloading.end(), active) != unloading.end();
        if (operation->kind != SceneOperation::Kind::Unload) {
            Scene& scene = *operation->scene;
            // Set before the hooks run, so that objects they make land in the new scene.
            if (hasLostActive) active = &scene;
            scene.isLive = true;
            scene.startTime = The<Clock>().GameTime();
            // A copy, as hooks may change the scene's roots. Passing them in one call lets
            // OnCreated run across the scene before the first OnEnabled.
            std::vector<SceneObject*> roots;
            for (const auto& root : scene.roots) roots.push_back(root.get());
            UpdateActivity(roots);
            OnSceneLoaded(&scene);
        } else if (hasLostActive) {
            // The scene added last takes over. The kept scene is not a candidate, so an empty one
            // is made if no other is left.
            const auto left = LoadedScenes();
            active = left.empty() ? &CreateScene("Main") : left.back();
        }
        operation->isDone = true;
        operation->OnCompleted();
    }
}

SceneObject& NewObject(std::string name, SceneObject* parent) {
    auto& system = The<SceneSystem>();
    return system.Attach(system.Make(std::move(name)), parent, parent ? *parent->GetScene() : system.ActiveScene());
}

std::unique_ptr<SceneObject> SceneSystem::CopyTree(const SceneObject& original, Twins& twins) {
    auto copy = Make(original.name);
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->isActive = original.isActive;
    twins[original.GetLife().get()] = copy.get();
    for (std::size_t i = 0; i < original.components.size(); ++i) {
        Component& from = *original.components[i];
        from.OnBeforeCopied();
        // The constructor puts a transform at index 0 and Leave refuses to remove it, so the
        // copy's own is used there. The others run no hooks, as the copy has no scene yet.
        Component& to = i == 0 ? *copy->transform : copy->Add(Classes::Of(from));
        twins[from.GetLife().get()] = &to;
    }
    for (const auto& child : original.children) {
        auto below = CopyTree(*child, twins);
        below->parent = copy.get();
        copy->children.push_back(std::move(below));
    }
    return copy;
}

// Copies all objects before the first field, so that references can lead into the copy.
std::unique_ptr<SceneObject> SceneSystem::Copy(const SceneObject& original) {
    Twins twins;
    auto copy = CopyTree(original, twins);
    // Relies on CopyTree having made components and children in the same order. A reference from a
    // button to its child label ends at the copied label; one to an object outside the tree keeps
    // its target.
    const std::function<void(const SceneObject&, SceneObject&)> copyFields = [&](const auto& from, auto& to) {
        for (std::size_t i = 0; i < from.components.size(); ++i) {
            const Component& source = *from.components[i];
            Classes::Of(source).Copy(dynamic_cast<void*>(to.components[i].get()), dynamic_cast<const void*>(&source),
                                     twins);
        }
        for (std::size_t i = 0; i < from.children.size(); ++i) copyFields(*from.children[i], *to.children[i]);
    };
    copyFields(original, *copy);
    return copy;
}

void SceneSystem::Place(std::unique_ptr<SceneObject> copy, const SceneObject& original, SceneObject* parent,
                        bool keepWorldPlace) {
    for (Component* component : copy->GetAllBelow<Component>()) component->OnFieldsSet();
    copy->parent = parent;  // placed before it is activated, because its hooks may use its position
    if (keepWorldPlace) copy->transform->SetWorldPlaceLike(original.GetTransform());
    Attach(std::move(copy), parent, parent ? *parent->scene : *active);
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, bool keepWorldPlace) {
    auto& system = The<SceneSystem>();
    auto made = system.Copy(original);
    SceneObject& copy = *made;
    system.Place(std::move(made), original, parent, keepWorldPlace);
    return copy;
}

Component& Instantiate(const Component& original, SceneObject* parent, bool keepWorldPlace) {
    auto& system = The<SceneSystem>();
    const auto originals = original.Object().Components();
    const auto isOriginal = [&](const auto& each) { return each.get() == &original; };
    // CopyTree keeps the order of components, so the original's position also finds its copy:
    // index 2 leads to index 2.
    const auto index = std::find_if(originals.begin(), originals.end(), isOriginal) - originals.begin();
    auto made = system.Copy(original.Object());
    // Looked up first, because a hook may remove components.
    Component& copy = *made->Components()[static_cast<std::size_t>(index)];
    system.Place(std::move(made), original.Object(), parent, keepWorldPlace);
    return copy;
}

void Destroy(SceneObject* object) {
    if (object) The<SceneSystem>().Leave(*object);
}

void Destroy(Component* component) {
    if (component) The<SceneSystem>().Leave(*component);
}

void SceneSystem::Leave(SceneObject& object) {
    if (object.isLeaving) return;
    auto& siblings = object.Siblings();
    const auto own = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == &object; });
    // Everything below is marked, but only the top changes its owner; the children stay in it and
    // are freed with it.
    ForEachBelow(object, [](SceneObject& each) { each.isLeaving = true; });
    leavingObjects.push_back(std::move(*own));
    siblings.erase(own);
}

void SceneSystem::Leave(Component& component) {
    // Destroying a transform is ignored, because its object keeps using it.
    if (component.isLeaving || &component == component.object->transform) return;
    auto& components = component.object->components;
    const auto own =
        std::find_if(components.begin(), components.end(), [&](auto& each) { return each.get() == &component; });
    component.isLeaving = true;
    leavingComponents.push_back(std::move(*own));
    components.erase(own);
}

void DestroyAfter(SceneObject& object, float seconds) {
    // Counts in game time: 2 seconds from time 10 give 12, and the object leaves in the first
    // EndFrame at 12 or later. With 0 it leaves in the next EndFrame.
    The<SceneSystem>().leavingLater.push_back({&object, The<Clock>().GameTime() + seconds});
}

}
