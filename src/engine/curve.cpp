/*
 * Builds curves from keys and evaluates them as cubic pieces, each shaped by the values and
 * tangents of the two keys around it. The constructor sorts the keys, and both the tangent helpers
 * and the binary search in Evaluate rely on that order. Data gives either points, whose tangents
 * are computed here, or full keys. Writing stores the full keys, so a smooth curve is read back
 * with its computed tangents and is not smoothed again.
 */
#include "engine/curve.h"

#include <algorithm>

#include "engine/codec.h"

namespace quintara::engine {

namespace {

// Keys at the same time have slope 0, which avoids a division by zero.
float SlopeBetween(const Curve::Key& a, const Curve::Key& b) {
    return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

std::vector<Curve::Key> KeysAt(const std::vector<Vector2>& points) {
    std::vector<Curve::Key> keys;
    for (const Vector2 point : points) keys.push_back({point.x, point.y});
    return keys;
}

// Connects the keys with straight lines.
void Straighten(std::vector<Curve::Key>& keys) {
    for (std::size_t i = 1; i < keys.size(); ++i) {
        keys[i - 1].outTangent = keys[i].inTangent = SlopeBetween(keys[i - 1], keys[i]);
    }
}

// Makes the curve smooth at each key, with a horizontal tangent at minimums and maximums.
void Smoothen(std::vector<Curve::Key>& keys) {
    // This also gives the first and last key their tangents, which the loop leaves alone.
    Straighten(keys);
    for (std::size_t i = 1; i + 1 < keys.size(); ++i) {
        auto& key = keys[i];
        // Keys (0, 0), (1, 2), (2, 0) have slopes 2 and -2 around the middle, so its tangent
        // becomes 0. With (0, 0), (1, 1), (2, 4) the slopes are 1 and 3, and the tangent is 4 / 2
        // = 2.
        const bool turns = key.inTangent * key.outTangent <= 0;
        key.inTangent = key.outTangent = turns ? 0 : SlopeBetween(keys[i - 1], keys[i + 1]);
    }
}

}

Curve::Curve(std::vector<Key> unsorted) : keys(std::move(unsorted)) {
    // Stable, so keys at the same time keep their given order and can form a step.
    std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Linear(const std::vector<Vector2>& points) {
    Curve curve(KeysAt(points));
    Straighten(curve.keys);
    return curve;
}

Curve Curve::Smooth(const std::vector<Vector2>& points) {
    Curve curve(KeysAt(points));
    Smoothen(curve.keys);
    return curve;
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    // The first key later than the time. The key before it is at or before the time, so the length
    // below is above zero.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float moment, const Key& key) { return moment < key.time; });
    if (next == keys.begin()) return next->value;
    const Key& from = *(next - 1);
    if (next == keys.end()) return from.value;

    const float length = next->time - from.time;
    const float t = (time - from.time) / length;
    const float rest = 1 - t;
    // Tangents are slopes per time, so they are multiplied by the length to fit t, which runs from
    // 0 to 1.
    return rest * rest * ((1 + 2 * t) * from.value + t * length * from.outTangent) +
           t * t * ((1 + 2 * rest) * next->value - rest * length * next->inTangent);
}

void Codec<Curve>::Read(Curve& to, const JsonValue& json) {
    std::vector<std::vector<float>> numbers;
    Codec<std::vector<std::vector<float>>>::Read(numbers, json);
    std::vector<Vector2> points;
    std::vector<Curve::Key> keys;
    for (const auto& key : numbers) {
        if (key.size() == 2) points.push_back({key[0], key[1]});
        if (key.size() == 4) keys.push_back({key[0], key[1], key[2], key[3]});
    }
    // An empty list passes this test and gives a curve without keys. A key of another length
    // enters neither list, so neither count matches.
    if (points.size() == numbers.size()) {
        to = Curve::Smooth(points);
    } else if (keys.size() == numbers.size()) {
        to = Curve(std::move(keys));
    } else {
        json.Fail("expected keys that are all [time, value] or all [time, value, in, out]");
    }
}

void Codec<Curve>::Write(const Curve& value, JsonWriter& json) {
    std::vector<std::array<float, 4>> numbers;
    for (const auto& key : value.Keys()) numbers.push_back({key.time, key.value, key.inTangent, key.outTangent});
    Codec<decltype(numbers)>::Write(numbers, json);
}

}
