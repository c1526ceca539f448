/*
 * Passes clicks of the engine's Button on to a list of listeners. `InitializeWidget` binds the
 * virtual `OnClick` to the Button, and `DestroyWidget` undoes this. Until the widget is
 * initialized, listeners can be added but hear of no clicks.
 */
#pragma once

#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// The base of the menu's buttons: a widget that uses the Button on its object.
class BaseButton : public AWidget {
public:
    static void Describe(engine::Description<BaseButton>& d) { d.Base<AWidget>(); }

    void AddListener(engine::Callback<> callback) { clickCallback.Add(std::move(callback)); }
    void RemoveListener(const engine::Callback<>& callback) { clickCallback.Remove(callback); }
    void RemoveAllListeners() { clickCallback.Clear(); }

    virtual void SetInteractable(bool isInteractable) { OwnButton().SetInteractable(isInteractable); }
    virtual void SetVisible(bool isVisible) { Object().SetActive(isVisible); }

protected:
    void InitializeWidget() override { OwnButton().OnClick.Add(engine::Bind<&BaseButton::OnClick>(this)); }
    void DestroyWidget() override {
        RemoveAllListeners();
        OwnButton().OnClick.Remove(engine::Bind<&BaseButton::OnClick>(this));
    }
    // An override has to call this one, or the listeners are not informed.
    virtual void OnClick() { clickCallback(); }

private:
    // Adds a Button if the object has none, so the reference can be used unchecked.
    engine::Button& OwnButton() const { return Object().GetOrAdd<engine::Button>(); }

    engine::CallbackList<> clickCallback;
};

}
