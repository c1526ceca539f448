#pragma once

#include <vector>

#include "engine/math.h"

namespace quintara::engine {

class JsonValue;
class JsonWriter;
template<class T> struct Codec;

// A value over time, interpolated between keys. Before the first key and after the last one it is constant.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float inTangent = 0;  // slope before the key, in value per time
        float outTangent = 0;
    };

    Curve() = default;  // 0 everywhere
    explicit Curve(std::vector<Key> keys);
    static Curve Linear(const std::vector<Vector2>& points);  // x is the time
    static Curve Smooth(const std::vector<Vector2>& points);

    float Evaluate(float time) const;
    int KeyCount() const { return static_cast<int>(keys.size()); }
    float LastTime() const { return keys.empty() ? 0 : keys.back().time; }
    const std::vector<Key>& Keys() const { return keys; }

private:
    std::vector<Key> keys;
};

// In data, a curve is a list of keys: [time, value] for a smooth curve, or [time, value, inTangent, outTangent].
template<> struct Codec<Curve> {
    static void Read(Curve& to, const JsonValue& json);
    static void Write(const Curve& value, JsonWriter& json);
    template<class Twins> static void Copy(Curve& to, const Curve& from, const Twins&) { to = from; }
};

}
