/*
 * Starts the game's core context from small authored files and checks what it sets up and how it
 * lives on: options, order of bindings, scene changes, pauses, memory warnings and reloads. The
 * fixture writes core.json and two scenes that refer to it, and Start loads the first of them.
 * Whatever a test wants to be different at the start, such as preferences or another core.json,
 * must be in place before Start. Afterwards the tests drive the game through signals, the clock
 * and single frames.
 */
#include "startup/core_context.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/features/feature_service.h"
#include "app/scenes/game_scenes.h"
#include "app/services/game_options_service.h"
#include "app/services/runtime_state_model.h"
#include "app/services/timer_service.h"
#include "backend/offline_connection.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/preferences.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "player/game_state.h"
#include "startup/application_lifecycle.h"
#include "tracking/attribution.h"

namespace quintara::startup {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Application;
using engine::The;

// Lets a test decide when the open requests are done: a reload that waits for them goes on only
// after noOpenRequests is resolved.
class Backend : public backend::DevOfflineBackendConnection {
public:
    Backend() : DevOfflineBackendConnection({}) {}
    engine::Promise<> WhenNoOpenRequests() override { return noOpenRequests; }
    engine::Promise<> noOpenRequests;
};

// Replaces an authored configuration and binds it. Records whether the features were bound before.
class AuthoredCoreConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<AuthoredCoreConfig>& d) {
        d.Base<AConfigDefinition>().Fields<&AuthoredCoreConfig::inner>();
    }
    void Bind(core::ContextBinder& binder) override {
        // Looks before the inner configuration is bound, so that its own bindings cannot change
        // the answer.
        hadFeatures.push_back(core::GlobalContext::Services().HasBinding<app::FeatureService>());
        if (inner) inner->Bind(binder);
    }
    core::AConfigDefinition* inner = nullptr;
    // Static because the instances are created from the authored files, out of the test's reach.
    // It outlives a test and has to be cleared before use.
    static inline std::vector<bool> hadFeatures;
};

// Plays the game from its loading screen.
class CoreContextTest : public testing::Test {
protected:
    CoreContextTest() {
        RegisterGameClasses();
        files.LinkGameFiles({"scenes"});
        WriteCore(R"("configs": [{"type": "LocalPlayerConfigDefinition"}],
                     "DatabaseConfig": {"type": "DatabaseConfigDefinition", "database": "database"})");
        for (const std::string scene : {"LoadingScreen", "Menu"}) {
            files.Write("scenes/" + scene + ".json",
                        R"({"objects": [{"name": "Context", "components": [{"type": "LoadingScreenContextComponent",
                            "contextName": ")" +
                            scene + R"(", "coreContext": "core"}]}]})");
        }
    }
    // The log level is global and several tests change it, so it is put back for whatever runs
    // next.
    ~CoreContextTest() override { core::LogManager::SetLogLevel(core::LogManager::DefaultLogLevel); }

    // Writes the whole file anew, so a test can call it again to replace what the constructor
    // wrote. The members are pasted in as JSON text and must not end with a comma.
    void WriteCore(const std::string& members) {
        files.Write("core.json", R"({"type": "CoreContextDefinition", "contextName": "Core",
            "LocalizationConfig": {"type": "LocalizationConfig", "locaDefinition": "texts/languages"}, )" +
                                     members + "}");
    }
    void Start() {
        The<engine::SceneSystem>().Load("LoadingScreen");
        world.Frames(2);
    }
    void StayAway(double seconds) {
        The<Application>().OnPauseChanged.Dispatch(true);
        // Only the clock moves, no frame runs in between: the game can learn of the time away only
        // by comparing the two moments.
        The<engine::Clock>().SetUtcNow(The<engine::Clock>().UtcNow() + engine::TimeSpan::FromSeconds(seconds));
        The<Application>().OnPauseChanged.Dispatch(false);
    }

    TestWorld world;
    TestAssets files;
};

