#pragma once

#include <functional>

#include "engine/component.h"

namespace quintara::toolbox {

// The base of every reusable piece of a screen. A widget is initialized once before it is used, the widgets below it
// first, and torn down once.
class AWidget : public engine::Component {
public:
    enum class EViewState { NotInitialized, Initialized, Destroyed };

    static void Describe(engine::Description<AWidget>& d);

    // By whoever makes the widget, else before its first frame.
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

// Calls a hook of a dialog or widget. A broken one is logged, and keeps nothing else of the screen from working.
void CallHook(const engine::Component& view, const std::function<void()>& hook);

}
