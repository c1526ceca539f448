/*
 * Turns each kind of localized text into a string and compares it: with tables, after a change of
 * language, without a service, and after a trip through bytes. Most cases pair a text with the
 * expected string and go through Check, which is where the string is made. Tests that need tables
 * write them before they start the service.
 */
#include "ui/localization/localized_text.h"

#include <gmock/gmock.h>

#include "ui/localization/localized_text_definition.h"
#include "ui/localization/localized_world.h"

namespace quintara::ui {
namespace {

using engine::DateTime;
using engine::TimeSpan;

constexpr TimeSpan Seconds(double seconds) { return TimeSpan::FromSeconds(seconds); }
constexpr TimeSpan Minutes(double minutes) { return TimeSpan::FromMinutes(minutes); }
// One day, no hours, five minutes and three seconds. The zero in the middle shows that a unit is
// kept once a larger one is there: "1d 0h 5m 3s".
const TimeSpan longTime = Seconds(86400 + 5 * 60 + 3);

struct Case {
    SharedText text;
    std::string expected;
};
void Check(const std::vector<Case>& cases) {
    for (const auto& [text, expected] : cases) EXPECT_EQ(text.Localize(), expected);
}

TEST(LocalizedText, SaysItInTheTextsOfTheTables) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", R"(
        label_hit = {0} hits {1}
        label_many = {0} trees
        label_one = {0} tree
        label_range = {0} to {1}
        label_percentage = {0}%
        label_bonusPercentage = +{0}%
        label_rewardAmount = x{0}
        label_localizedDate = {0}-{1}-{2}
        label_localizedDateWithTime = {0}-{1}-{2} {3}:{4}:{5}
        label_now_localizedDate = now
        label_today_localizedDate = today
        label_yesterday_localizedDate = yesterday
        label_daysPast_localizedPastTime = {0} days ago
        label_hoursPast_localizedPastTime = {0} hours ago
        label_pastMinutes_localizedPastTime = {0} minutes ago
        label_momentsAgo_localizedPastTime = moments ago
        label_dh_localizedTimer = {0}d {1}h
        label_dhms_localizedTimer = {0}d {1}h {2}m {3}s
        label_ms_localizedTimer = {0}m {1}s
        label_s_localizedTimer = {0}s
    )");
    world.Start();
    const DateTime midnight = DateTime::FromParts(2026, 3, 1);
    // Both arguments are minutes from midnight, first the moment that is described, then the
    // present. So age(-30, 20) asks at 00:20 about 23:30 and gets "now", while age(-30, 120) asks
    // at 02:00 and gets "yesterday".
    const auto age = [&](double minutes, double now) {
        return LocalizationUtils::LocalizeAge(midnight + Minutes(minutes), midnight + Minutes(now));
    };
    // A word joiner after "<" keeps a player's name from acting as a tag. An unknown key appears
    // between bars, and a null parameter leaves nothing. Past times round a half to the even
    // number: 90 minutes are 1.5 hours and 150 are 2.5, and both give 2; a percentage of 12.5
    // gives 13 instead. The third argument 1 of LocalizedPercentage is a floor that lifts 0.1% to
    // 1%. Colour channels are limited to 0 and 1 first, so -1 becomes 00 and 2 becomes FF.
    Check({
        {LocalizedText(), ""},
        {LocalizedText("label_hit", PlayerText("<b>Ann"), LocalizedText("label_none")),
         "<\u2060b>Ann hits |label_none|"},
        {LocalizedText("label_hit", 1.5f, nullptr), "1.5 hits "},
        {LocalizedNumber(1234567, true), "+1,234,567"},
        {LocalizedNumber(-123456, true), "-123,456"},
        {LocalizedNumber(0, true), "0"},
        {LocalizedAmount("label_many", 1000), "1000 trees"},
        {LocalizedCount("label_many", "label_one", 1000), "1,000 trees"},
        {LocalizedCount("label_many", "label_one", -1), "-1 tree"},
        {LocalizedCount("label_many", "label_one"), "0 trees"},
        {LocalizedDate(midnight, false), "2026-03-01"},
        {LocalizedDate::FromMilliseconds(1'000'000'000'000, true), "2001-09-09 01:46:40"},
        {LocalizedPastTime(Minutes(90)), "2 hours ago"},
        {LocalizedPastTime(Minutes(150)), "2 hours ago"},
        {LocalizedPastTime(Minutes(36 * 60)), "2 days ago"},
        {LocalizedPastTime(Seconds(60)), "1 minutes ago"},
        {LocalizedPastTime(Seconds(59)), "moments ago"},
        {LocalizedPercentage(0.125f), "13%"},
        {LocalizedPercentage(12.5f), "1,250%"},
        {LocalizedPercentage(0.001f, 1, 100), "1%"},
        {LocalizedPercentageBonus(0.07f), "+7%"},
        {LocalizedRange("label_range", 5, 1000), "5 to 1,000"},
        {LocalizedRange("label_range", 5, 5), "5"},
        {LocalizedRewardAmount(2500), "x2,500"},
        {LocalizedTextChain(", ", LocalizedNumber(1), EmptyText(), FixedLocalizedText("b")), "1, , b"},
        {LocalizedTextChain(", "), ""},
        {ColoredLocalizedText(LocalizedNumber(1), {1, 0.5f, -1, 2}), "<color=#FF8000FF>1</color>"},
        {LocalizedTimer(-longTime), "-1.00:05:03"},
        {LocalizedTimer(Seconds(0.5)), "00:00:00.5000000"},
        {LocalizedTimerWithUnits(longTime), "1d 0h 5m 3s"},
        {LocalizedTimerWithUnits(longTime, 2), "1d 0h"},
        {LocalizedTimerWithUnits(Seconds(61)), "1m 1s"},
        {LocalizedTimerWithUnits(Seconds(0.4)), "0s"},
        {LocalizedTimerWithUnits(Seconds(-100), 0), "0s"},
        {age(-30, 20), "now"},
        {age(-30, 120), "yesterday"},
        {age(30, 1400), "today"},
        {age(-1500, 0), "2026-02-27"},
    });