TEST_F(CoreContextTest, StartsWithTheOptionsOfTheDevice) {
    // Options are stored as text: the quality "True" becomes level 1 with 60 frames a second, and
    // the log level "2" becomes Warning.
    The<engine::Preferences>().SetString("gameOptions", R"({"options":[{"Key":"qualityLevel","Value":"True"},
                                                           {"Key":"userLogLevel","Value":"2"}]})");
    Start();
    EXPECT_EQ(The<Application>().TargetFrameRate(), 60);
    EXPECT_EQ(The<Application>().QualityLevel(), 1);
    EXPECT_EQ(core::LogManager::LogLevel(), core::EBrendixLogType::Warning);
}

TEST_F(CoreContextTest, BindsAuthoredConfigurationsInTheirPlace) {
    engine::Classes::Register<AuthoredCoreConfig>();
    AuthoredCoreConfig::hadFeatures.clear();
    WriteCore(R"("configs": [{"type": "AuthoredCoreConfig"}], "DatabaseConfig": {"type": "AuthoredCoreConfig",
                     "inner": {"type": "DatabaseConfigDefinition", "database": "database"}})");
    Start();
    // The entry in "configs" is bound before the features and the DatabaseConfig after them, so
    // the same class sees both states.
    EXPECT_THAT(AuthoredCoreConfig::hadFeatures, testing::ElementsAre(false, true));
}

TEST_F(CoreContextTest, NamesAnEntryThatIsMissing) {
    WriteCore(R"("configs": [])");
    // Created directly and not through a scene, so that the error reaches the test.
    EXPECT_THAT([] { The<engine::Assets>().Load<CoreContextDefinition>("core").CreateContext(); },
                testing::ThrowsMessage<engine::Error>(testing::HasSubstr("DatabaseConfig is missing")));
}

TEST_F(CoreContextTest, IsThereOnceAndSurvivesTheScenes) {
    Start();
    EXPECT_EQ(The<Application>().TargetFrameRate(), 30) << "a new device starts with low quality";
    const auto timers = GetService<app::TimerService>();
    int frames = 0;
    // A repeating timer without an interval fires once a frame. Two scenes with one frame each
    // make 2; a second core context that also sent the signal would make it more.
    timers->AddTimer([&] { ++frames; }, 0, true);
    for (const auto& scene : {app::Scenes::Menu, app::Scenes::LoadingScreen}) {
        GetSignal<app::LoadSceneSignal>().Dispatch({scene});
        world.Frames(1);
        EXPECT_TRUE(core::GlobalContext::IsContextInstalled(scene.sceneName));
    }
    EXPECT_EQ(frames, 2) << "one signal a frame";
    EXPECT_EQ(GetService<app::TimerService>(), timers);

    int quits = 0;
    GetSignal<app::ApplicationQuitSignal>().AddListener([&] { ++quits; });
    The<Application>().OnQuit.Dispatch();
    EXPECT_EQ(quits, 1);
}

TEST_F(CoreContextTest, TheFirstPlayerDecidesAboutTheLog) {
    Start();
    The<tracking::Attribution>().isSilent = true;  // its answer would be sent to the backend, which does not exist here
    player::User user;
    user.idleRewardStorage.SetCooldownTime(0, 60);
    user.logLevel = core::EBrendixLogType::Error;
    GetSignal<player::UserLoadedSignal>().Dispatch(user);
    EXPECT_EQ(core::LogManager::LogLevel(), core::EBrendixLogType::Error);
    // The level is also stored as an option, so that the next start can use it before a player is
    // loaded.
    EXPECT_EQ(GetService<app::GameOptionsService>()->GetOption("userLogLevel", 0), 3);
    // Only the first player loaded has a say; the second one asks for Debug and the level stays at
    // Error.
    user.logLevel = core::EBrendixLogType::Debug;
    GetSignal<player::UserLoadedSignal>().Dispatch(user);
    EXPECT_EQ(core::LogManager::LogLevel(), core::EBrendixLogType::Error);
}

