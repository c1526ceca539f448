/*
 * Feeds lists of named JSON texts to ConfigHandler::HandleConfigs and reads the outcome from the
 * objects that receive them. Real services and a real model are bound by the fixture, while the
 * two receivers behind interfaces are small recorders bound by the test that needs them. Receivers
 * have to be bound before HandleConfigs runs, since the handler is given nothing but the texts.
 */
#include "app/services/remote_config.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/core_services.h"
#include "app/features/feature_service.h"
#include "meta/events/game_event_model.h"
#include "pvp/match_config_model.h"
#include "pvp/photon_plugin.h"

namespace quintara::app {
namespace {

class Connection : public pvp::PhotonPlugin {
public:
    void UpdateConfig(const PhotonConfig& newConfig) override { config = newConfig; }
    bool IsConnected() const override { return false; }
    int LocalActorNumber() const override { return 0; }
    void Disconnect() override {}
    // Starts at zeros, so the 4 and the 3 expected later can only have come in through
    // UpdateConfig.
    PhotonConfig config{0, 0};
};

class EventModel : public meta::IGameEventModel {
public:
    void SetFocusedEventUpdateInterval(int seconds) override { interval = seconds; }
    // The 0 differs from the expected 1, which shows that the setter was really called.
    int interval = 0;
};

class RemoteConfigTest : public testing::Test {
protected:
    // Members are built in the order of their declaration, so the world has to stay first: the
    // ones below are bound while they are being initialized.
    TestWorld world;
    std::shared_ptr<FeatureService> features = BindService(std::make_shared<FeatureService>());
    std::shared_ptr<AssetLoadingService> assets = BindService(std::make_shared<AssetLoadingService>());
    std::shared_ptr<pvp::MatchConfigModel> match = BindModel(std::make_shared<pvp::MatchConfigModel>());
};

TEST_F(RemoteConfigTest, ReachesEachReceiverWhateverHappensToTheOthers) {
    const auto connection = std::make_shared<Connection>();
    BindService<pvp::PhotonPlugin>(connection);
    // The closing brace is left out on purpose: a text that cannot be parsed must not stop the
    // entries after it, among them a good one for the same receiver.
    ConfigHandler::HandleConfigs({{"photon_config", R"({"protocol": 5)"},
                                  {"clan_config", "{}"},
                                  {"Features", R"({"Clans": 9})"},
                                  {"debug_config", R"({"AllowSceneChangeUnload": false, "unknown": 1})"},
                                  {"features", R"({"Clans": 0, "Events": 3})"},
                                  {"photon_config", R"({"protocol": 4})"}});
    EXPECT_EQ(connection->config.protocol, 4);
    // The applied text names no log level, so the 3 is what an absent field gets, not the 0 the
    // recorder began with.
    EXPECT_EQ(connection->config.logLevel, 3);
    // The unknown field beside it in the text does not keep this one from being applied.
    EXPECT_FALSE(assets->allowSceneChangeUnload);
    // Community and multi decks are missing from the texts, so 1 and 5 are the values they have
    // without a config. An explicit 0, as for the clans, does count as a value.
    EXPECT_EQ(features->GetUnlockAreaIndex(EFeatures::COMMUNITY), 1);
    EXPECT_EQ(features->GetUnlockAreaIndex(EFeatures::CLANS), 0);
    EXPECT_EQ(features->GetUnlockAreaIndex(EFeatures::MULTI_DECKS), 5);
    EXPECT_EQ(features->GetUnlockAreaIndex(EFeatures::EVENTS), 3);
}

TEST_F(RemoteConfigTest, KeepsTimesThatTheGameCanLiveWith) {
    const auto events = std::make_shared<EventModel>();
    BindModel<meta::IGameEventModel>(events);
    ConfigHandler::HandleConfigs(
        {{"event_config", R"({"FocusedUpdateInterval": 0})"}, {"match_config", R"({"DeckSelectionDuration": 10,
                                                       "PvPConfig": {"reconnectionTime": -4}})"}});
    // The text asks for 0 seconds and the model is handed 1, so the value is raised before it gets
    // there.
    EXPECT_EQ(events->interval, 1);
    // Stops the test if no config arrived, because the lines below dereference it.
    ASSERT_TRUE(match->config);
    EXPECT_EQ(match->config->deckSelectionDuration, 10);
    // The sent -4 is raised to 1 as well. The timeout in the same object and the whole bot config
    // were not sent and hold 10 and 30.
    EXPECT_EQ(match->config->pvpConfig.reconnectionTime, 1);
    EXPECT_EQ(match->config->pvpConfig.connectionTimeout, 10);
    EXPECT_EQ(match->config->botConfig.reconnectionTime, 30);
}

}
}
