#include "app/services/remote_config.h"

#include <algorithm>
#include <exception>

#include "app/assets/asset_loading_service.h"
#include "app/features/feature_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/game_event_model.h"
#include "meta/shop/ads/ad_service.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match_config_model.h"
#include "replays/replay_storage_service.h"
#include "social/clans/clan_service.h"

namespace quintara::app {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

void PhotonConfig::Describe(engine::Description<PhotonConfig>& d) {
    d.Field<&PhotonConfig::protocol>("protocol").Field<&PhotonConfig::logLevel>("logLevel");
}
void ConnectionSetup::Describe(engine::Description<ConnectionSetup>& d) {
    d.Field<&ConnectionSetup::reconnectionTime>("reconnectionTime")
        .Field<&ConnectionSetup::connectionTimeout>("connectionTimeout");
}
void MatchConfig::Describe(engine::Description<MatchConfig>& d) {
    d.Field<&MatchConfig::deckSelectionDuration>("DeckSelectionDuration")
        .Field<&MatchConfig::pvpConfig>("PvPConfig")
        .Field<&MatchConfig::botConfig>("BotConfig");
}
void FeatureUnlockConfig::Describe(engine::Description<FeatureUnlockConfig>& d) {
    d.Field<&FeatureUnlockConfig::community>("Community")
        .Field<&FeatureUnlockConfig::clans>("Clans")
        .Field<&FeatureUnlockConfig::multiDecks>("MultiDecks")
        .Field<&FeatureUnlockConfig::events>("Events");
}
void LogConfig::Describe(engine::Description<LogConfig>& d) {
    d.Field<&LogConfig::sendsToCrashReporter>("Crashlytics_Android");
}
void AdsConfig::Describe(engine::Description<AdsConfig>& d) {
    d.Field<&AdsConfig::backgroundTimeout>("BackgroundTimeout_Android");
}
void DebugConfig::Describe(engine::Description<DebugConfig>& d) {
    d.Field<&DebugConfig::allowSceneChangeUnload>("AllowSceneChangeUnload");
}
void EventConfig::Describe(engine::Description<EventConfig>& d) {
    d.Field<&EventConfig::focusedUpdateInterval>("FocusedUpdateInterval");
}

namespace {

// A wrong entry must not end each connection at once, or make the game query the backend without a pause.
constexpr int shortestSeconds = 1;

ConnectionSetup Limited(ConnectionSetup setup) {
    constexpr float shortest = shortestSeconds;
    return {std::max(setup.reconnectionTime, shortest), std::max(setup.connectionTimeout, shortest)};
}

void Apply(const PhotonConfig& config) { GetService<pvp::PhotonPlugin>()->UpdateConfig(config); }
void Apply(const LogConfig& config) { core::LogManager::SetCrashlyticsLogEnabled(config.sendsToCrashReporter); }
void Apply(const replays::ReplayStorageConfig& config) {
    GetService<replays::ReplayStorageService>()->Configure(config);
}
void Apply(const FeatureUnlockConfig& config) {
    const auto features = GetService<FeatureService>();
    const std::pair<EFeatures, int> areas[] = {{EFeatures::COMMUNITY, config.community},
                                               {EFeatures::CLANS, config.clans},
                                               {EFeatures::MULTI_DECKS, config.multiDecks},
                                               {EFeatures::EVENTS, config.events}};
    for (const auto& [feature, area] : areas) {
        if (area > 0) features->SetUnlockArea(feature, area);
    }
}
void Apply(const MatchConfig& config) {
    GetModel<pvp::MatchConfigModel>()->config = {std::max(config.deckSelectionDuration, 0.0f),
                                                 Limited(config.pvpConfig), Limited(config.botConfig)};
}
void Apply(const AdsConfig& config) {
    GetService<meta::AdService>()->SetBackgroundTimeout(config.backgroundTimeout);
    core::Logger<"ConfigHandler">().LogDebug("Changed ironSource background timeout to {0}", config.backgroundTimeout);
}
void Apply(const DebugConfig& config) {
    GetService<AssetLoadingService>()->allowSceneChangeUnload = config.allowSceneChangeUnload;
}
void Apply(const EventConfig& config) {
    GetModel<meta::GameEventModel>()->focusedEventUpdateInterval =
        std::max(config.focusedUpdateInterval, shortestSeconds);
}
void Apply(const player::ClanDataConfig& config) { GetService<social::ClanService>()->SetConfig(config); }

template<class T> void Handle(const std::string& json) {
    T config;
    engine::FromJson(config, json);
    Apply(config);
}

constexpr struct {
    std::string_view key;
    void (*handle)(const std::string& json);
} handlers[] = {
    {"photon_config", Handle<PhotonConfig>},
    {"log_config", Handle<LogConfig>},
    {"replay_config", Handle<replays::ReplayStorageConfig>},
    {"features", Handle<FeatureUnlockConfig>},
    {"match_config", Handle<MatchConfig>},
    {"ads_config", Handle<AdsConfig>},
    {"debug_config", Handle<DebugConfig>},
    {"event_config", Handle<EventConfig>},
    {"clan_config", Handle<player::ClanDataConfig>},
};

}

void ConfigHandler::HandleConfigs(const std::vector<backend::BackendConfig>& configs) {
    for (const auto& config : configs) {
        const auto handler = std::ranges::find(handlers, config.key, [](const auto& each) { return each.key; });
        if (handler == std::end(handlers)) continue;
        try {
            handler->handle(config.value);
        } catch (const std::exception& exception) {
            core::Logger<"ConfigHandler">().LogWarning("Failed to handle config {0}: {1}", config.key,
                                                       exception.what());
        }
    }
}

}
