/*
 * Checks the bridges to the device's plugin: connectivity, system version and the screen's sleep.
 * The test sets fields of the plugin and reads the answers as one line.
 */
#include "app/services/native_bridges.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/recorded_log.h"
#include "engine/test_world.h"
#include "sdk/native_plugin.h"

namespace quintara::app {
namespace {

TEST(NativeBridges, AnswerFromThePluginOrWithTheirDefaults) {
    TestWorld world;
    RecordedLog log;
    auto& plugin = engine::The<sdk::NativePlugin>();
    const auto answers = [] {
        using namespace Connectivity;
        return engine::Format("{0} {1} {2} {3} {4} {5} {6}", IsConnected(), IsConnectedToWifi(), IsConnectedToMobile(),
                              HasFastConnection(), static_cast<ConnectionSubType>(GetSubType()),
                              AndroidVersionHelper::GetVersion(), AndroidVersionHelper::HasMinVersion(26));
    };
    EXPECT_EQ(answers(), "True True False True NETWORK_TYPE_UNKNOWN 0 False");
    plugin.mobileNetworkType = 2;
    // The version asked for counts as reached, so 26 passes HasMinVersion(26).
    plugin.apiLevel = 26;
    EXPECT_EQ(answers(), "True False True False NETWORK_TYPE_EDGE 26 True");
    DisplayManager::SetKeepScreenOn(true);
    EXPECT_FALSE(engine::The<engine::Application>().MaySleep());

    // Without the plugin the fields set above no longer count: each answer falls back to its
    // default, and the failed call is logged and not thrown.
    plugin.isInstalled = false;
    EXPECT_NO_THROW(DisplayManager::SetKeepScreenOn(false));
    EXPECT_NE(log.Take(), "");
    EXPECT_EQ(answers(), "False False False False NETWORK_TYPE_UNKNOWN 0 False");
}

}
}
