#pragma once

#include <string>

#include "engine/component.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::app {

// What follows the loading screen, at the start and after each reload.
struct FirstScene {
    std::string name = "Title";
};

// Loads it, behind the loading dialog.
class LoadingScreenStart : public engine::Component {
public:
    static void Describe(engine::Description<LoadingScreenStart>& d);

protected:
    void OnStarted() override { StartRoutine(LoadFirstScene()); }

private:
    engine::Routine LoadFirstScene();

    engine::Ref<ui::DialogController> dialogController;
};

}
