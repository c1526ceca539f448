/*
 * Runs simulated devices through frames and reads what FirebaseController delivered from the files
 * of the crash report and analytics substitutes. Calls made before the first frame are held back,
 * so a test calls, lets a frame pass and then looks. The files are those of the current device, so
 * adding or switching a device changes what the helpers return.
 */
#include "platform/firebase_controller.h"

#include <thread>

#include "app/services/debug_signals.h"
#include "core/logging/log_manager.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_configuration_model.h"
#include "platform/platform_world.h"
#include "pvp/match_loader_signals.h"
#include "sdk/files.h"

namespace quintara::platform {
namespace {

using testing::Not;

class FirebaseTest : public PlatformTest {
protected:
    // A file that was never written reads as empty text, so comparing with "" proves that nothing
    // was handed over.
    static std::string CrashReports() { return The<sdk::Files>().Read(sdk::CrashReports::file).value_or(""); }
    static std::string Events() { return The<sdk::Files>().Read(sdk::Analytics::file).value_or(""); }
    static std::string Key(const std::string& name) { return The<sdk::CrashReports>().keys[name]; }
};

TEST_F(FirebaseTest, WhatCameBeforeTheServicesWereReadyIsHandedOver) {
    FirebaseController::LogException(engine::Error("broken"));
    FirebaseController::LogEvent("won", {{"hero", "Maren"}, {"turns", std::int64_t{7}}});
    for (int line = 1; line <= 5000; ++line) FirebaseController::Log(std::to_string(line));
    FirebaseController::SetValue("turn", "6");
    FirebaseController::SetValue("turn", "7");
    EXPECT_EQ(CrashReports() + Events(), "");
    devices.Frames(1);
    EXPECT_THAT(CrashReports(), HasSubstr(R"("exception":"Error: broken")"));
    EXPECT_THAT(CrashReports(), HasSubstr(R"("turn":"7")"));
    // The held log keeps the newest 100 lines: of 1 to 5000 it begins with 4901.
    EXPECT_THAT(CrashReports(), HasSubstr(R"("log":["4901",)"));
    EXPECT_THAT(Events(), HasSubstr(R"("event":"won","parameters":{"hero":"Maren","turns":7})"));
}

TEST_F(FirebaseTest, UnavailableServicesGetNothing) {
    // The status has to be set before the first frame, in which the services become ready. After
    // that, neither the held event nor a new one may be written.
    The<sdk::Analytics>().dependencyStatus = sdk::Analytics::EDependencyStatus::UnavailableOther;
    FirebaseController::LogEvent("early");
    devices.Frames(3);
    FirebaseController::LogEvent("late");
    EXPECT_EQ(CrashReports() + Events(), "");
    EXPECT_FALSE(FirebaseController::GetConfig());
}

TEST_F(FirebaseTest, ALoggedExceptionIsReportedByItsOwnDeviceFromAnyThread) {
    // The thread has ended before the second device is added, so its exception belongs to the
    // first device, although no frame has run there yet.
    std::thread([] { core::Logger<"Test">().LogException("", engine::Error("in a thread")); }).join();
    TestDevice& first = devices.Current();
    devices.Add();
    core::Logger<"Test">().LogException("", engine::Error("on the second"));
    devices.Frames(1);
    EXPECT_THAT(CrashReports(), HasSubstr("on the second"));
    devices.Use(first);
    EXPECT_THAT(CrashReports(), testing::AllOf(HasSubstr("in a thread"), Not(HasSubstr("on the second"))));
}

TEST_F(FirebaseTest, RemoteValuesCountOnceTheyAreFetched) {
    using enum sdk::RemoteValues::EFetchStatus;
    // A throttled fetch yields no values even though the file is readable, and a successful fetch
    // of JSON that is cut off yields none either.
    const struct {
        const char* file;
        sdk::RemoteValues::EFetchStatus fetch;
        std::size_t values;
    } cases[] = {
        {R"({"a": "1", "b": "2"})", Success, 2}, {R"({"a": "1"})", Throttled, 0}, {R"({"a": "1", )", Success, 0}};
    for (const auto& c : cases) {
        devices.Add();
        The<sdk::Files>().Write(sdk::RemoteValues::file, c.file);
        The<sdk::RemoteValues>().fetchResult = c.fetch;
        EXPECT_FALSE(FirebaseController::GetConfig());
        devices.Frames(2);
        // value() also demands that a configuration exists by now, even an empty one.
        EXPECT_EQ(FirebaseController::GetConfig().value().size(), c.values) << c.file;
    }
}

TEST_F(FirebaseTest, TheKeysFollowTheGame) {
    // One frame of 125.3 s, which the key shows rounded as 125.
    devices.Frames(1, 125.3);
    GoToBackground();
    EXPECT_EQ(Key("Background"), "IN BG (at 125)");
    devices.Frames(1, 30);
    ComeBack();
    EXPECT_EQ(Key("Background"), "RETURN: (125 -> 155 , after 30s)");
    // This makes 250.7 s, shown as 251. There was no second pause, so the absence still counts
    // from 125.3 and its 125.4 s become 2min.
    devices.Frames(1, 95.4);
    ComeBack();
    EXPECT_EQ(Key("Background"), "RETURN: (125 -> 251 , after 2min)");

    // Of the 25 reports the key keeps 20 numbers, since the expression has to match the whole
    // text.
    for (int i = 0; i < 25; ++i) GetSignal<app::ReportDebugDataSignal>().Dispatch(app::DebugData::All);
    EXPECT_EQ(Key("TimeSinceStart"), "4 min");
    EXPECT_THAT(Key("MainDialog_Memory"), testing::MatchesRegex("([0-9]+,){20}"));

    core::GlobalContext::GetModel<match::MatchConfigurationModel>()->matchId = "abc";
    // The model still holds "abc" for the second case, yet a replay is recorded without an ID.
    for (const auto& [type, text] : {std::pair(match::EMatchTypes::PvPMatch, "PvPMatch (ID=abc)"),
                                     std::pair(match::EMatchTypes::Replay, "Replay (ID=)")}) {
        GetSignal<pvp::MatchIntroStartingSignal>().Dispatch(
            std::make_shared<match::GameMode>(1, type, match::GameModules()));
        EXPECT_EQ(Key("LastMatchInfo"), text);
    }

    const player::User& user = devices.Login();
    EXPECT_EQ(The<sdk::CrashReports>().userId, user.playerId.id);
    EXPECT_EQ(Key("UserTag"), user.playerTag);
    EXPECT_EQ(Key("Area"), "550");
}

}
}
