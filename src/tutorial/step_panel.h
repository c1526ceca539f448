#pragma once

#include "app/assets/asset_loading_service.h"
#include "core/messaging/global_context.h"
#include "engine/ui/input/input.h"
#include "engine/world.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

// The panel that a step shows on the controller's canvas. Its destructor removes the panel, however the step's routine
// ends.
template<class Script> class StepPanel {
public:
    StepPanel(TutorialController& controller, const std::string& templatePath) {
        const auto* const found =
            core::GlobalContext::GetService<app::AssetLoadingService>()->LoadAsset<Script>(templatePath);
        if (!found) return;
        script = &engine::Instantiate(*found);
        controller.AttachToCanvas(script->Object());
    }
    StepPanel(const StepPanel&) = delete;
    ~StepPanel() {
        if (script) engine::Destroy(&script->Object());
    }

    explicit operator bool() const { return static_cast<bool>(script); }
    Script* operator->() const { return &*script; }
    Script& operator*() const { return *script; }

private:
    engine::Ref<Script> script;
};

// Steps wait until no finger touches the screen, so that one tap does not confirm the next step, too.
inline bool IsAnythingHeld() { return engine::The<engine::Input>().IsAnythingHeld(); }

}
