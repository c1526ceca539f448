#pragma once

#include "core/logging/log_manager.h"
#include "toolbox/scene/template_linking.h"

namespace quintara::toolbox {

// Belongs on the same object as a TemplateLink. It configures the component of class T on the root of the instantiated
// template:
//
//     {"type": "TemplateLink", "template": "widgets/label_button"},
//     {"type": "LabelButtonSetup", "locaKey": "button_ok", "onClick": [{"target": "@Dialog", "call": "Confirm"}]}
template<class T> class APrefabInstanceSetup : public engine::Component, public ITemplateLinkListener {
public:
    static void Describe(engine::Description<APrefabInstanceSetup>& d) { d.template Base<Component>(); }

    T* GetInstance() const { return componentInstance.Get(); }

    void OnTemplateInstantiated(engine::SceneObject& instance) final {
        componentInstance = instance.Get<T>();
        if (componentInstance) return OnPrefabInstantiated(*componentInstance);
        core::Logger<"APrefabInstanceSetup">().LogError(
            "[{0}] Could not find a component of type '{1}' on the root of the prefab '{2}'!",
            engine::SimpleName(typeid(*this)), engine::SimpleName<T>(), instance.name);
    }

protected:
    virtual void OnPrefabInstantiated(T& component) = 0;

private:
    engine::Ref<T> componentInstance;
};

}
