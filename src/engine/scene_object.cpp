/*
 * Moves objects within the hierarchy, finds them by path, and hands changes of state to
 * SceneSystem, which runs the hooks that follow. The list of children or roots owns its objects,
 * so a move takes the pointer out of one list and gives it to Attach for another. An object
 * without a parent needs a scene before its siblings can be asked for.
 */
#include "engine/scene_object.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/world.h"

namespace quintara::engine {

Component::Component() : id(The<SceneSystem>().nextId++) {}
Component::~Component() = default;

void Component::Describe(Description<Component>& d) { d.Field<&Component::isEnabled>("enabled"); }

Transform& Component::GetTransform() const { return object->GetTransform(); }

void Component::SetEnabled(bool enabled) {
    isEnabled = enabled;
    // Without an object only the flag changes; Run reads it once the component is adopted and its
    // object is active.
    if (object) The<SceneSystem>().UpdateRunning(*this);
}

bool Component::IsLeaving() const { return isLeaving || object->IsLeaving(); }

bool Component::IsActiveAndEnabled() const { return isEnabled && object->IsActiveInHierarchy(); }

RoutineHandle Component::StartRoutine(Routine routine) {
    // Only the object's activity counts: a disabled component on an active object can still start
    // routines.
    if (!object->IsActiveInHierarchy()) {
        Log::Error("Cannot start a routine: '{0}' is not active", object->name);
        return nullptr;
    }
    return The<RoutineRunner>().Start(*this, std::move(routine));
}

void Component::StopRoutine(const RoutineHandle& routine) { The<RoutineRunner>().Stop(routine); }
void Component::StopAllRoutines() { The<RoutineRunner>().StopAll(*this); }

SceneObject::SceneObject(std::string name, Scene* scene)
    : name(std::move(name)),
      id(The<SceneSystem>().nextId++),
      scene(scene) {
    // Has to be the first component: CopyTree relies on index 0 being the transform that a new
    // object already has.
    transform = &Add<Transform>();
}

SceneObject::~SceneObject() = default;

bool SceneObject::IsTemplate() const { return scene && scene->Name().empty(); }

void SceneObject::SetActive(bool active) {
    if (isActive == active) return;
    isActive = active;
    SceneObject* const self = this;
    The<SceneSystem>().UpdateActivity({&self, 1});
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
    return parent ? parent->children : scene->roots;
}

void SceneObject::SetParent(SceneObject* newParent, bool keepWorldPlace) {
    if (newParent == parent) return;
    if (newParent && newParent->IsBelow(*this)) throw Error("'" + name + "' cannot be moved below itself");
    auto& siblings = Siblings();
    const auto own = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
    if (own == siblings.end()) return;  // destroyed

    // Read while the old parent still applies; after Attach they would be worked out from the new
    // one.
    const Vector3 position = transform->Position(), lossyScale = transform->LossyScale();
    const Quaternion rotation = transform->Rotation();
    SceneObject* const oldParent = parent;
    auto held = std::move(*own);
    siblings.erase(own);
    transform->Changed();
    The<SceneSystem>().Attach(std::move(held), newParent, newParent ? *newParent->scene : *scene);

    if (keepWorldPlace) transform->SetWorldPlace(position, rotation, lossyScale);
    const auto tell = [](SceneObject* object, void (Component::*hook)()) {
        if (!object) return;
        // Counts by index, because a hook may add components and so move the list.
        for (std::size_t i = 0; i < object->components.size(); ++i) {
            Component& component = *object->components[i];
            // Components whose object was never active have had no OnCreated, so they are not told
            // either.
            if (component.wasCreated) (component.*hook)();
        }
    };
    tell(this, &Component::OnParentChanged);
    tell(oldParent, &Component::OnChildrenChanged);
    tell(newParent, &Component::OnChildrenChanged);
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (const SceneObject* each = this; each; each = each->parent) {
        if (each == &ancestor) return true;
    }
    return false;
}

int SceneObject::SiblingIndex() const {
    const auto& siblings = Siblings();
    const auto own = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
    return own == siblings.end() ? -1 : static_cast<int>(own - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const auto target = static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(siblings.size()) - 1));
    if (siblings[target].get() == this) return;  // the usual case: lists set the index of every cell again and again
    const int current = SiblingIndex();
    if (current < 0) return;
    const auto from = siblings.begin() + current;
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(target);
    // Rotating shifts the objects in between by one place and keeps their order. In A B C D,
    // moving A to 2 gives B C A D, and moving D to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

SceneObject* SceneObject::Find(std::string_view path) const {
    const auto slash = path.find('/');
    // For "Header/Title", a child named Header is searched for Title. If that fails the loop goes
    // on, as a later child may have the same name.
    for (const auto& child : children) {
        if (child->name != path.substr(0, slash)) continue;
        if (slash == path.npos) return child.get();
        if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// Starts with the root's own name, which Find on the root does not expect: "Menu/Header/Title"
// here is "Header/Title" there.
std::string SceneObject::Path() const { return parent ? parent->Path() + "/" + name : name; }

Component& SceneObject::Add(const Class& type) {
    if (!type.make || !type.IsA(TypeKey::Of<Component>())) {
        throw Error("'" + std::string(type.name) + "' is no component that can be added");
    }
    return Adopt(std::unique_ptr<Component>(dynamic_cast<Component*>(type.make().release())));
}

Component& SceneObject::Adopt(std::unique_ptr<Component> component) {
    Component& added = *component;
    added.object = this;
    components.push_back(std::move(component));
    // On an active object OnCreated runs before this returns, and OnEnabled too if the component
    // is enabled; otherwise both wait for UpdateActivity. Run reads the component's object, so
    // that is set above.
    if (isActiveInHierarchy) The<SceneSystem>().Run({&added});
    return added;
}

bool SceneObject::Call(std::string_view operation, const CallArgument& argument) {
    bool found = false;
    // The |= does not stop at the first match, so later components are called too.
    for (std::size_t i = 0; i < components.size(); ++i) found |= Classes::Call(*components[i], operation, argument);
    return found;
}

}
