/*
 * Appends each event to the attribution file under its token from the settings, or under its own
 * name if it has none.
 */
#include "tracking/attribution.h"

#include "sdk/analytics.h"

namespace quintara::tracking {

void Attribution::TrackEvent(const std::string& event) const {
    const auto token = settings.attributionEventTokens.find(event);
    sdk::AppendEvent(file, token == settings.attributionEventTokens.end() ? event : token->second, {});
}

}
