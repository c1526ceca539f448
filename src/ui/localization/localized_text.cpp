/*
 * Builds the texts for players from keys, numbers, dates and durations. Setters store values or
 * prepare a key with its parameters, and Localize asks the service for the text on each call, so
 * an object follows a change of language without being rebuilt. Texts can contain other texts as
 * parameters, which are localized first. As long as the service is not bound, the classes return a
 * substitute, such as the plain number or the bare key.
 */
#include "ui/localization/localized_text.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>
#include <cmath>

#include "app/services/date_time_utility.h"
#include "core/messaging/global_context.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

using engine::Format;
using engine::FormatArgument;
using engine::TimeSpan;

namespace {

// Null before the service is bound. Most texts have a substitute for that case.
const LocalizationService* FindService() {
    // Checked on each call and not remembered, so texts created before the binding find the
    // service later.
    if (!core::GlobalContext::Services().HasBinding<LocalizationService>()) return nullptr;
    return core::GlobalContext::GetService<LocalizationService>().Get();
}

template<class... A> std::string TextOr(const std::string& substitute, std::string_view key, const A&... parameters) {
    const LocalizationService* const service = FindService();
    return service ? service->GetText(key, parameters...) : substitute;
}

// Expects whole digits with an optional minus. It works from the right, so an insertion does not
// shift the places still to come: "1234567" becomes "1234,567" and then "1,234,567". The bound
// `first` keeps a separator from following the minus, so "-123" stays as it is.
std::string WithGroups(std::string digits, Culture culture) {
    const int first = digits.starts_with('-') ? 1 : 0;
    for (int at = static_cast<int>(digits.size()) - 3; at > first; at -= 3) {
        digits.insert(static_cast<std::size_t>(at), 1, culture.groupSeparator);
    }
    return digits;
}

// Uses the number format of the device, so the setters that call it do not need the service.
std::string WholePercent(float percent) {
    return WithGroups(FormatArgument(percent).ToString("0"), Culture::Default());
}

// The format is [-][d.]hh:mm:ss[.fffffff].
std::string ToText(TimeSpan span) {
    const bool isNegative = span < TimeSpan();
    // Made positive, so that the sign is written once in front and the tests for days and fraction
    // also work for negative spans: minus 26 hours gives "-1.02:00:00".
    if (isNegative) span = -span;
    std::string text = isNegative ? "-" : "";
    if (span.Days() > 0) text += Format("{0}.", span.Days());
    text += Format("{0:D2}:{1:D2}:{2:D2}", span.Hours(), span.Minutes(), span.Seconds());
    const auto fraction = span.Ticks() % TimeSpan::ticksPerSecond;
    return fraction > 0 ? text + Format(".{0:D7}", fraction) : text;
}

}

LocalizedText& LocalizedText::SetKey(std::string value) {
    key = std::move(value);
    return *this;
}

LocalizedText& LocalizedText::SetParameter(int index, TextParameter value) {
    // Only replaces a parameter that exists. Any other index throws, also a negative one, as it
    // turns into a huge unsigned number.
    parameters.at(static_cast<std::size_t>(index)) = std::move(value);
    return *this;
}

std::string LocalizedText::Localize() const {
    const LocalizationService* const service = key.empty() ? nullptr : FindService();
    if (!service) return key;
    std::vector<FormatArgument> values;
    for (const TextParameter& parameter : parameters) {
        const auto* const text = std::get_if<SharedText>(&parameter);
        values.push_back(text ? FormatArgument(text->Localize()) : std::get<FormatArgument>(parameter));
    }
    // The explicit span selects the overload for lists. A vector would go to the template and
    // count as one single parameter.
    return service->GetText(key, std::span<const FormatArgument>(values));
}

// An invisible character after "<" prevents that the text is read as a tag.
std::string PlayerText::Localize() const {
    return boost::replace_all_copy(FixedLocalizedText::Localize(), "<", "<\u2060");
}

std::string ColoredLocalizedText::Localize() const {
    // Without the clamp, a channel above 1 would give more than two hex digits and break the tag.
    // The color (1, 0.5, 0, 1) becomes #FF8000FF.
    const auto byte = [](float channel) { return std::lround(std::clamp(channel, 0.0f, 1.0f) * 255); };
    return Format("<color=#{0:X2}{1:X2}{2:X2}{3:X2}>{4}</color>", byte(color.r), byte(color.g), byte(color.b),
                  byte(color.a), text.Localize());
}

