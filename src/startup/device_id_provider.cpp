/*
 * Lets a request for the advertising id race against a timer and calls back after whichever ends
 * first. An arriving id, the timeout and a failed request all end in Finish, which lets only the
 * first of them through. The callbacks of the timer and the request share ownership of the
 * provider, which keeps it alive after Provide returns.
 */
#include "startup/device_id_provider.h"

#include <memory>
#include <utility>

#include "app/services/system_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "tracking/attribution.h"

namespace quintara::startup {

void DeviceIdProvider::Provide(engine::Callback<> finishedCallback, float duration) {
    const auto provider = std::make_shared<DeviceIdProvider>();
    provider->finishedCallback = std::move(finishedCallback);
    // Started before the request, because the id may arrive within that call and Finish then needs
    // the handle to remove the timer.
    provider->handle = app::TimerService::Instance()->AddTimer([provider] { provider->OnTimeout(); }, duration);
    try {
        engine::The<tracking::Attribution>().RequestAdvertisingId(
            [provider](const std::string& id) { provider->OnId(id); });
    } catch (const std::exception& error) {
        if (provider->hasBeenFinished) throw;  // the exception came from the callback, not from fetching the id
        core::Logger<DeviceIdProvider>().LogException("Failed to fetch gps_adid", error);
        provider->Finish();
    }
}

void DeviceIdProvider::OnId(const std::string& id) {
    if (hasBeenFinished) return core::Logger<DeviceIdProvider>().LogWarning("Adjust id arrived after duration!");
    // Done before Finish, so that the callback already finds the new device id.
    core::GlobalContext::GetService<app::SystemService>()->OverrideDeviceId(id);
    Finish();
}

void DeviceIdProvider::OnTimeout() {
    core::Logger<DeviceIdProvider>().LogWarning("Timer finished!");
    Finish();
}

void DeviceIdProvider::Finish() {
    // The flag is set before the callback runs, so a second outcome, even one caused by the
    // callback itself, stops here.
    if (std::exchange(hasBeenFinished, true)) return;
    app::TimerService::Instance()->RemoveTimer(handle);
    finishedCallback();
}

}