    // Five hours behind, the same moments fall on other days: midnight is 19:00 on 28 February.
    // Now age(-180, 20) compares 16:00 with 19:20 of one day, and age(180, 400) compares 22:00
    // with 01:40 of the next.
    engine::The<engine::Clock>().SetTimeZone(TimeSpan::FromHours(-5));
    Check({
        {LocalizedDate(midnight, true), "2026-02-28 19:00:00"},
        {age(-180, 20), "today"},
        {age(180, 400), "yesterday"},
        {age(-1500, 0), "yesterday"},
    });
}

TEST(LocalizedText, FollowsTheLanguageWithItsNumbers) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "label_trees = {0} trees");
    world.assets.Write("texts/de.txt", "label_trees = {0} Bäume");
    auto& german = world.AddLanguage("de");
    auto& service = world.Start();
    // The text is made once and asked twice, so it must look up the words and the separator of the
    // number at each call instead of keeping a finished string.
    const SharedText text = LocalizedText("label_trees", LocalizedNumber(1000));
    EXPECT_EQ(text.Localize(), "1,000 trees");
    service.ChangeLanguage(&german);
    EXPECT_EQ(text.Localize(), "1.000 Bäume");
}

// Start is not called, so nothing can be looked up and each text falls back on its key or a bare
// value. The date keeps only its time, and the bonus loses its percent sign.
TEST(LocalizedText, HasSomethingToSayBeforeThereAreTexts) {
    LocalizedWorld world;
    const DateTime date = DateTime::FromParts(2026, 3, 1, 7, 8, 9);
    Check({
        {LocalizedText("label_a", 1), "label_a"},
        {LocalizedAmount("label_a", 1000), "1000"},
        {LocalizedCount("label_many", "label_one", 1), "label_one"},
        {LocalizedDate(date, true), "07:08:09"},
        {LocalizedPastTime(longTime), "1.00:05:03"},
        {LocalizedPercentage(1), "100%"},
        {LocalizedPercentageBonus(0.5f), "+50"},
        {LocalizedRewardAmount(1000), "1,000"},
        {LocalizedTimerWithUnits(longTime), "1.00:05:03"},
    });
}

TEST(LocalizedTextDefinition, ReadsBackWhatItWrote) {
    using Definition = LocalizedTextDefinition;
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "label_a = {0} {1} {2}.\nlabel_b = b");
    world.Start();
    const Definition full =
        Definition::Complex("label_a").AddNumberParameter(-5).AddTextParameter("label_b").AddFixedParameter("c");
    // An empty text takes 4 bytes and ends there. Otherwise 4 bytes are followed by the string,
    // which needs one byte more than its letters, then 4 for the number of parameters and the
    // parameters themselves. So "label_b" takes 4 + 8 + 4 = 16, and the full definition 16 + 7 +
    // 12 + 6 = 41. A number that cannot be read, like "many", is shown as 0.
    const struct {
        Definition definition;
        std::size_t size;
        const char* text;
    } cases[] = {{Definition::Text(""), 4, ""},
                 {Definition::Text("label_b"), 4 + 8 + 4, "b"},
                 {Definition::Number(1000), 4 + 5 + 4, "1,000"},
                 {{Definition::Type::Number, "many"}, 4 + 5 + 4, "0"},
                 {{Definition::Type::Text, "label_a", {{}, {}, {}}}, 4 + 8 + 4 + 3 * 4, "  ."},
                 {full, 4 + 8 + 4 + (4 + 3) + (4 + 8) + (4 + 2), "-5 b c."}};
    for (const auto& [definition, size, text] : cases) {
        const auto bytes = engine::ToBytes(definition);
        EXPECT_EQ(bytes.size(), size);
        const auto read = engine::FromBytes<Definition>(bytes);
        EXPECT_EQ(read, definition);
        EXPECT_EQ(read.Create().Localize(), text);
    }
    auto broken = engine::ToBytes(full);
    // Byte 15 is the last and highest of the parameter count, which turns 3 into 0x7f000003.
    broken[4 + 8 + 3] = 0x7f;  // claims two thousand million parameters
    EXPECT_THROW(engine::FromBytes<Definition>(broken), engine::DataError);

    std::vector<std::string> keys;
    // The number and the fixed parameter need no table, so only the main key and that of the text
    // parameter are reported, in this order.
    full.GetRequiredKeys([&](const std::string& key) { keys.push_back(key); });
    EXPECT_THAT(keys, testing::ElementsAre("label_a", "label_b"));
}

}
}
