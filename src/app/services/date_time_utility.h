/*
 * Converts between the backend's milliseconds and engine::DateTime, which counts ticks from the
 * year 1, and compares points in time.
 */
#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::app {

// The backend counts time in milliseconds since 1970.
namespace DateTimeUtility {

constexpr std::int64_t ticksPerMillisecond = engine::TimeSpan::ticksPerSecond / 1000;
constexpr std::int64_t millisBefore1970 = 62'135'596'800'000;  // milliseconds from the year 1 to 1970
constexpr std::int64_t millisTo10000 = 253'402'300'800'000;
constexpr engine::DateTime BaseDate{millisBefore1970 * ticksPerMillisecond};

constexpr engine::DateTime MillisToDateTime(std::int64_t millis) {  // limited to the years 1 to 9999
    // Clamped before the multiplication, which an extreme value could overflow. The last valid
    // value is one millisecond before the year 10000.
    return BaseDate + engine::TimeSpan(std::clamp(millis, -millisBefore1970, millisTo10000 - 1) * ticksPerMillisecond);
}
constexpr std::int64_t DateTimeToMillis(engine::DateTime dateTime) {
    // The division drops parts of a millisecond, toward 1970 on both sides.
    return (dateTime - BaseDate).Ticks() / ticksPerMillisecond;
}

inline engine::TimeSpan GetTimeDiff(engine::DateTime a, engine::DateTime b) { return std::max(a, b) - std::min(a, b); }
inline engine::DateTime GetLaterTime(engine::DateTime a, engine::DateTime b) { return std::max(a, b); }
// Negative if `timeStamp` lies ahead of the clock.
inline engine::TimeSpan GetTimeDelta(engine::DateTime timeStamp) {  // the time since `timeStamp`
    return engine::The<engine::Clock>().UtcNow() - timeStamp;
}

}

}
