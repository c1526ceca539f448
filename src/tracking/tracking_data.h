#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/error.h"
#include "engine/text.h"
#include "tracking/vocabulary.h"

namespace quintara::tracking {

// Values by key, in the order of adding.
template<class T> class TrackingMap {
public:
    void Add(std::string_view key, T value) {
        if (Find(key)) throw engine::Error(engine::Format("The key '{0}' exists already.", key));
        entries.emplace_back(key, std::move(value));
    }
    const T* Find(std::string_view key) const {
        const auto found = std::ranges::find(entries, key, &std::pair<std::string, T>::first);
        return found == entries.end() ? nullptr : &found->second;
    }
    const T& At(std::string_view key) const {
        if (const T* value = Find(key)) return *value;
        throw engine::Error(engine::Format("The record has no '{0}'.", key));
    }

    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    std::vector<std::pair<std::string, T>> entries;
};

using TextList = std::vector<std::string>;
using ObjectAttribute = std::variant<TextList, bool, float>;

std::string ToText(const ObjectAttribute& value);  // a list becomes "a, b"

// One record for the analytics services.
//
//     Send(TrackingData(TrackingTypes::QUESTS)
//              .Attribute(TrackingAttributes::Action, "finished")
//              .Metric(TrackingAttributes::GemsSpent, gems));
//
// Each key can occur once in each of the three maps; adding it again throws.
class TrackingData {
public:
    explicit TrackingData(std::string_view trackingName) : trackingName(trackingName) {}

    // Numbers are written in decimal, enums as their member names, bools as "True" or "False".
    TrackingData& Attribute(std::string_view key, const engine::FormatArgument& value) {
        attributes.Add(key, value.ToString());
        return *this;
    }
    TrackingData& Metric(std::string_view key, double value) {
        metrics.Add(key, static_cast<float>(value));
        return *this;
    }
    TrackingData& Object(std::string_view key, ObjectAttribute value) {
        objectAttributes.Add(key, std::move(value));
        return *this;
    }

    const std::string& TrackingName() const { return trackingName; }
    const TrackingMap<std::string>& Attributes() const { return attributes; }
    const TrackingMap<float>& Metrics() const { return metrics; }
    const TrackingMap<ObjectAttribute>& ObjectAttributes() const { return objectAttributes; }
    std::string ToString() const;  // for debugging

private:
    std::string trackingName;
    TrackingMap<std::string> attributes;
    TrackingMap<float> metrics;
    TrackingMap<ObjectAttribute> objectAttributes;
};

// Joins two values of a list entry: "1203_3".
std::string Pair(const engine::FormatArgument& first, const engine::FormatArgument& second);

void Send(const TrackingData& record);  // sends it to the trackers of the `TrackingService`

}
