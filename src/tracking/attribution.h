#pragma once

#include <string>

#include "app/services/installation_id.h"
#include "engine/callback.h"
#include "platform/sdk_settings.h"

namespace quintara::tracking {

// The stand-in for the service that attributes installations to advertisements. Use it as `The<Attribution>()`. It
// appends events to its file as lines of JSON.
struct Attribution {
    static constexpr const char* file = "attribution.jsonl";

    void Start() { settings = platform::SdkSettings::Read(); }
    std::string DeviceId() const { return app::GetInstallationId("attribution"); }

    // `callback` may be called before this returns, later, or never.
    void RequestAdvertisingId(engine::Callback<std::string> callback) {
        if (isSilent)
            unanswered = std::move(callback);
        else
            callback(app::GetInstallationId("advertising"));
    }

    void TrackEvent(const std::string& event) const;  // does nothing if the settings have no token for the event

    bool isSilent = false;
    engine::Callback<std::string> unanswered;

private:
    platform::SdkSettings settings;
};

}