LocalizedNumber& LocalizedNumber::SetNumber(int value) {
    number = value;
    return *this;
}

LocalizedNumber& LocalizedNumber::SetPrefix(bool withPrefix) {
    showPrefix = withPrefix;
    return *this;
}

std::string LocalizedNumber::Format(int value, bool showPrefix) {
    const LocalizationService* const service = FindService();
    const std::string text =
        WithGroups(std::to_string(value), service ? service->CurrentCulture() : Culture::Default());
    // Zero gets no sign, and negative numbers already have theirs. 1500 becomes "+1.500" in
    // German.
    return showPrefix && value > 0 ? "+" + text : text;
}

std::string LocalizedAmount::Localize() const { return TextOr(std::to_string(amount), locaKey, amount); }

LocalizedCount::LocalizedCount(std::string defaultKey, std::string singleKey, int count, bool withPrefix)
    : defaultKey(std::move(defaultKey)),
      singleKey(std::move(singleKey)),
      count(count),
      localizedNumber(count, withPrefix) {}

// Both fields must change together: the count selects the key, and localizedNumber is what the
// text shows.
void LocalizedCount::SetCount(int value) {
    count = value;
    localizedNumber.SetNumber(value);
}

std::string LocalizedCount::Localize() const {
    // Minus one takes the singular as well, while zero takes the default key.
    return LocalizedText(count == 1 || count == -1 ? singleKey : defaultKey, localizedNumber).Localize();
}

LocalizedDate LocalizedDate::FromMilliseconds(std::int64_t milliseconds, bool includeTime) {
    return {app::DateTimeUtility::MillisToDateTime(milliseconds), includeTime};
}

std::string LocalizedDate::Localize() const {
    const engine::DateTime local = engine::The<engine::Clock>().ToLocal(date);
    const auto parts = local.GetParts();
    const auto twoDigits = [](int value) { return engine::Format("{0:D2}", value); };
    // Without the service only the local time of day is shown, whether or not includeTime is set.
    const std::string substitute = Format("{0:HH:mm:ss}", local);
    // The parts are passed separately, year first, so each language can arrange them in its own
    // order. Two digits are a minimum, and the year keeps all of its digits.
    const std::string year = twoDigits(parts.year), month = twoDigits(parts.month), day = twoDigits(parts.day);
    if (!includeTime) return TextOr(substitute, "label_localizedDate", year, month, day);
    return TextOr(substitute, "label_localizedDateWithTime", year, month, day, twoDigits(parts.hour),
                  twoDigits(parts.minute), twoDigits(parts.second));
}

void LocalizedPastTime::SetDuration(TimeSpan value) {
    duration = value;
    const auto set = [this](std::string_view key, double amount) {
        locaKey = key;
        parameter = std::lrint(amount);  // rounds halves to even numbers
    };
    // The largest unit that is reached at least once wins, so the order of these lines matters. It
    // is chosen before rounding: 23 hours and 40 minutes become 24 hours, not one day. Anything
    // below a minute, also a negative duration, ends at the last line.
    if (duration.TotalDays() >= 1) return set("label_daysPast_localizedPastTime", duration.TotalDays());
    if (duration.TotalHours() >= 1) return set("label_hoursPast_localizedPastTime", duration.TotalHours());
    if (duration.TotalMinutes() >= 1) return set("label_pastMinutes_localizedPastTime", duration.TotalMinutes());
    set("label_momentsAgo_localizedPastTime", 0);
}

std::string LocalizedPastTime::Localize() const { return TextOr(ToText(duration), locaKey, parameter); }

LocalizedPercentage& LocalizedPercentage::SetPercentage(float fraction, int min, int max) {
    // The limits are percentages, not fractions: 1.2 with a max of 100 gives 100. min must not be
    // greater than max, as std::clamp requires.
    percentage = WholePercent(std::clamp(fraction * 100, static_cast<float>(min), static_cast<float>(max)));
    return *this;
}

std::string LocalizedPercentage::Localize() const { return TextOr(percentage + "%", "label_percentage", percentage); }

LocalizedPercentageBonus& LocalizedPercentageBonus::SetBonus(float bonus) {
    // There is no limit here, so a bonus of 12.5 becomes 1250 percent and gets a separator.
    bonusText = WholePercent(bonus * 100);
    return *this;
}

std::string LocalizedPercentageBonus::Localize() const {
    return TextOr("+" + bonusText, "label_bonusPercentage", bonusText);
}

