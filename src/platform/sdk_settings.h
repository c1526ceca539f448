#pragma once

#include <map>
#include <string>

#include "engine/description.h"

namespace quintara::platform {

struct ZendeskConfig {
    static void Describe(engine::Description<ZendeskConfig>& d);

    std::string Url, AppId, ClientId;
};

// For developers: the game binds EditorShopService and IronSourceSdkMockService when this is set before its start.
struct ShopSubstitutes {  // engine::The<ShopSubstitutes>()
    bool areUsed = false;
};

// The game's accounts at outside services. They belong to an installation, not to the sources: Read takes them from
// "sdk-settings.json" in the data folder. The stand-ins work without them.
struct SdkSettings {
    static void Describe(engine::Description<SdkSettings>& d);
    static SdkSettings Read();

    std::string adAppKey;
    std::string productAnalyticsKey;
    std::string attributionAppToken;
    std::map<std::string, std::string> attributionEventTokens;  // by event name
    ZendeskConfig helpDesk;
    std::string socialPageHost = "quintara.invalid";  // host of the page that opens shared links in the game
    std::string oldSocialProof;  // for developers: the secret of a social account whose progress they want to restore
};

}
