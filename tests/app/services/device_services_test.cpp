/*
 * Checks the services for the camera, the text input and the device id, each used directly in a
 * world with storage and the game's classes. Only the text input needs time to pass, which its
 * test provides by dispatching the update signal.
 */
#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/core_services.h"
#include "app/services/camera_service.h"
#include "app/services/input_service.h"
#include "app/services/observable.h"
#include "app/services/system_service.h"
#include "engine/scenes.h"
#include "game_classes.h"

namespace quintara::app {
namespace {

class DeviceServicesTest : public testing::Test {
protected:
    DeviceServicesTest() { RegisterGameClasses(); }

    StoringWorld world;
};

TEST_F(DeviceServicesTest, AnOlderCameraLeavesTheNewerOneAlone) {
    auto& first = engine::NewObject("First").Add<engine::Camera>();
    auto& second = engine::NewObject("Second").Add<engine::Camera>();
    CameraService cameras;
    const auto firstHandle = cameras.SetMainCamera(&first);
    const auto secondHandle = cameras.SetMainCamera(&second);
    // The first handle is out of date since the second camera was set, so giving it back must not
    // clear the main camera.
    cameras.UnregisterCamera(firstHandle);
    EXPECT_EQ(cameras.GetMainCamera(), &second);
    cameras.UnregisterCamera(secondHandle);
    EXPECT_EQ(cameras.GetMainCamera(), nullptr);
    EXPECT_THROW(cameras.SetMainCamera(nullptr), engine::MissingArgumentError);
}

TEST_F(DeviceServicesTest, ATextIsAskedForOnceAtATime) {
    InputService input;
    std::string answers;
    const auto pass = [] { core::GlobalContext::GetSignal<UnityUpdateSignal>().Dispatch(0.1f); };
    const auto touchOutside = [] {
        engine::The<engine::SceneSystem>().FindActive<engine::KeyboardPanel>()->OnPointerClick({});
    };
    input.GetKeyboardInput(
        [&](bool success, const std::string& text) {
            // The text is joined only to no. A plain no below therefore shows that a cancelled
            // input passes an empty text and not Maren.
            answers += success ? "yes" : "no" + text;
            // Asking again from within the answer works only if the service has ended the first
            // request before it calls back.
            input.GetKeyboardInput([&](bool, const std::string&) { answers += " again"; });
        },
        {.text = "Maren"});
    EXPECT_THROW(input.GetKeyboardInput(nullptr), engine::Error);
    pass();
    EXPECT_EQ(answers, "");
    touchOutside();
    pass();
    pass();
    EXPECT_EQ(answers, "no");
    touchOutside();
    pass();
    EXPECT_EQ(answers, "no again");
}

TEST_F(DeviceServicesTest, TheDeviceKeepsItsId) {
    SystemService device;
    EXPECT_EQ(device.GetDeviceId().size(), 32u);
    // A new object gives the same id, so the id is kept outside the object.
    EXPECT_EQ(SystemService().GetDeviceId(), device.GetDeviceId());
    device.OverrideDeviceId("");
    device.OverrideDeviceId("other");
    EXPECT_EQ(device.GetDeviceId(), "other");
}

}
}
