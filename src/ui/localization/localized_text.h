#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/math.h"
#include "engine/text.h"
#include "engine/time.h"

namespace quintara::ui {

// A text for the player. `Localize` returns it in the current language, so screens store this object instead of a
// string.
class ILocalizedText {
public:
    virtual ~ILocalizedText() = default;
    virtual std::string Localize() const = 0;
};

// A shared pointer to a text. The code that has created the text may still change it:
//
//     header->SetText(LocalizedText("label_ex_update_header"));
//     timeLeft = std::make_shared<LocalizedTimerWithUnits>(duration);
//     timer->SetText(timeLeft);
class SharedText {
public:
    SharedText() = default;  // null; in contrast to EmptyText, which is a text without characters
    template<std::derived_from<ILocalizedText> T> SharedText(T text) : text(std::make_shared<T>(std::move(text))) {}
    template<std::derived_from<ILocalizedText> T> SharedText(std::shared_ptr<T> text) : text(std::move(text)) {}

    explicit operator bool() const { return text != nullptr; }
    std::string Localize() const { return text ? text->Localize() : ""; }

    friend bool operator==(const SharedText&, const SharedText&) = default;  // compares identity, not content

private:
    std::shared_ptr<const ILocalizedText> text;
};

// The value for "{0}" in a text: a number, a string, or another localized text.
using TextParameter = std::variant<engine::FormatArgument, SharedText>;

// A text from the language tables.
class LocalizedText : public ILocalizedText {
public:
    template<class... P> explicit LocalizedText(std::string key = "", P&&... parameters)
        : key(std::move(key)),
          parameters{TextParameter(std::forward<P>(parameters))...} {}
    LocalizedText(std::string key, std::vector<TextParameter> parameters)
        : key(std::move(key)),
          parameters(std::move(parameters)) {}

    LocalizedText& SetKey(std::string value);
    template<class... P> LocalizedText& SetParameters(P&&... values) {
        parameters = {TextParameter(std::forward<P>(values))...};
        return *this;
    }
    LocalizedText& SetParameter(int index, TextParameter value);

    std::string Localize() const override;

private:
    std::string key;
    std::vector<TextParameter> parameters;
};

// A text that is the same in every language. Tags in it are interpreted, so use PlayerText for texts that players have
// written.
class FixedLocalizedText : public ILocalizedText {
public:
    explicit FixedLocalizedText(std::string text = "") : text(std::move(text)) {}
    void SetText(std::string value) { text = std::move(value); }
    std::string Localize() const override { return text; }

private:
    std::string text;
};

// A text that another player has written, such as a name or message. Tags in it are shown as text, so that nobody can
// change colours or sizes on the screens of others.
class PlayerText : public FixedLocalizedText {
public:
    using FixedLocalizedText::FixedLocalizedText;
    std::string Localize() const override;
};

class EmptyText : public ILocalizedText {
public:
    std::string Localize() const override { return ""; }
};

class ColoredLocalizedText : public ILocalizedText {
public:
    ColoredLocalizedText(SharedText text, engine::Color color) : text(std::move(text)), color(color) {}
    std::string Localize() const override;

private:
    SharedText text;
    engine::Color color;
};

// A number in the format of the current language, such as 1,234,567.
class LocalizedNumber : public ILocalizedText {
public:
    explicit LocalizedNumber(int number, bool withPrefix = false)  // the prefix is a "+"
        : number(number),
          showPrefix(withPrefix) {}
    LocalizedNumber& SetNumber(int value);
    LocalizedNumber& SetPrefix(bool withPrefix);

