/*
 * Connects the tester dialog, subscribes, sends a text and expects the dialog to show its own
 * message coming back.
 */
#include "cheats/debug/photon_tester.h"

#include "meta/profile/dialog_devices.h"

namespace quintara::cheats {
namespace {

using PhotonTesterTest = meta::DialogDevices;

TEST_F(PhotonTesterTest, ShowsWhatItHears) {
    const auto& dialog = Open<PhotonTester>().Object();
    const auto inputs = dialog.GetAllBelow<engine::InputField>(false);
    // The ten frames give each step time to take effect before the next button is pressed, as
    // sending builds on the connection and the subscription.
    const auto press = [&](const char* button) {
        Press(button);
        Frames(10);
    };
    press("Connect");
    press("Subscribe");
    inputs.at(1)->SetText("hello");
    press("Send to channel");
    const std::string tag = player::LocalUser().playerTag;
    EXPECT_THAT(TextsBelow(dialog), testing::Contains("[UserFeed_" + tag + "] Received: hello from " + tag + "\n"));
}

}
}
