/*
 * Loads the accounts for outside services from a JSON file into plain structs. The Describe
 * methods tell the JSON reader which members to fill, and Read turns every standard exception into
 * a warning and default settings, so callers get a usable object either way.
 */
#include "platform/sdk_settings.h"

#include "core/logging/log_manager.h"
#include "engine/world.h"
#include "sdk/files.h"

namespace quintara::platform {

void ZendeskConfig::Describe(engine::Description<ZendeskConfig>& d) {
    using D = ZendeskConfig;
    d.Field<&D::Url>("url").Field<&D::AppId>("appId").Field<&D::ClientId>("clientId");
}

void SdkSettings::Describe(engine::Description<SdkSettings>& d) {
    using D = SdkSettings;
    d.Fields<&D::adAppKey, &D::productAnalyticsKey, &D::attributionAppToken, &D::attributionEventTokens, &D::helpDesk,
             &D::socialPageHost, &D::oldSocialProof>();
}

SdkSettings SdkSettings::Read() {
    constexpr const char* file = "sdk-settings.json";
    try {
        SdkSettings settings;
        // Without a file the text is an empty object, which leaves the defaults in place and logs
        // no warning.
        engine::FromJson(settings, engine::The<sdk::Files>().Read(file).value_or("{}"), file);
        return settings;
    } catch (const std::exception& error) {
        core::Logger<SdkSettings>().LogWarning("{0}", error.what());
        // Returns fresh defaults, so values read before the error are dropped.
        return {};
    }
}

}
