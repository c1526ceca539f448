/*
 * Answers calls to the Android plug-in by comparing class and method names and reading the public
 * fields, which act as the simulated device. A call that matches no branch falls through to the
 * exception at the end.
 */
#include "sdk/native_plugin.h"

#include <sys/utsname.h>

#include "engine/application.h"
#include "engine/text.h"
#include "engine/world.h"
#include "sdk/deep_links.h"

namespace quintara::sdk {

int NativePlugin::CallStatic(std::string_view className, std::string_view method, int argument) const {
    constexpr int lte = 13;
    if (isInstalled && className == "com.brendix.core.Connectivity") {
        if (method == "isConnected") return isConnected;
        if (method == "isConnectedWifi") return isConnected && !mobileNetworkType;
        if (method == "isConnectedMobile") return isConnected && mobileNetworkType;
        // Wi-Fi has no mobile type, so it falls back to the limit itself and counts as fast. A
        // mobile type of 3 is below 13 and does not.
        if (method == "hasFastConnection") return isConnected && mobileNetworkType.value_or(lte) >= lte;
        if (method == "getSubConnectionType") return isConnected ? mobileNetworkType.value_or(0) : 0;
    }
    if (isInstalled && className == "com.brendix.core.VersionHelper") {
        if (method == "getVersion") return apiLevel;
        if (method == "hasMinVersion") return apiLevel >= argument;
    }
    if (isInstalled && className == "com.brendix.core.BrendixHelper" && method == "setKeepScreenOnFlag") {
        // The meaning is reversed: the argument 1 keeps the screen on, so sleeping is not allowed.
        engine::The<engine::Application>().SetMaySleep(argument == 0);
        return 0;
    }
    if (isInstalled && className == "com.brendix.core.BrendixGameActivity" && method == "isLaunchedByURL") {
        return engine::The<DeepLinks>().WasLaunchedByLink();
    }
    // With `isInstalled` false, even the known methods end here.
    throw engine::Error(engine::Format("The plug-in has no method {0}.{1}", className, method));
}

std::string DeviceModel() {
    utsname system{};
    uname(&system);
    return engine::Format("{0} {1}", system.sysname, system.machine);
}

}
