/*
 * Binds one new DialogControllerService to the context, through which other code can find the
 * dialog controller of the current scene.
 */
#pragma once

#include "core/messaging/game_context.h"
#include "engine/description.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::ui {

class DialogControllerConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<DialogControllerConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<DialogControllerService>()); }
};

}
