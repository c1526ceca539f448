#pragma once

#include <compare>
#include <cstdint>

namespace quintara::engine {

// A length of time in ticks of 100 ns.
class TimeSpan {
public:
    static constexpr std::int64_t ticksPerSecond = 10'000'000;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : ticks(ticks) {}
    static constexpr TimeSpan FromSeconds(double seconds) {
        return TimeSpan(static_cast<std::int64_t>(seconds * ticksPerSecond));
    }
    static constexpr TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
    static constexpr TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
    static constexpr TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

    constexpr std::int64_t Ticks() const { return ticks; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / ticksPerSecond; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }

    // The parts of "3 days 04:05:06".
    constexpr int Days() const { return static_cast<int>(ticks / (86400 * ticksPerSecond)); }
    constexpr int Hours() const { return static_cast<int>(ticks / (3600 * ticksPerSecond) % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / (60 * ticksPerSecond) % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / ticksPerSecond % 60); }

    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks + b.ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.ticks - b.ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a) { return TimeSpan(-a.ticks); }

private:
    std::int64_t ticks = 0;
};

// A moment in ticks of 100 ns since the first of January of the year 1.
class DateTime {
public:
    struct Parts {
        int year, month, day, hour, minute, second, millisecond;
    };

    constexpr DateTime() = default;
    constexpr explicit DateTime(std::int64_t ticks) : ticks(ticks) {}
    static DateTime FromParts(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    constexpr std::int64_t Ticks() const { return ticks; }
    double UnixSeconds() const;
    Parts GetParts() const;

    friend constexpr auto operator<=>(DateTime, DateTime) = default;
    friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return DateTime(a.ticks + b.Ticks()); }
    friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return DateTime(a.ticks - b.Ticks()); }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks - b.ticks); }

private:
    std::int64_t ticks = 0;
};

// The time of a world. Nothing else reads the device's clocks.
// A new clock stands still between frames, as tests and headless runs need it; the windowed game follows the device.
class Clock {
public:
    void FollowDevice();

    // Begins a frame that lasts so many seconds of real time.
    void Advance(double seconds);

    int FrameCount() const { return frameCount; }
    double GameTime() const { return gameTime; }   // scaled, and constant within a frame
    float DeltaTime() const { return deltaTime; }  // the length of this frame in game time
    float UnscaledDeltaTime() const { return unscaledDeltaTime; }
    float TimeScale() const { return timeScale; }  // 0 pauses
    void SetTimeScale(float scale) { timeScale = scale; }

    double SecondsSinceStart() const;  // goes on while the device sleeps, and never jumps
    DateTime UtcNow() const;
    // For display only.
    DateTime LocalNow() const { return ToLocal(UtcNow()); }
    DateTime ToLocal(DateTime utc) const;  // with the summer time of that date

    // For tests: what the player does to the device's clock.
    void SetUtcNow(DateTime now);
    void SetTimeZone(TimeSpan aheadOfUtc) { timeZone = aheadOfUtc; }

private:
    bool followsDevice = false;
    int frameCount = 0;
    double gameTime = 0;
    double realTime = 0;
    double deviceStart = 0;
    float deltaTime = 0;
    float unscaledDeltaTime = 0;
    float timeScale = 1;
    DateTime utcAtStart = DateTime::FromParts(2026, 1, 1, 12);
    TimeSpan timeZone;
};

}
