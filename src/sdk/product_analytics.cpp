/*
 * Writes analytics events to the local file, with the session id only in the event that Start
 * adds.
 */
#include "sdk/product_analytics.h"

#include <cmath>

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::sdk {

void ProductAnalytics::Start(const std::string&, const std::string& userId, const std::string& deviceId) {
    // The id is the start time in milliseconds since 1970, so 1.5 seconds after the epoch would
    // give 1500.
    sessionId = std::llround(engine::The<engine::Clock>().UtcNow().UnixSeconds() * 1000);
    AppendEvent(file, "session_start", {{"userId", userId}, {"deviceId", deviceId}, {"sessionId", sessionId}});
}

void ProductAnalytics::LogRevenue(const std::string& productId, int quantity, double price,
                                  std::vector<AnalyticsParameter> properties) {
    // Puts the purchase's own values ahead of the caller's properties.
    properties.insert(properties.begin(),
                      {{"productId", productId}, {"quantity", std::int64_t{quantity}}, {"price", price}});
    AppendEvent(file, "revenue", properties);
}

}