TEST_F(CoreContextTest, StartsAgainAfterTenMinutesInTheBackground) {
    Start();
    std::vector<bool> pauses;
    GetSignal<app::ApplicationPauseChangedSignal>().AddListener([&](bool isPaused) { pauses.push_back(isPaused); });
    const auto model = GetModel<app::GameLoadModel>();
    StayAway(599.9);
    EXPECT_FALSE(model->IsReload());
    // Local time jumps by 3600 seconds, far more than the 600 that cause a reload, while only one
    // second really passes.
    The<engine::Clock>().SetTimeZone(engine::TimeSpan::FromHours(1));
    StayAway(1);
    EXPECT_FALSE(model->IsReload()) << "a flight takes no time";
    StayAway(600);
    EXPECT_EQ(model->gameReloadCounter, 1);
    // Three absences with a pause and a return each.
    EXPECT_EQ(pauses.size(), 6u);
}

TEST_F(CoreContextTest, TidiesUpForADeviceShortOfMemoryNowAndThen) {
    int collections = 0;
    // The tidying is counted by the line it logs, which is why the console log is switched on
    // below and its output captured.
    const int listener = engine::Log::AddMessageListener([&](std::string_view line, engine::ELogType) {
        if (line.ends_with("Force garbage collection and asset unloading.")) ++collections;
    });
    testing::internal::CaptureStderr();
    core::LogManager::SetConsoleLogEnabled(true);
    const auto warnAfter = [&](double seconds) {
        world.Frames(1, seconds);
        The<Application>().OnLowMemory.Dispatch();
        // Hands back the collections since the last call and starts again from 0.
        return std::exchange(collections, 0);
    };
    Start();
    EXPECT_EQ(warnAfter(6), 0) << "the loading screen has other worries";
    GetSignal<app::LoadSceneSignal>().Dispatch({app::Scenes::Menu});
    EXPECT_EQ(warnAfter(0.1), 1);
    // Two collections need some 5 seconds between them: 4.9 after the last one is too early, and
    // another 0.2 makes 5.1, which is enough.
    EXPECT_EQ(warnAfter(4.9), 0);
    EXPECT_EQ(warnAfter(0.2), 1);
    core::LogManager::SetConsoleLogEnabled(false);
    testing::internal::GetCapturedStderr();
    // The listener refers to a local variable, so it must be gone before the test returns.
    engine::Log::RemoveMessageListener(listener);
}

TEST_F(CoreContextTest, AReloadWaitsForRequestsAndForOtherScenes) {
    Start();
    const auto backend = std::make_shared<Backend>();
    // Replaced after the start and before the reload is asked for, so that the reload waits for
    // the promise of this backend.
    core::GlobalContext::Services().Bind<backend::IBackendConnetion>(backend);
    const auto model = GetModel<app::GameLoadModel>();
    GetSignal<app::ReloadGameSignal>().Dispatch();
    // The second request falls into a reload that is already under way and must not count again.
    GetSignal<app::ReloadGameSignal>().Dispatch();
    world.Frames(2);
    EXPECT_TRUE(model->isReloading);
    EXPECT_EQ(model->gameReloadCounter, 1);

    std::vector<std::string> scenes;
    GetSignal<app::StartedLoadingSceneSignal>().AddListener([&](const std::string& scene) { scenes.push_back(scene); });
    GetSignal<app::LoadSceneSignal>().Dispatch({app::Scenes::Menu});
    backend->noOpenRequests.Resolve();
    // The requests are done, but the menu is still being loaded, so the reload has to wait for
    // that, too. The order of the scenes below shows that it came second.
    EXPECT_TRUE(model->isReloading);
    world.Frames(3);
    EXPECT_FALSE(model->isReloading);
    EXPECT_THAT(scenes, testing::ElementsAre("Menu", "LoadingScreen"));
}

}
}
