#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/transform.h"

namespace quintara::engine {

class Scene;

// A named node of a scene with a place, components and children.
//
// Destroying is deferred: the object leaves its parent, look-ups and per-frame calls at once, but stays intact until
// the end of the frame. Until then plain pointers to it are valid, too.
class SceneObject final : public virtual Living {
public:
    ~SceneObject() override;

    std::string name;
    std::string tag;
    std::string layer;
    int Id() const { return id; }  // never reused

    Transform& GetTransform() const { return *transform; }
    Scene* GetScene() const { return scene; }
    bool IsTemplate() const;  // a prototype for copies, which belongs to no scene

    bool IsActive() const { return isActive; }  // its own flag
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }
    void SetActive(bool active);
    bool IsLeaving() const { return isLeaving; }

    SceneObject* Parent() const { return parent; }
    // Moves it to the end of another parent's children, or to the roots of its scene.
    void SetParent(SceneObject* newParent, bool keepWorldPlace = true);
    bool IsBelow(const SceneObject& ancestor) const;  // also true for itself
    std::span<const std::unique_ptr<SceneObject>> Children() const { return children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // The object below with this path of names, as "Header/Title", inactive ones included.
    SceneObject* Find(std::string_view path) const;
    std::string Path() const;  // from the root

    template<std::derived_from<Component> T> T& Add() { return static_cast<T&>(Adopt(std::make_unique<T>())); }
    Component& Add(const Class& type);
    std::span<const std::unique_ptr<Component>> Components() const { return components; }

    // Look-ups by class or interface, in the order of the hierarchy.
    template<class T> T* Get() const {
        for (const auto& component : components) {
            if (auto* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template<class T> T* Get(const Class& type) const {  // the first T that is of this class
        for (const auto& component : components) {
            auto* const found = dynamic_cast<T*>(component.get());
            if (found && Classes::Of(*component).IsA(type.key)) return found;
        }
        return nullptr;
    }
    template<class T> T& GetOrAdd() {
        T* const found = Get<T>();
        return found ? *found : Add<T>();
    }
    template<class T> std::vector<T*> GetAll() const {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    template<class T> T* GetAbove() const {  // the nearest, itself included
        for (const SceneObject* each = this; each; each = each->parent) {
            if (T* found = each->Get<T>()) return found;
        }
        return nullptr;
    }
    template<class T> T* GetBelow(bool withInactive = true) const {
        if (T* found = Get<T>()) return found;
        for (const auto& child : children) {
            if (!withInactive && !child->isActive) continue;
            if (T* found = child->GetBelow<T>(withInactive)) return found;
        }
        return nullptr;
    }
    template<class T> std::vector<T*> GetAllBelow(bool withInactive = true) const {  // itself included
        std::vector<T*> found;
        CollectBelow(found, withInactive);
        return found;
    }

    // Calls an operation by name on each component that has it; false when none has.
    bool Call(std::string_view operation, const CallArgument& argument = {});

private:
    friend class Component;
    friend class SceneSystem;

    SceneObject(std::string name, Scene* scene);
    Component& Adopt(std::unique_ptr<Component> component);
    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;

    template<class T> void Collect(std::vector<T*>& found) const {
        for (const auto& component : components) {
            if (auto* each = dynamic_cast<T*>(component.get())) found.push_back(each);
        }
    }
    template<class T> void CollectBelow(std::vector<T*>& found, bool withInactive) const {
        Collect(found);
        for (const auto& child : children) {
            if (withInactive || child->isActive) child->CollectBelow(found, withInactive);
        }
    }

    int id;
    SceneObject* parent = nullptr;
    Scene* scene;
    Transform* transform = nullptr;
    bool isActive = true;
    bool isActiveInHierarchy = false;
    bool isLeaving = false;
    std::vector<std::unique_ptr<Component>> components;
    std::vector<std::unique_ptr<SceneObject>> children;
};

// Makes an object in the active scene, or below a parent.
SceneObject& NewObject(std::string name, SceneObject* parent = nullptr);

// Copies an object with everything below it. References among what is copied lead into the copy; assets are shared.
// The created and enabled hooks of the copy run inside the call.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr, bool keepWorldPlace = false);
Component& Instantiate(const Component& original, SceneObject* parent = nullptr, bool keepWorldPlace = false);
template<std::derived_from<Component> T>
T& Instantiate(const T& original, SceneObject* parent = nullptr, bool keepWorldPlace = false) {
    const Component& component = original;
    return dynamic_cast<T&>(Instantiate(component, parent, keepWorldPlace));
}

// Null is ignored. Destroying a component keeps its object.
void Destroy(SceneObject* object);
void Destroy(Component* component);
void DestroyAfter(SceneObject& object, float seconds);

// Finds what a reference in data names.
class ReferenceResolver {
public:
    virtual ~ReferenceResolver() = default;
    using Apply = std::function<void(SceneObject& found, const Class* type)>;
    // "@Header/Title" and "@Title" are objects of the same file, given later; others are paths of templates.
    // "@Title:Label" means the object's component of that class, where its field would take several.
    virtual void Resolve(const JsonValue& reference, Apply apply) = 0;
};

// A reference to an object, or to the component of a class or interface on it.
template<class T> struct Codec<Ref<T>> {
    static void Read(Ref<T>& to, const JsonValue& json) {
        to = nullptr;
        if (json.IsNull()) return;
        if (!json.Resolver()) json.Fail("only objects of scenes and templates can refer to others");
        json.Resolver()->Resolve(json, [&to, place = json.Place()](SceneObject& object, const Class* type) {
            if (Refer(to, object, type)) return;
            throw DataError(place + ": '" + object.name + "' has no " +
                            std::string(type ? type->name : SimpleName<T>()));
        });
    }
    static bool Refer(Ref<T>& to, SceneObject& object, const Class* type = nullptr) {
        if constexpr (std::same_as<std::remove_const_t<T>, SceneObject>)
            to = &object;
        else
            to = type ? object.Get<T>(*type) : object.Get<T>();
        return static_cast<bool>(to);
    }
    static void Write(const Ref<T>&, JsonWriter& json) { json.Null(); }
    static void Copy(Ref<T>& to, const Ref<T>& from, const Twins& twins) {
        const auto twin = twins.find(from.GetLife().get());
        to = twin == twins.end() ? from : Ref<T>(dynamic_cast<T*>(twin->second));
    }
};

}
