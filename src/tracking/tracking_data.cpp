/*
 * Converts records and their values to text and hands records to the TrackingService.
 */
#include "tracking/tracking_data.h"

#include <boost/algorithm/string/join.hpp>

#include "core/messaging/global_context.h"
#include "tracking/tracking_service.h"

namespace quintara::tracking {

std::string ToText(const ObjectAttribute& value) {
    if (const bool* flag = std::get_if<bool>(&value)) return engine::Format("{0}", *flag);
    if (const float* number = std::get_if<float>(&value)) return engine::Format("{0}", *number);
    // The list is the one alternative left here, so std::get can't throw. An empty list gives an
    // empty text.
    return boost::join(std::get<TextList>(value), ", ");
}

std::string Pair(const engine::FormatArgument& first, const engine::FormatArgument& second) {
    return first.ToString() + "_" + second.ToString();
}

// A comma and a blank follow each pair, even the last. Object attributes are left out.
std::string TrackingData::ToString() const {
    std::string texts, numbers;
    for (const auto& [key, value] : attributes) texts += engine::Format("({0}:{1}), ", key, value);
    for (const auto& [key, value] : metrics) numbers += engine::Format("({0}:{1}), ", key, value);
    return engine::Format("{0} -> Attributes: {1} - Metrics: {2}", trackingName, texts, numbers);
}

void Send(const TrackingData& record) {
    // Without a service the record is dropped silently.
    if (const auto service = core::GlobalContext::GetService<TrackingService>()) service->SendTrackingData(record);
}

}
