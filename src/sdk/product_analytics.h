#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "sdk/analytics.h"

namespace quintara::sdk {

// The product analytics SDK. Appends events to its file as lines of JSON.
class ProductAnalytics {
public:
    static constexpr const char* file = "product-analytics.jsonl";

    // Begins a session.
    void Start(const std::string& apiKey, const std::string& userId, const std::string& deviceId);
    std::int64_t SessionId() const { return sessionId; }  // -1 before `Start`

    void LogEvent(const std::string& name, const std::vector<AnalyticsParameter>& properties) {
        AppendEvent(file, name, properties);
    }
    void LogRevenue(const std::string& productId, int quantity, double price,
                    std::vector<AnalyticsParameter> properties);

private:
    std::int64_t sessionId = -1;
};

}
