/*
 * Runs the whole start-up on simulated devices, from the loading screen to the menu or to the
 * popup that stops it. Each test creates its devices, prepares faults or listeners, opens the
 * loading screen and passes frames, then reads the loaded scenes, the popups and the local user.
 * Faults are set on the network or on the answers to the login before the loading screen is
 * opened, since the start-up sends its requests from there. Reloads are triggered either by the
 * reload signal or by the button of an error popup.
 */
#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/funnel_signals.h"
#include "app/services/runtime_state_model.h"
#include "app/services/system_service.h"
#include "meta/menu/menu_runtime_state.h"
#include "startup/started_devices.h"
#include "tracking/attribution.h"

namespace quintara::startup {
namespace {

using backend::BackendLoginResponse;
using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

// Adds one listener per listed signal, all raising the same counter. They hold it by reference, so
// it must outlive every dispatch of these signals.
template<class... Signal> void CountSignals(int& count) {
    (GetSignal<Signal>().AddListener([&count] { ++count; }), ...);
}

TEST(LoadingScreen, MakesAnAccountAndLeadsToTheMenuAndAgainAfterAReload) {
    StartedDevices devices;
    int firstStartSteps = 0;
    CountSignals<app::LoadingScreenStartAwakeSignal, app::AcceptedUserAgreementSignal,
                 app::FirstVersionCheckRequestedSignal, app::VersionCheckCompletedSignal,
                 app::GameServicesLoginRequestedSignal, app::GameServicesLoginFinishedSignal,
                 app::RegisterRequestedSignal, app::RegisterCompletedSignal>(firstStartSteps);
    const std::string tag = devices.StartGame().playerTag;
    devices.Frames(60);
    EXPECT_NE(tag, "");
    EXPECT_EQ(GetModel<player::IGameState>()->State(), player::EGameStates::MainMenu);
    // Eight signals are listed, so a start that sends each of them once gives 8. The same total
    // after the reload shows that none of these steps was repeated.
    EXPECT_EQ(firstStartSteps, 8);

    // The reference is read again after the reload, when the loading screen is back and the
    // snapshot must be gone.
    auto& snapshot = GetModel<app::RuntimeStateModel>()->GetRuntimeState<meta::MenuRuntimeState>().dialogSnapshot;
    snapshot.TakeSnapshot(std::vector<ui::ADialog*>());
    GetSignal<app::ReloadGameSignal>().Dispatch();
    devices.RunUntil([] { return StartedDevices::Scenes().front() == "LoadingScreen"; });
    EXPECT_FALSE(snapshot.HasSnapshot());
    devices.AwaitScene("Menu");
    devices.Frames(60);
    EXPECT_EQ(GetModel<app::GameLoadModel>()->gameReloadCounter, 1);
    EXPECT_EQ(player::LocalUser().playerTag, tag);
    EXPECT_EQ(firstStartSteps, 8);
}

TEST(LoadingScreen, LeadsToOneMenuInWhicheverFrameItIsReloaded) {
    const std::vector<std::string> menu{"Menu"};
    bool hasLoaded = false;
    // Each round starts with fresh devices and reloads one frame later than the round before,
    // until the menu is already there when the reload comes. With frames at 3, the game runs 3
    // frames, reloads and gets 60 to reach the menu, then reloads, is interrupted after another 3
    // and gets 60 again. A failed check ends the loop as well, because without a menu hasLoaded
    // would never become true.
    for (int frames = 1; !hasLoaded && !testing::Test::HasFailure(); ++frames) {
        SCOPED_TRACE(frames);
        StartedDevices devices;
        const auto reload = [&](int framesToRun) {
            GetSignal<app::ReloadGameSignal>().Dispatch();
            devices.Frames(framesToRun);
        };
        devices.OpenLoadingScreen();
        devices.Frames(frames);
        hasLoaded = StartedDevices::Scenes() == menu;
        reload(60);
        EXPECT_EQ(StartedDevices::Scenes(), menu) << "at the first start";
        reload(frames);
        reload(60);
        EXPECT_EQ(StartedDevices::Scenes(), menu) << "at a later one";
    }
}

TEST(LoadingScreen, StopsWithOnePopupAndNoUserWhenTheServerFails) {
    // Builds a cause that replaces the answer to each request whose path contains the given text.
    // Both inner lambdas copy what they use, since they run after spoil has returned.
    const auto spoil = [](const char* path, backend::HttpAnswer answer) {
        return [=](StartedDevices& devices) {
            devices.Current().network->intercept = [=](const backend::HttpRequest& request, auto& result) {
                if (request.path.find(path) != std::string::npos) result.answer = answer;
            };
        };
    };
    // Takes a plain function pointer, which the lambdas in the table convert to because they
    // capture nothing.
    const auto edit = [](void (*change)(BackendLoginResponse&)) {
        return [=](StartedDevices& devices) { devices.EditAnswers(backend::routes.login, change); };
    };
    const struct {
        const char* fault;
        std::function<void(StartedDevices&)> cause;
        const char* popup;
    } cases[] = {
        {"down", [](StartedDevices& devices) { devices.Current().network->isDown = true; }, "ErrorService-Error-"},
        {"slow", [](StartedDevices& devices) { devices.Current().network->delay = 1000; }, "ErrorService-Error-257"},
        {"too old", spoil("version", {400}), "ErrorService-UpdateRequired"},
        {"garbage", spoil("login", {200, "<html>"}), "ErrorService-Error-"},
        {"no user", edit([](BackendLoginResponse& answer) { answer.user = {}; }), "ErrorService-Error-272"},
        {"no area", edit([](BackendLoginResponse& answer) { answer.user.areaDefinitionId = 1; }),
         "ErrorService-Error-272"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.fault);
        StartedDevices devices;
        c.cause(devices);
        devices.OpenLoadingScreen();
        devices.Frames(300, 0.2);
        // Exactly one popup may have been shown. Entries that end in a dash leave the rest of its
        // name open, while those with a number require that number.
        EXPECT_THAT(devices.Current().popups, ElementsAre(testing::StartsWith(c.popup)));
        // The Press below needs a foreground dialog, so a missing popup ends the test here, along
        // with the remaining cases.
        ASSERT_TRUE(StartedDevices::IsOpen<ui::PopupDialog>());
        EXPECT_FALSE(GetModel<player::IGameState>()->IsProfileLoaded());
        EXPECT_EQ(player::LocalUser().playerTag, "");
        // The update popup is not followed by a retry, so this case ends before the recovery.
        if (c.popup == std::string("ErrorService-UpdateRequired")) continue;

        auto& network = *devices.Current().network;
        // The faults would also hit the second attempt, so all three are lifted before the button
        // is pressed. This one sequence serves every case, whichever fault it had set.
        network.isDown = false;
        network.delay = 0;
        network.intercept = nullptr;
        StartedDevices::Press();  // reloads
        devices.AwaitScene("Menu");
    }
}

TEST(LoadingScreen, KeepsABannedPlayerOut) {
    StartedDevices devices;
    devices.EditAnswers(backend::routes.login, [](auto& answer) { answer.user.accountStatus = "BANNED"; });
    devices.OpenLoadingScreen();
    devices.Frames(120);
    EXPECT_THAT(devices.Current().popups, ElementsAre("LoadingScreenStart-Banned"));
    EXPECT_THAT(StartedDevices::Scenes(), ElementsAre("LoadingScreen"));
    // The back button must not dismiss the popup, or the player would get past the ban.
    GetSignal<app::BackButtonPressedSignal>().Dispatch();
    devices.Frames(60);
    EXPECT_TRUE(StartedDevices::IsOpen<ui::PopupDialog>());
}

TEST(LoadingScreen, TheAdvertisingIdNeitherHoldsTheStartUpNorReachesTheBackend) {
    StartedDevices devices;
    const std::string tag = devices.StartGame().playerTag;
    EXPECT_EQ(GetService<app::SystemService>()->GetDeviceId(), app::GetInstallationId("advertising"));

    devices.Restart();
    auto& attribution = engine::The<tracking::Attribution>();
    // Has to be set before the start, so that the id is still outstanding while the game logs in.
    attribution.isSilent = true;
    EXPECT_EQ(devices.StartGame().playerTag, tag) << "the device has the same secret without the id";
    // Delivers the id only after the menu has been reached, and the device id must not change to
    // it.
    attribution.unanswered("late");
    EXPECT_NE(GetService<app::SystemService>()->GetDeviceId(), "late");
}

}
}
