/*
 * Reads facts about the device from the system and the SDK, and can collect them under fixed keys.
 */
#include "cheats/debug/device_helper.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <thread>

#include "sdk/native_plugin.h"

namespace quintara::cheats {

static utsname SystemNames() {
    // Zeroed first, so the names are empty strings if uname fails.
    utsname names{};
    uname(&names);
    return names;
}

// Rounded down to whole megabytes, like the values of real devices.
std::int64_t DeviceHelper::GetDeviceMemoryKB() {
    // Widened before the product, because long has only 32 bits on some devices and would
    // overflow.
    const std::int64_t bytes = static_cast<std::int64_t>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE);
    // The integer divisions drop the rest: 8,000,000,000 bytes give 7629 whole megabytes, hence
    // 7,812,096 KB.
    return bytes / 1024 / 1024 * 1024;
}

std::string DeviceHelper::GetDeviceModel() { return sdk::DeviceModel(); }
std::string DeviceHelper::GetDeviceName() { return SystemNames().nodename; }
std::string DeviceHelper::GetDevicePlatform() { return "Android"; }
std::string DeviceHelper::GetDevicePlatformVersion() {
    const utsname names = SystemNames();
    return std::string(names.sysname) + " " + names.release;
}
// The standard library returns 0 if it cannot tell the number.
int DeviceHelper::GetCPUCores() { return static_cast<int>(std::thread::hardware_concurrency()); }

std::vector<std::pair<std::string, engine::FormatArgument>> DeviceHelper::CollectDeviceInformation() {
    return {{"device_memory_kb", GetDeviceMemoryKB()},
            {"device_model", GetDeviceModel()},
            {"device_name", GetDeviceName()},
            {"device_platform", GetDevicePlatform()},
            {"device_platform_version", GetDevicePlatformVersion()},
            {"device_cpu_cores", GetCPUCores()}};
}

}
