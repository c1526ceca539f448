/*
 * Feeds configs, as pairs of a key and a JSON text, to ConfigHandler and checks what arrives in
 * the services and models. The fixture binds the receivers that its tests share, and a test binds
 * further ones before it hands over the configs. The last test goes through a whole login instead
 * and reads the log.
 */
#include "account/config_handler.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/core_services.h"
#include "app/features/feature_service.h"
#include "core/logging/log_manager.h"
#include "meta/events/game_event_model.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match_config_model.h"
#include "startup/started_devices.h"

namespace quintara::account {
namespace {

class RemoteConfigTest : public testing::Test {
protected:
    // Declared first, so that it exists before the services are bound and is destroyed after the
    // members below.
    TestWorld world;
    std::shared_ptr<app::FeatureService> features = BindService(std::make_shared<app::FeatureService>());
    std::shared_ptr<app::AssetLoadingService> assets = BindService(std::make_shared<app::AssetLoadingService>());
    std::shared_ptr<pvp::MatchConfigModel> match = BindModel(std::make_shared<pvp::MatchConfigModel>());
};

TEST_F(RemoteConfigTest, ReachesEachReceiverWhateverHappensToTheOthers) {
    BindService(std::make_shared<pvp::PhotonPlugin>());
    // Mixes bad entries with good ones: the first photon_config lacks its closing brace, and
    // debug_config has an unknown field. Neither may keep the others from being applied.
    ConfigHandler::HandleConfigs({{"photon_config", R"({"protocol": 5)"},
                                  {"clan_config", "{}"},
                                  {"Features", R"({"Clans": 9})"},
                                  {"debug_config", R"({"AllowSceneChangeUnload": false, "unknown": 1})"},
                                  {"features", R"({"Clans": 0, "Events": 3})"},
                                  {"photon_config", R"({"protocol": 4})"}});
    EXPECT_EQ(backend::GetRoomClient().settings.protocol, sdk::EConnectionProtocol::WebSocket);
    EXPECT_EQ(backend::GetRoomClient().settings.networkLogging, sdk::ENetworkLogLevel::Error);
    EXPECT_FALSE(assets->allowSceneChangeUnload);
    // COMMUNITY and MULTI_DECKS occur in none of the configs. CLANS must get the 0 of "features",
    // not the 9 of "Features", as the case of a key matters.
    EXPECT_EQ(features->GetUnlockAreaIndex(app::EFeatures::COMMUNITY), 1);
    EXPECT_EQ(features->GetUnlockAreaIndex(app::EFeatures::CLANS), 0);
    EXPECT_EQ(features->GetUnlockAreaIndex(app::EFeatures::MULTI_DECKS), 5);
    EXPECT_EQ(features->GetUnlockAreaIndex(app::EFeatures::EVENTS), 3);
}

TEST_F(RemoteConfigTest, KeepsTimesThatTheGameCanLiveWith) {
    const auto events = BindModel(std::make_shared<meta::GameEventModel>());
    ConfigHandler::HandleConfigs(
        {{"event_config", R"({"FocusedUpdateInterval": 0})"}, {"match_config", R"({"DeckSelectionDuration": 10,
                                                       "PvPConfig": {"reconnectionTime": -4}})"}});
    // The 0 is raised to 1, as is the -4 below. Times that the JSON leaves out are expected to be
    // 10 and 30.
    EXPECT_EQ(events->focusedEventUpdateInterval, 1);
    ASSERT_TRUE(match->config);
    EXPECT_EQ(match->config->deckSelectionDuration, 10);
    EXPECT_EQ(match->config->pvpConfig.reconnectionTime, 1);
    EXPECT_EQ(match->config->pvpConfig.connectionTimeout, 10);
    EXPECT_EQ(match->config->botConfig.reconnectionTime, 30);
}

TEST(RemoteConfigs, OfTheServerAreAllKnownToTheGame) {
    StartedDevices devices;
    devices.EditAnswers(backend::routes.login, [](auto& answer) {
        // This is no JSON, so each handler has to fail and name its key in the log.
        for (auto& config : answer.clientConfigs) config.value = "spoilt";
    });
    // The capture begins before the log is switched on, so that it holds all that the login
    // writes.
    testing::internal::CaptureStderr();
    core::LogManager::SetConsoleLogEnabled(true);
    devices.Login();
    core::LogManager::SetConsoleLogEnabled(false);
    const std::string log = testing::internal::GetCapturedStderr();
    for (const char* key : {"features", "match_config", "photon_config", "clan_config", "replay_config", "event_config",
                            "ads_config", "log_config", "debug_config"}) {
        EXPECT_THAT(log, testing::HasSubstr(std::string("Failed to handle config ") + key));
    }
}

}
}
