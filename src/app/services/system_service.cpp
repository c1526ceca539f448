#include "app/services/system_service.h"

#include "app/services/installation_id.h"
#include "core/logging/log_manager.h"

namespace quintara::app {

// Shortens the id for the log, because the backend accepts the whole id as a proof of identity, and others can read the
// log.
static std::string Masked(const std::string& id) {
    return "..." + id.substr(id.size() - std::min<std::size_t>(id.size(), 4));
}

SystemService::SystemService() : deviceId(GetInstallationId("deviceId")) {
    core::LogManager::GetLogger<SystemService>().LogDebug("Android Id: {0}", Masked(deviceId));
}

void SystemService::OverrideDeviceId(const std::string& id) {
    if (id.empty() || id == deviceId) return;
    deviceId = id;
    core::LogManager::GetLogger<SystemService>().LogDebug("DeviceId overriden: {0}", Masked(deviceId));
}

}
