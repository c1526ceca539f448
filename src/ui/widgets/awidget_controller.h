#pragma once

#include <concepts>

#include "engine/scene_object.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// The base of components that control a widget from outside: they listen to services and signals, and update the
// widget. If no widget is set in data, it is the one on the same object, or the first active one below.
template<std::derived_from<AWidget> T> class AWidgetController : public engine::Component {
public:
    static void Describe(engine::Description<AWidgetController>& d) {
        d.template Base<engine::Component>().template Fields<&AWidgetController::widget>();
    }

    // Called before the first frame, or earlier by other code.
    void Initialize() {
        if (isRegistered) return;
        if (!widget) widget = Object().template GetBelow<T>(false);
        widget->Initialize();
        RegisterAtWidget(*widget);
        isRegistered = true;
    }

    T& Widget() const { return *widget; }

protected:
    virtual void RegisterAtWidget(T&) {}
    virtual void UnregisterFromWidget(T&) {}  // not called if the widget is already destroyed

    void OnStarted() override { Initialize(); }
    void OnDestroyed() override {
        if (!isRegistered) return;
        isRegistered = false;
        if (widget) UnregisterFromWidget(*widget);
    }

private:
    engine::Ref<T> widget;
    bool isRegistered = false;
};

}
