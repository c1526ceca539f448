#pragma once

#include <functional>

#include "engine/component.h"

namespace quintara::toolbox {

// The base of all reusable parts of a screen. A widget is initialized once before it is used, after the widgets below
// it, and destroyed once.
class AWidget : public engine::Component {
public:
    enum class EViewState { NotInitialized, Initialized, Destroyed };

    static void Describe(engine::Description<AWidget>& d);

    // Called by the code that makes the widget, or else before its first frame.
    void Initialize();
    void Destroy();

    EViewState State() const { return state; }
    engine::Transform* RectTransform() const;  // null once it is destroyed

protected:
    virtual void InitializeWidget() {}
    virtual void DestroyWidget() {}

    void OnStarted() override { Initialize(); }
    void OnDestroyed() override { Destroy(); }

private:
    EViewState state = EViewState::NotInitialized;
};

// Calls a hook of a dialog or widget. An exception is logged, so that the rest of the screen still works.
void CallHook(const engine::Component& view, const std::function<void()>& hook);

}
