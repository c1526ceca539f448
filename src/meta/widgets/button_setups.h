#pragma once

#include <string>

#include "core/logging/log_manager.h"
#include "engine/event.h"
#include "meta/widgets/buttons.h"
#include "toolbox/scene/template_linking.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

// Belongs on the same object as a TemplateLink. It configures the component of class T on the root of the instantiated
// template:
//
//     {"type": "TemplateLink", "template": "widgets/label_button"},
//     {"type": "LabelButtonSetup", "locaKey": "button_ok", "onClick": [{"target": "@Dialog", "call": "Confirm"}]}
template<class T> class APrefabInstanceSetup : public engine::Component, public toolbox::ITemplateLinkListener {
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

// Forwards the clicks of the button to an authored event.
template<class T> class AButtonSetup : public APrefabInstanceSetup<T> {
public:
    static void Describe(engine::Description<AButtonSetup>& d) {
        d.template Base<APrefabInstanceSetup<T>>().template Field<&AButtonSetup::OnClick>("onClick");
    }

    engine::Event<> OnClick;

protected:
    virtual void Configure(T&) {}

    void OnPrefabInstantiated(T& button) final {
        button.AddListener(engine::Bind(this, [this] { OnClick(); }));
        Configure(button);
    }
};

class ButtonSetup : public engine::WithoutFields<ButtonSetup, AButtonSetup<ui::BaseButton>> {};

class ButtonAudioSetup : public APrefabInstanceSetup<ui::AudioControllerComponent_Button> {
public:
    static void Describe(engine::Description<ButtonAudioSetup>& d);

private:
    void OnPrefabInstantiated(ui::AudioControllerComponent_Button& audio) override;

    const ui::AAudioProvider* audioProviderAny = nullptr;
};

class ExpandButtonSetup : public AButtonSetup<ExpandButton> {
public:
    static void Describe(engine::Description<ExpandButtonSetup>& d);

private:
    void Configure(ExpandButton& button) override { button.SetState(expanded, false); }

    bool expanded = false;
};

class IconButtonSetup : public AButtonSetup<IconButton> {
public:
    static void Describe(engine::Description<IconButtonSetup>& d);

private:
    void Configure(IconButton& button) override { button.SetIcon(icon, iconSize, preserveAspect); }

    engine::Sprite icon;
    bool preserveAspect = false;
    float iconSize = 1;
};

class LabelButtonSetup : public AButtonSetup<LabelButton> {
public:
    static void Describe(engine::Description<LabelButtonSetup>& d);

private:
    void Configure(LabelButton& button) override { button.SetLabel(ui::LocalizedText(locaKey)); }

    std::string locaKey;
};

class LabelWithCurrencyButtonSetup : public AButtonSetup<LabelWithCurrencyButton> {
public:
    static void Describe(engine::Description<LabelWithCurrencyButtonSetup>& d);

private:
    void Configure(LabelWithCurrencyButton& button) override;

    const player::CurrencyDefinition* currency = nullptr;
    std::string locaKey;
};

class LabeledIconButtonSetup : public AButtonSetup<LabeledIconButton> {
public:
    static void Describe(engine::Description<LabeledIconButtonSetup>& d);

private:
    void Configure(LabeledIconButton& button) override;

    engine::Sprite icon;
    std::string locaKey;
};

}
