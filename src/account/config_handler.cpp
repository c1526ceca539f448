/*
 * Turns the backend's config entries, each a key with a JSON text, into settings of live services
 * and models. HandleConfigs looks the key up in a constant table, whose Handle instance parses the
 * text into a config type and gives it to the Apply overload for that type. A new kind of entry
 * therefore needs both an Apply overload and a row in the table.
 */
#include "account/config_handler.h"

#include <algorithm>
#include <exception>

#include "app/assets/asset_loading_service.h"
#include "app/features/feature_service.h"
#include "app/services/remote_config.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/game_event_model.h"
#include "meta/shop/ads/ad_service.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match_config_model.h"
#include "replays/replay_storage_service.h"
#include "social/clans/clan_service.h"

namespace quintara::account {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

namespace {

// A wrong entry must not end each connection at once, or make the game query the backend without a pause.
constexpr int shortestSeconds = 1;

// Raises both times to at least one second: a reconnection time of 0 with a timeout of 10 becomes
// 1 and 10.
app::ConnectionSetup Limited(app::ConnectionSetup setup) {
    // std::max needs two arguments of the same type, hence the float copy of the constant.
    constexpr float shortest = shortestSeconds;
    return {std::max(setup.reconnectionTime, shortest), std::max(setup.connectionTimeout, shortest)};
}

void Apply(const app::PhotonConfig& config) { GetService<pvp::PhotonPlugin>()->UpdateConfig(config); }
void Apply(const app::LogConfig& config) { core::LogManager::SetCrashlyticsLogEnabled(config.sendsToCrashReporter); }
void Apply(const replays::ReplayStorageConfig& config) {
    GetService<replays::ReplayStorageService>()->Configure(config);
}
void Apply(const app::FeatureUnlockConfig& config) {
    const auto features = GetService<app::FeatureService>();
    const std::pair<app::EFeatures, int> areas[] = {{app::EFeatures::COMMUNITY, config.community},
                                                    {app::EFeatures::CLANS, config.clans},
                                                    {app::EFeatures::MULTI_DECKS, config.multiDecks},
                                                    {app::EFeatures::EVENTS, config.events}};
    for (const auto& [feature, area] : areas) {
        // An area of 0 or less leaves the feature's present unlock area as it is. With clans at 3
        // and the others at 0, only the clans change.
        if (area > 0) features->SetUnlockArea(feature, area);
    }
}
void Apply(const app::MatchConfig& config) {
    // The deck selection may last 0 seconds but not less, so -5 becomes 0, whereas the times for
    // both kinds of match are kept at one second or more.
    GetModel<pvp::MatchConfigModel>()->config = {std::max(config.deckSelectionDuration, 0.0f),
                                                 Limited(config.pvpConfig), Limited(config.botConfig)};
}
void Apply(const app::AdsConfig& config) {
    GetService<meta::AdService>()->SetBackgroundTimeout(config.backgroundTimeout);
    core::Logger<"ConfigHandler">().LogDebug("Changed ironSource background timeout to {0}", config.backgroundTimeout);
}
void Apply(const app::DebugConfig& config) {
    GetService<app::AssetLoadingService>()->allowSceneChangeUnload = config.allowSceneChangeUnload;
}
void Apply(const app::EventConfig& config) {
    GetModel<meta::GameEventModel>()->focusedEventUpdateInterval =
        std::max(config.focusedUpdateInterval, shortestSeconds);
}
void Apply(const player::ClanDataConfig& config) { GetService<social::ClanService>()->SetConfig(config); }

// If parsing throws, Apply is not reached and the previous settings stay in force.
template<class T> void Handle(const std::string& json) {
    T config;
    engine::FromJson(config, json);
    Apply(config);
}

constexpr struct {
    std::string_view key;
    void (*handle)(const std::string& json);
} handlers[] = {
    {"photon_config", Handle<app::PhotonConfig>},
    {"log_config", Handle<app::LogConfig>},
    {"replay_config", Handle<replays::ReplayStorageConfig>},
    {"features", Handle<app::FeatureUnlockConfig>},
    {"match_config", Handle<app::MatchConfig>},
    {"ads_config", Handle<app::AdsConfig>},
    {"debug_config", Handle<app::DebugConfig>},
    {"event_config", Handle<app::EventConfig>},
    {"clan_config", Handle<player::ClanDataConfig>},
};

}

void ConfigHandler::HandleConfigs(const std::vector<backend::BackendConfig>& configs) {
    for (const auto& config : configs) {
        // Keys must match exactly. Entries are handled in the order of the list, so if a key
        // occurs twice, the later entry is applied last.
        const auto handler = std::ranges::find(handlers, config.key, [](const auto& each) { return each.key; });
        if (handler == std::end(handlers)) continue;
        // The try block is inside the loop, so an exception ends only the current entry. What its
        // Apply had already changed by then is not undone.
        try {
            handler->handle(config.value);
        } catch (const std::exception& exception) {
            core::Logger<"ConfigHandler">().LogWarning("Failed to handle config {0}: {1}", config.key,
                                                       exception.what());
        }
    }
}

}
