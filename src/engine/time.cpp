/*
 * Converts between ticks, calendar dates and Unix time, and runs the Clock of a world in one of
 * two modes. By default its time is the sum of what Advance was given, added to a settable start;
 * after FollowDevice the real time and the date come from the device. Game time depends on Advance
 * in both modes.
 */
#include "engine/time.h"

#include <chrono>
#include <ctime>

namespace quintara::engine {

namespace {

constexpr std::int64_t ticksPerDay = 86400 * TimeSpan::ticksPerSecond;
constexpr std::int64_t unixEpoch = 719162 * ticksPerDay;  // days from the year 1 to 1970

double DeviceSeconds() {
    timespec now{};
    // CLOCK_BOOTTIME counts on during sleep and is unaffected by changes to the date.
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

DateTime DeviceUtc() {
    timespec now{};
    clock_gettime(CLOCK_REALTIME, &now);
    // One tick is 100 ns, hence the division.
    return DateTime(unixEpoch + now.tv_sec * TimeSpan::ticksPerSecond + now.tv_nsec / 100);
}

}

DateTime DateTime::FromParts(int year, int month, int day, int hour, int minute, int second) {
    using namespace std::chrono;
    const sys_days days = std::chrono::year(year) / month / day;
    const std::int64_t seconds = hour * 3600 + minute * 60 + second;
    return DateTime(unixEpoch + days.time_since_epoch().count() * ticksPerDay + seconds * TimeSpan::ticksPerSecond);
}

double DateTime::UnixSeconds() const { return static_cast<double>(ticks - unixEpoch) / TimeSpan::ticksPerSecond; }

DateTime::Parts DateTime::GetParts() const {
    using namespace std::chrono;
    using Ticks = duration<std::int64_t, std::ratio<1, TimeSpan::ticksPerSecond>>;
    const sys_time<Ticks> time{Ticks(ticks - unixEpoch)};
    // Rounding down, not towards zero, keeps the time of day positive before 1970: one tick before
    // the epoch is 23:59:59.999 on 31 December 1969.
    const auto day = floor<days>(time);
    const year_month_day date(day);
    const hh_mm_ss clock(floor<milliseconds>(time - day));
    return {static_cast<int>(date.year()),
            static_cast<int>(static_cast<unsigned>(date.month())),
            static_cast<int>(static_cast<unsigned>(date.day())),
            static_cast<int>(clock.hours().count()),
            static_cast<int>(clock.minutes().count()),
            static_cast<int>(clock.seconds().count()),
            static_cast<int>(clock.subseconds().count())};
}

void Clock::FollowDevice() {
    followsDevice = true;
    // Subtracting the time already advanced lets SecondsSinceStart go on without a jump: with 5
    // seconds advanced and the device at 100, the start is 95 and the result is still 5.
    deviceStart = DeviceSeconds() - realTime;
    utcAtStart = {};
}

void Clock::Advance(double seconds) {
    ++frameCount;
    realTime += seconds;
    // With a scale of 0 the game time stands still while frames and real time go on.
    gameTime += seconds * timeScale;
    unscaledDeltaTime = static_cast<float>(seconds);
    deltaTime = static_cast<float>(seconds * timeScale);
}

double Clock::SecondsSinceStart() const { return followsDevice ? DeviceSeconds() - deviceStart : realTime; }

DateTime Clock::UtcNow() const { return followsDevice ? DeviceUtc() : utcAtStart + TimeSpan::FromSeconds(realTime); }

DateTime Clock::ToLocal(DateTime utc) const {
    if (!followsDevice) return utc + timeZone;
    const auto seconds = static_cast<std::time_t>(utc.UnixSeconds());
    // The offset is looked up for the given moment, not for now, so summer time fits its date.
    std::tm local{};
    localtime_r(&seconds, &local);
    return utc + TimeSpan(local.tm_gmtoff * TimeSpan::ticksPerSecond);
}

// Moves the start back by the time already advanced, so that UtcNow gives this moment now and
// continues from it. While the clock follows the device, UtcNow does not read the start.
void Clock::SetUtcNow(DateTime now) { utcAtStart = now - TimeSpan::FromSeconds(realTime); }

}
