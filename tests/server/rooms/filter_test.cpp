/*
 * Checks the small language in which rooms are searched by their properties. A filter is parsed
 * when it is constructed, so a broken one throws there, and Matches then answers yes or no for a
 * room. The first test fixes what comparisons mean across types, the second where the grammar and
 * its limits end.
 */
#include "server/rooms/filter.h"

#include <gtest/gtest.h>

namespace quintara::server {
namespace {

TEST(Filter, ComparesPropertiesNumbersAndTexts) {
    // The smallest int is written as a difference because 2147483648 alone does not fit an int.
    // 16777217 is the first whole number that a single float cannot hold, so it equals 16777216.0
    // but not 16777216.
    const sdk::Properties room = {{"C0", 1200},  {"C1", -2147483647 - 1}, {"C2", std::uint8_t{2}},
                                  {"C3", true},  {"C4", std::string()},   {"C5", std::string("O'Neil")},
                                  {"C6", 12.1f}, {"C7", 16777217},        {"C8", engine::Bytes{1}}};
    // A comparison with a missing property, or of a text with a number, is false even with !=. AND
    // binds before OR: "C0 = 1200 OR C0 = 1 AND C0 = 2" is true through its first part, and
    // brackets make it false. Names that begin like a keyword, such as ORDER and INDEX, are still
    // names.
    const struct {
        const char* filter;
        bool matches;
    } cases[] = {
        {"", true},
        {"C0 = 1200 AND C0 == 1200 AND C0<=1200 AND C0>=1200 AND C0 != 1201 ", true},
        {"C0 >= 1201", false},
        {"C0 <= 1199", false},
        {"C0 != 1200", false},
        {"4 <= C0 AND C0 >= C2 AND C1 = -2147483648 AND C2 = 2 AND C3 = 1", true},
        {"C6 = 12.1 AND C6 >= 12 AND C6 <= 1.3E+01 AND C6 >= -1e-05 AND C0 = 1200.0", true},
        {"C7 = 16777216", false},
        {"C7 = 16777216.0", true},  // as single floats
        {"C5 = 'O''Neil' AND C4 = '' AND C5 != ''''", true},
        {"C5 = 'x'' OR ''a'' = ''a'", false},
        {"C5 IN ('a', 'O''Neil') AND C0 IN (1200)", true},
        {"C5 IN ('a', 'b')", false},
        {"C5 IN ()", false},
        {"C9 = 1 OR C9 != 1 OR C9 = C9 OR C5 != 1 OR C0 = '1200' OR C8 != 0", false},
        {"C0 = 1200 OR C0 = 1 AND C0 = 2", true},
        {"(C0 = 1200 OR C0 = 1) AND C0 = 2", false},
        {"( (C0 = 1 AND C2 = 2) OR (C0 >= 1 AND C2 = 2) ) ", true},
        {"ORDER = 1 OR INDEX = 1 OR C0 = 1200", true},
    };
    for (const auto& c : cases) EXPECT_EQ(Filter(c.filter).Matches(room), c.matches) << c.filter;
}

TEST(Filter, RefusesWhatIsBrokenOrBeyondItsLimits) {
    const auto nested = [](int levels) { return std::string(levels, '(') + "1 = 1" + std::string(levels, ')'); };
    // Sixteen levels of brackets are the most that is accepted; seventeen are in the list below.
    // Two constants can be compared, so no property is needed here.
    EXPECT_TRUE(Filter(nested(16)).Matches({}));
    // There is no operator for strictly less. In "'a''" the doubled quote stands for a quote
    // inside the text, which is therefore not closed. 1e99 is beyond a single float, and the last
    // entry is too long.
    const std::string broken[] = {"C0",
                                  "C0 =",
                                  "= 1",
                                  "C0 < 1",
                                  "C0 = 1 AND",
                                  "C0 = 1 C1 = 2",
                                  "(C0 = 1",
                                  "C0 = 1)",
                                  "()",
                                  "C0 = 'a",
                                  "C0 = 'a''",
                                  "C0 = 1,5",
                                  "C0 = -",
                                  "C0 = 1x",
                                  "C0 IN 1",
                                  "C0 IN (1,)",
                                  "C0 = 1e99",
                                  "C0 = AND",
                                  "C0 = 1; DROP TABLE accounts",
                                  nested(17),
                                  "C0 = '" + std::string(2048, 'x') + "'"};
    for (const std::string& filter : broken) EXPECT_THROW(Filter{filter}, engine::DataError) << filter;
}

}
}
