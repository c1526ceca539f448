#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/text.h"

// Facts about the device.
namespace quintara::cheats::DeviceHelper {

std::int64_t GetDeviceMemoryKB();
std::string GetDeviceModel();
std::string GetDeviceName();
std::string GetDevicePlatform();
std::string GetDevicePlatformVersion();
int GetCPUCores();

std::vector<std::pair<std::string, engine::FormatArgument>> CollectDeviceInformation();  // all of the above, by key

}
