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

// A text for the player. It says itself in the language of the moment, so screens keep it instead of a string.
class ILocalizedText {
public:
    virtual ~ILocalizedText() = default;
    virtual std::string Localize() const = 0;
};

// How a text is passed on and kept. Who made it may go on changing it:
//
//     header->SetText(LocalizedText("label_ex_update_header"));
//     timeLeft = std::make_shared<LocalizedTimerWithUnits>(duration);
//     timer->SetText(timeLeft);
class SharedText {
public:
    SharedText() = default;  // none at all, where EmptyText is one without letters
    template<std::derived_from<ILocalizedText> T> SharedText(T text) : text(std::make_shared<T>(std::move(text))) {}
    template<std::derived_from<ILocalizedText> T> SharedText(std::shared_ptr<T> text) : text(std::move(text)) {}

    explicit operator bool() const { return text != nullptr; }
    std::string Localize() const { return text ? text->Localize() : ""; }

    friend bool operator==(const SharedText&, const SharedText&) = default;  // compares identity, not content

private:
    std::shared_ptr<const ILocalizedText> text;
};

// What fills "{0}": a number, a string, or another text in the same language.
using TextParameter = std::variant<engine::FormatArgument, SharedText>;

// A text of the tables.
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

// The same in every language. Tags in it count; for what players wrote there is PlayerText.
class FixedLocalizedText : public ILocalizedText {
public:
    explicit FixedLocalizedText(std::string text = "") : text(std::move(text)) {}
    void SetText(std::string value) { text = std::move(value); }
    std::string Localize() const override { return text; }

private:
    std::string text;
};

// A name or message from outside. Tags in it are shown, so that nobody colours or blows up the screens of others.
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

// 1,234,567 as the current language writes it. Formatted when it is set, and not again when the language changes.
class LocalizedNumber : public ILocalizedText {
public:
    explicit LocalizedNumber(int number, bool withPrefix = false);  // the prefix is a "+"
    LocalizedNumber& SetNumber(int value);
    LocalizedNumber& SetPrefix(bool withPrefix);
    void UpdateText();

    static std::string Format(int value, bool showPrefix = false);
    std::string Localize() const override { return numberText; }

private:
    int number;
    bool showPrefix;
    std::string numberText;
};

// A text of the tables around plain digits.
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

class LocalizedDate : public ILocalizedText {
public:
    LocalizedDate(engine::DateTime date, bool includeTime) : date(date), includeTime(includeTime) {}
    static LocalizedDate FromMilliseconds(std::int64_t milliseconds, bool includeTime);  // since 1970
    std::string Localize() const override;

private:
    engine::DateTime date;
    bool includeTime;
};

// "5 minutes ago".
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

// A share, with 1 for 100 %. The limits are in percent.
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

// Two numbers in a text of the tables, or one number when there is no range.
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

// 1.02:03:04 in every language.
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

// "1d 2h": from its largest unit on, as many units as are wanted.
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

// "Now", "Today", "Yesterday" or the date.
SharedText LocalizeAge(engine::DateTime timestamp, engine::DateTime comparisonTimestamp);

}

}
