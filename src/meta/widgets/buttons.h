#pragma once

#include <string>
#include <utility>

#include "engine/ui/image.h"
#include "toolbox/animation/animator_helpers.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::player {
class CurrencyDefinition;
}

namespace quintara::meta {

class LabelButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<LabelButton>& d);
    void SetLabel(ui::SharedText text) { label->SetText(std::move(text)); }

private:
    engine::Ref<ui::LocalizedTextComponent> label;
};

// A button that shows a price below its label.
class LabelWithCurrencyButton : public LabelButton {
public:
    static void Describe(engine::Description<LabelWithCurrencyButton>& d);

    void SetCurrency(const player::CurrencyDefinition* currency);  // null hides the icon
    void SetAmount(int amount) { SetAmount(ui::LocalizedNumber(amount)); }
    void SetAmount(ui::SharedText amount);
    void SetCurrencyAndAmount(const player::CurrencyDefinition* currency, int amount);
    void SetPurchaseable(bool value);  // only changes the look: the button still takes clicks

protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    engine::Ref<engine::Label> currencyLabel;
    engine::Ref<engine::Image> currencyIcon;
    engine::Ref<toolbox::AdvancedAnimator> animator;
    engine::Ref<toolbox::UILayouter> layouter;
    bool isPurchaseable = true;
};

class IconButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<IconButton>& d);
    // `size` multiplies the icon's current size, so repeated calls add up.
    void SetIcon(engine::Sprite icon, float size = 1, bool preserveAspect = true);

private:
    engine::Ref<engine::Image> iconContainer;
};

class LabeledIconButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<LabeledIconButton>& d);

    void SetIcon(engine::Sprite icon);  // an empty sprite hides the icon
    template<class... P> void SetLabel(std::string locaKey, P&&... parameters) {
        label->SetKey(std::move(locaKey), std::forward<P>(parameters)...);
    }

private:
    engine::Ref<ui::LocalizedTextComponent> label;
    engine::Ref<engine::Image> iconContainer;
};

// Toggles between expanded and collapsed with each click. Its picture shows what the next click will do.
class ExpandButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<ExpandButton>& d);

    bool IsExpanded() const { return expanded; }
    void Toggle() { SetState(!expanded, true); }
    void SetState(bool isExpanded, bool invokeEvent);

    engine::CallbackList<bool> OnToggle;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::SceneObject> expandVisuals, collapseVisuals;
    bool expanded = false;
};

// Lets several buttons share one callback, which gets the `data` of the tapped one. Destroying the listener removes its
// callback:
//
//     button.AddListener(engine::Bind<&ButtonListener<int>::OnClick>(&listener));
template<class T> class ButtonListener : public engine::Living {
public:
    ButtonListener(T data, engine::Callback<T> callback) : data(std::move(data)), callback(std::move(callback)) {}

    void OnClick() {
        const ButtonListener::Call call{data, callback};  // the callback may destroy this listener
        call.second(call.first);
    }

private:
    using Call = std::pair<T, engine::Callback<T>>;

    T data;
    engine::Callback<T> callback;
};

}
