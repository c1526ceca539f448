#include "app/services/native_bridges.h"

#include "core/logging/log_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "sdk/native_plugin.h"

namespace quintara::app {

static int CallPlugin(std::string_view className, std::string_view method, int argument = 0) {
    try {
        return engine::The<sdk::NativePlugin>().CallStatic(className, method, argument);
    } catch (const std::exception& exception) {
        engine::Log::Exception(exception);
        return 0;
    }
}

namespace Connectivity {

namespace {

class AndroidImpl : public IImpl {
public:
    bool IsConnected() const override { return Call("isConnected"); }
    bool IsConnectedToWifi() const override { return Call("isConnectedWifi"); }
    bool IsConnectedToMobile() const override { return Call("isConnectedMobile"); }
    bool HasFastConnection() const override { return Call("hasFastConnection"); }
    int GetSubType() const override { return Call("getSubConnectionType"); }

private:
    static int Call(std::string_view method) { return CallPlugin("com.brendix.core.Connectivity", method); }
};

const AndroidImpl impl;

}

bool IsConnected() { return impl.IsConnected(); }
bool IsConnectedToWifi() { return impl.IsConnectedToWifi(); }
bool IsConnectedToMobile() { return impl.IsConnectedToMobile(); }
bool HasFastConnection() { return impl.HasFastConnection(); }
int GetSubType() { return impl.GetSubType(); }

}

void DisplayManager::SetKeepScreenOn(bool on) {
    CallPlugin("com.brendix.core.BrendixHelper", "setKeepScreenOnFlag", on);
}

static int CallVersionHelper(std::string_view method, int argument = 0) {
    try {
        return engine::The<sdk::NativePlugin>().CallStatic("com.brendix.core.VersionHelper", method, argument);
    } catch (const std::exception& exception) {
        core::Logger<"AndroidVersionHelper">().LogException("VersionHelperException", exception);
        return 0;
    }
}

int AndroidVersionHelper::GetVersion() { return CallVersionHelper("getVersion"); }

bool AndroidVersionHelper::HasMinVersion(int requiredApiVersion) {
    return CallVersionHelper("hasMinVersion", requiredApiVersion);
}

}
