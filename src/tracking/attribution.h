#pragma once

#include <string>

#include "app/services/installation_id.h"
#include "engine/callback.h"

namespace quintara::tracking {

// The stand-in for the service that attributes installations to advertisements: The<Attribution>().
struct Attribution {
    // The callback may come inside the call, late or never.
    void RequestAdvertisingId(engine::Callback<std::string> callback) {
        if (isSilent)
            unanswered = std::move(callback);
        else
            callback(app::GetInstallationId("advertising"));
    }

    bool isSilent = false;
    engine::Callback<std::string> unanswered;
};

}
