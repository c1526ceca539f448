#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "engine/world.h"

namespace quintara::core {

namespace MathExtensions {

// With a minimum above the maximum, what is below the minimum becomes the minimum and all else the maximum,
// where std::clamp is undefined.
template<class T> constexpr T Clamp(T value, T minimum, T maximum) {
    if (value < minimum) return minimum;
    return value <= maximum ? value : maximum;
}

}

// Counts ids up. The first one is one above the start.
class NumericIdGenerator {
public:
    explicit NumericIdGenerator(std::int64_t startId) : lastUsedId(startId) {}

    template<class T = std::int64_t> T GenerateId() { return static_cast<T>(++lastUsedId); }

private:
    std::int64_t lastUsedId;
};

// A value in a box that all its copies share.
template<class T> class StructReference {
public:
    StructReference(T value) : value(std::make_shared<T>(std::move(value))) {}

    T GetValue() const { return *value; }
    void SetValue(T newValue) { *value = std::move(newValue); }
    operator T() const { return *value; }

private:
    std::shared_ptr<T> value;
};

// The T that all users of a world share, until it is disposed: then the next one gets a new T.
template<class T> class SingleInstance {
public:
    static std::shared_ptr<T> Get() {
        auto& instance = engine::The<SingleInstance>().instance;
        if (!instance) instance = std::make_shared<T>();
        return instance;
    }
    static void Dispose() { engine::The<SingleInstance>().instance = nullptr; }

private:
    std::shared_ptr<T> instance;
};

}
