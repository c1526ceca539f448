#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "engine/disposable.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

// Copies templates, and resolves the placeholders and linkers in the copy, including those on inactive objects.
namespace TemplateInstantiator {

engine::SceneObject& Instantiate(const engine::SceneObject& original, engine::SceneObject* parent = nullptr,
                                 bool keepWorldPlace = false);
void PostContruct(engine::SceneObject& instance);

template<std::derived_from<engine::Component> T>
T& Instantiate(const T& original, engine::SceneObject* parent = nullptr, bool keepWorldPlace = false) {
    T& instance = engine::Instantiate(original, parent, keepWorldPlace);
    PostContruct(instance.Object());
    return instance;
}

}

// Implemented by components next to a placeholder that want to know the instance.
class ITemplateLinkListener {
public:
    virtual ~ITemplateLinkListener() = default;
    virtual void OnTemplateInstantiated(engine::SceneObject& instance) = 0;
};

// A placeholder for another template. When it is created, it makes an instance of that: below its own object, or in
// place of its object, which is then destroyed.
class TemplateLink : public engine::Component, public engine::IDisposable {
public:
    static void Describe(engine::Description<TemplateLink>& d);

    engine::SceneObject* Instantiate();  // makes the instance if there is none yet; null without a template
    template<class T> T* Instantiate() {
        engine::SceneObject* const made = Instantiate();
        return made ? made->Get<T>() : nullptr;
    }
    void Dispose() override;  // destroys the instance; the next Instantiate makes another one

    bool HasTemplate() const { return original && !original->IsLeaving(); }
    bool IsInstantiated() const { return instance && !instance->IsLeaving(); }
    engine::SceneObject* GetTemplate() const { return original.Get(); }
    void SetTemplate(engine::SceneObject* value) { original = value; }
    engine::SceneObject* GetInstance() const { return instance.Get(); }
    void SetInstance(engine::SceneObject* value) { instance = value; }  // for an instance that was made elsewhere

protected:
    void OnCreated() override { Instantiate(); }

private:
    void GiveOwnPlaceTo(engine::SceneObject& made);

    bool replaceWithLink = false;
    std::string instanceName;
    engine::Ref<engine::SceneObject> original;
    engine::Ref<engine::SceneObject> instance;
};

// A field that is set to the instance of a placeholder.
struct TemplateLinkBinding {
    static void Describe(engine::Description<TemplateLinkBinding>& d);

    engine::Ref<engine::Component> Target;
    engine::Ref<TemplateLink> Link;
    std::string FieldName;  // the name in the description of the target's class
};

// Sets fields of other components to the instances of placeholders, once, when it is created:
//
//     {"type": "TemplateLinker", "bindings": [
//         {"Target": "@Header:ShopHeader", "Link": "@Header/Title", "FieldName": "title"}]}
class TemplateLinker : public engine::Component {
public:
    static void Describe(engine::Description<TemplateLinker>& d);

    std::vector<TemplateLinkBinding> bindings;
    void BindTemplates();

protected:
    void OnCreated() override { BindTemplates(); }
    void OnBeforeCopied() override;  // removes bindings to fields that do not exist

private:
    void Bind(const TemplateLinkBinding& binding) const;

    bool hasBinded = false;
};

// A field that refers to the instance of a placeholder, and makes it when first used.
template<class T = engine::SceneObject> class TemplateInstance {
public:
    static void Describe(engine::Description<TemplateInstance>& d) {
        d.template Fields<&TemplateInstance::templateLink>();
    }

    T* Instance() const {
        if constexpr (std::same_as<T, engine::SceneObject>)
            return templateLink->Instantiate();
        else
            return templateLink->template Instantiate<T>();
    }
    operator T*() const { return Instance(); }

    engine::Ref<TemplateLink> templateLink;
};

enum class EInitializationSteps { None, Created, FirstFrame };

// Instantiates a list of templates once: when it is created, before its first frame, or when `InstantiateTemplates` is
// called.
class TemplateInstanteComponent : public engine::Component {
public:
    static void Describe(engine::Description<TemplateInstanteComponent>& d);

    void InstantiateTemplates();
    bool HasInstantiatedTemplates() const { return hasInstantiatedTemplates; }

protected:
    void OnCreated() override;
    void OnStarted() override;
    virtual void OnBeforeInstantiation() {}
    virtual void OnAfterInstantiation() {}

private:
    EInitializationSteps initializationStep = EInitializationSteps::None;
    std::vector<engine::Ref<engine::SceneObject>> templates;
    engine::Ref<engine::SceneObject> parent;
    bool hasInstantiatedTemplates = false;
};

}
