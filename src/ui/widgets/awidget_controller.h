#pragma once

#include <concepts>

#include "engine/scene_object.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// The base of components that drive a widget from outside: they listen to services and signals, and show on the widget
// what they hear. Without an authored widget it is that of the own object, or else the first active one below.
template<std::derived_from<AWidget> T> class AWidgetController : public engine::Component {
public:
    static void Describe(engine::Description<AWidgetController>& d) {
        d.template Base<engine::Component>().template Fields<&AWidgetController::widget>();
    }

    // Before the first frame, if nobody does it earlier.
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
    virtual void UnregisterFromWidget(T&) {}  // only while the widget is there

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
