/*
 * Binds the vibration service and a command that stores the player's setting. A
 * ChangeVibrationSignal makes the command save the new value, while the service adapts through its
 * own listener.
 */
#include "ui/vibration/vibration_config.h"

#include "app/services/game_options_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/game_context.h"
#include "ui/vibration/vibration_service.h"

namespace quintara::ui {

using core::GlobalContext::GetService;

namespace {

class ChangeVibrationCommand : public core::ICommand<bool> {
public:
    void Execute(bool isAllowed) override {
        GetService<app::GameOptionsService>()->SetOption("vibration", isAllowed);
        core::LogManager::GetLogger<ChangeVibrationCommand>().LogDebug("Changed vibrations allowed to: {0}", isAllowed);
    }
};

}

void VibrationConfig::Bind(core::ContextBinder& binder) {
    binder.BindService(std::make_shared<VibrationService>());
    binder.BindCommand<ChangeVibrationSignal>(std::make_shared<ChangeVibrationCommand>());
    const bool isAllowed = GetService<app::GameOptionsService>()->GetOption("vibration", true);
    // Dispatched last, so that the service and the command both exist and receive the initial
    // value, which defaults to true.
    core::GlobalContext::GetSignal<ChangeVibrationSignal>().Dispatch(isAllowed);
}

}
