/*
 * Applies authored settings to a button prefab once it is instantiated. AButtonSetup takes the new
 * button, forwards its clicks to an event of its own and then calls Configure, where subclasses
 * set the label, icon, currency or state. ButtonAudioSetup stands apart: it sets up an audio
 * component and has no click event.
 */
#pragma once

#include <string>

#include "engine/event.h"
#include "meta/widgets/buttons.h"
#include "toolbox/scene/prefab_instance_setup.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

// Forwards the clicks of the button to an authored event.
template<class T> class AButtonSetup : public toolbox::APrefabInstanceSetup<T> {
public:
    static void Describe(engine::Description<AButtonSetup>& d) {
        d.template Base<toolbox::APrefabInstanceSetup<T>>().template Field<&AButtonSetup::OnClick>("onClick");
    }

    engine::Event<> OnClick;

protected:
    virtual void Configure(T&) {}

    // Final, so that no subclass can lose the click forwarding; they override Configure instead.
    // The lambda reads OnClick at the time of the click, so listeners added to it later are called
    // too.
    void OnPrefabInstantiated(T& button) final {
        button.AddListener(engine::Bind(this, [this] { OnClick(); }));
        Configure(button);
    }
};

// Configures nothing, as the empty default of Configure is enough to forward clicks.
class ButtonSetup : public engine::WithoutFields<ButtonSetup, AButtonSetup<ui::BaseButton>> {};

class ButtonAudioSetup : public toolbox::APrefabInstanceSetup<ui::AudioControllerComponent_Button> {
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
    // Passes false because this is the starting state and not a click, so OnToggle stays silent.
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
    // A factor on the size that the icon has in the prefab: 0.5 turns 100 by 80 into 50 by 40, and
    // 1 keeps it.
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
