#pragma once

#include "engine/scene_object.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::ui {

// The base of components that open dialogs of their scene when a signal is raised.
class UIController : public engine::Component {
public:
    static void Describe(engine::Description<UIController>& d) {
        d.Base<Component>().Fields<&UIController::dialogController>();
    }

protected:
    virtual void AddSignalListeners() {}
    virtual void RemoveSignalListeners() {}

    void OnCreated() override { AddSignalListeners(); }
    void OnDestroyed() override { RemoveSignalListeners(); }

    engine::Ref<DialogController> dialogController;
};

}