void LocalizedRange::SetMinMax(int newMin, int newMax) {
    min = newMin;
    max = newMax;
    // Equal or reversed limits show a single number: 3 and 3 give "3", and 5 and 2 give "5".
    if (min < max)
        subLocalized = LocalizedText(rangeLocaKey, LocalizedNumber(min), LocalizedNumber(max));
    else
        subLocalized = LocalizedNumber(min);
}

std::string LocalizedRewardAmount::Localize() const {
    const std::string number = LocalizedNumber::Format(amount);
    return TextOr(number, "label_rewardAmount", number);
}

std::string LocalizedTextChain::Localize() const {
    std::string text;
    for (const SharedText& part : parts) {
        // Compares addresses, not contents, so a later part equal to the first one still gets its
        // delimiter.
        if (&part != &parts.front()) text += Delimiter;
        text += part.Localize();
    }
    return text;
}

std::string LocalizedTimer::Localize() const { return ToText(duration); }

// Ordered from the largest unit to the smallest. Rebuild depends on this order, and the letters
// become part of the keys.
constexpr struct {
    char locaChar;
    int (TimeSpan::*get)() const;
} units[] = {{'d', &TimeSpan::Days}, {'h', &TimeSpan::Hours}, {'m', &TimeSpan::Minutes}, {'s', &TimeSpan::Seconds}};

LocalizedTimerWithUnits::LocalizedTimerWithUnits(TimeSpan duration, int maximalUnitCount)
    : timeSpan(duration),
      maximalUnits(std::max(1, maximalUnitCount)) {
    Rebuild();
}

LocalizedTimerWithUnits& LocalizedTimerWithUnits::SetDuration(TimeSpan value) {
    // std::exchange stores the new value and returns the old one, so the key and the parameters
    // are only rebuilt after a real change.
    if (std::exchange(timeSpan, value) != value) Rebuild();
    return *this;
}

LocalizedTimerWithUnits& LocalizedTimerWithUnits::SetMaximalUnitCount(int count) {
    count = std::max(1, count);
    if (std::exchange(maximalUnits, count) != count) Rebuild();
    return *this;
}

// Makes one key from the letters of the units shown, with their values as parameters in the same
// order. One hour and five seconds with up to three units give "label_hms_localizedTimer" with 1,
// 0 and 5. With one unit, 1:59:59 gives "h" with 1, as the rest is cut off and not rounded.
void LocalizedTimerWithUnits::Rebuild() {
    std::string letters;
    parameters.clear();
    for (const auto& unit : units) {
        const int value = (timeSpan.*unit.get)();
        // Skips zeros only in front of the first unit. Later ones stay, so that no unit is missing
        // in between.
        if (letters.empty() && value <= 0) continue;
        if (static_cast<int>(letters.size()) == maximalUnits) break;
        letters += unit.locaChar;
        parameters.emplace_back(value);
    }
    // A duration of zero has no unit above, but the timer still has to show "0" seconds.
    if (letters.empty()) {
        letters = "s";
        parameters.emplace_back(0);
    }
    locaKey = "label_" + letters + "_localizedTimer";
}

std::string LocalizedTimerWithUnits::Localize() const {
    const LocalizationService* const service = FindService();
    return service ? service->GetText(locaKey, std::span<const FormatArgument>(parameters)) : ToText(timeSpan);
}

SharedText LocalizationUtils::LocalizeAge(engine::DateTime timestamp, engine::DateTime comparisonTimestamp) {
    const auto day = [](engine::DateTime utc) {
        // Numbers the days by local time, so that "today" and "yesterday" change at the player's
        // midnight and not at that of UTC.
        return engine::The<engine::Clock>().ToLocal(utc).Ticks() / TimeSpan::FromDays(1).Ticks();
    };
    // Tested before the days, so 23:50 seen at 00:10 is "now" and not "yesterday".
    if (app::DateTimeUtility::GetTimeDiff(timestamp, comparisonTimestamp) <= TimeSpan::FromHours(1)) {
        return LocalizedText("label_now_localizedDate");
    }
    if (day(timestamp) == day(comparisonTimestamp)) return LocalizedText("label_today_localizedDate");
    if (day(timestamp) == day(comparisonTimestamp) - 1) return LocalizedText("label_yesterday_localizedDate");
    // Gets the original timestamp, because LocalizedDate converts it to local time itself.
    return LocalizedDate(timestamp, false);
}

}
