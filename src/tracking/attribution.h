#pragma once

#include <string>

#include "app/services/installation_id.h"
#include "engine/callback.h"
#include "platform/sdk_settings.h"

namespace quintara::tracking {

// The stand-in for the service that attributes installations to advertisements: The<Attribution>().
// Appends events to its file as lines of JSON.
struct Attribution {
    static constexpr const char* file = "attribution.jsonl";

    void Start() { settings = platform::SdkSettings::Read(); }
    std::string DeviceId() const { return app::GetInstallationId("attribution"); }

    // The callback may come inside the call, late or never.
    void RequestAdvertisingId(engine::Callback<std::string> callback) {
        if (isSilent)
            unanswered = std::move(callback);
        else
            callback(app::GetInstallationId("advertising"));
    }

    void TrackEvent(const std::string& event) const;  // by its token, if the settings have one

    bool isSilent = false;
    engine::Callback<std::string> unanswered;

private:
    platform::SdkSettings settings;
};

}