    static std::string Format(int value, bool showPrefix = false);
    std::string Localize() const override { return Format(number, showPrefix); }

private:
    int number;
    bool showPrefix;
};

// A text from the tables with a number that is not formatted.
class LocalizedAmount : public ILocalizedText {
public:
    LocalizedAmount(std::string locaKey, int amount) : locaKey(std::move(locaKey)), amount(amount) {}
    void SetLocaKey(std::string value) { locaKey = std::move(value); }
    void SetAmount(int value) { amount = value; }
    std::string Localize() const override;

private:
    std::string locaKey;
    int amount;
};

// "1 month" or "3 months".
class LocalizedCount : public ILocalizedText {
public:
    LocalizedCount(std::string defaultKey, std::string singleKey, int count = 0, bool withPrefix = false);
    void SetCount(int value);
    std::string Localize() const override;

private:
    std::string defaultKey, singleKey;
    int count;
    LocalizedNumber localizedNumber;
};

// The local date of a moment in UTC.
class LocalizedDate : public ILocalizedText {
public:
    LocalizedDate(engine::DateTime date, bool includeTime) : date(date), includeTime(includeTime) {}
    static LocalizedDate FromMilliseconds(std::int64_t milliseconds, bool includeTime);  // since 1970
    std::string Localize() const override;

private:
    engine::DateTime date;
    bool includeTime;
};

// The time since an event: "5 minutes ago".
class LocalizedPastTime : public ILocalizedText {
public:
    explicit LocalizedPastTime(engine::TimeSpan duration) { SetDuration(duration); }
    void SetDuration(engine::TimeSpan value);
    std::string Localize() const override;

private:
    engine::TimeSpan duration;
    std::string locaKey;
    engine::FormatArgument parameter;
};

// A fraction as a percentage: 1 is 100 %. The limits are in percent.
class LocalizedPercentage : public ILocalizedText {
public:
    static constexpr int noLimit = 2147483647;

    explicit LocalizedPercentage(float fraction, int min = -noLimit, int max = noLimit) {
        SetPercentage(fraction, min, max);
    }
    LocalizedPercentage& SetPercentage(float fraction, int min = -noLimit, int max = noLimit);
    std::string Localize() const override;

private:
    std::string percentage;
};

class LocalizedPercentageBonus : public ILocalizedText {
public:
    explicit LocalizedPercentageBonus(float bonus) { SetBonus(bonus); }
    LocalizedPercentageBonus& SetBonus(float bonus);
    std::string Localize() const override;

private:
    std::string bonusText;
};

// A text from the tables with two numbers, or a single number if `min` is not less than `max`.
class LocalizedRange : public ILocalizedText {
public:
    LocalizedRange(std::string rangeLocaKey, int min, int max) : rangeLocaKey(std::move(rangeLocaKey)) {
        SetMinMax(min, max);
    }
    void SetMinMax(int newMin, int newMax);
    void SetMin(int value) { SetMinMax(value, max); }
    void SetMax(int value) { SetMinMax(min, value); }
    std::string Localize() const override { return subLocalized.Localize(); }

private:
    std::string rangeLocaKey;
    int min = 0, max = 0;
    SharedText subLocalized;
};

class LocalizedRewardAmount : public ILocalizedText {
public:
    explicit LocalizedRewardAmount(int amount) : amount(amount) {}
    void SetAmount(int value) { amount = value; }
    std::string Localize() const override;

private:
    int amount;
};

class LocalizedTextChain : public ILocalizedText {
public:
    template<class... P> explicit LocalizedTextChain(std::string delimiter = "", P&&... parts)
        : Delimiter(std::move(delimiter)),
          parts{SharedText(std::forward<P>(parts))...} {}
    void Add(SharedText part) { parts.push_back(std::move(part)); }
    void Clear() { parts.clear(); }
    std::string Localize() const override;

    std::string Delimiter;

private:
    std::vector<SharedText> parts;
};

// A duration in the same format for all languages: 1.02:03:04.
class LocalizedTimer : public ILocalizedText {
public:
    explicit LocalizedTimer(engine::TimeSpan duration) : duration(duration) {}
    LocalizedTimer& SetDuration(engine::TimeSpan value) {
        duration = value;
        return *this;
    }
    std::string Localize() const override;

private:
    engine::TimeSpan duration;
};

// A duration with units, such as "1d 2h". It begins with the largest unit and has at most `maximalUnitCount` of them.
class LocalizedTimerWithUnits : public ILocalizedText {
public:
    explicit LocalizedTimerWithUnits(engine::TimeSpan duration, int maximalUnitCount = 4);
    LocalizedTimerWithUnits& SetDuration(engine::TimeSpan value);
    LocalizedTimerWithUnits& SetMaximalUnitCount(int count);  // at least 1
    std::string Localize() const override;

private:
    void Rebuild();

    engine::TimeSpan timeSpan;
    int maximalUnits;
    std::string locaKey;
    std::vector<engine::FormatArgument> parameters;
};

namespace LocalizationUtils {

// "Now", "Today", "Yesterday" or the date, in the player's local time. Both moments are in UTC.
SharedText LocalizeAge(engine::DateTime timestamp, engine::DateTime comparisonTimestamp);

}

}
