#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace quintara::sdk {

// Answers for the game's Android plug-in on a desktop. The network always counts as connected, because the embedded
// server needs none. The API level is 0.
class NativePlugin {
public:
    // Flags are 0 and 1. Throws when there is no such class or method.
    int CallStatic(std::string_view className, std::string_view method, int argument = 0) const;

    bool isInstalled = true;
    bool isConnected = true;
    std::optional<int> mobileNetworkType;  // null: the network is Wi-Fi
    int apiLevel = 0;
    std::string instantAppCookie;  // data that a trial version of the game has left on the device
};

std::string DeviceModel();  // "Linux x86_64"

}
