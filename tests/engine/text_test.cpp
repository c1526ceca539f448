/*
 * Checks how Format fills numbered placeholders from its arguments and how enum members are found
 * by name.
 */
#include "engine/text.h"

#include <gtest/gtest.h>

namespace quintara::engine {
namespace {

enum class EState { None = -1, Ready, Done = 5 };

TEST(Format, FillsPlaceholders) {
    const auto time = DateTime::FromParts(2026, 3, 9, 7, 5, 3);
    EXPECT_EQ(Format("{1} of {0}: {2}", 10, "three", EState::Done), "three of 10: Done");
    EXPECT_EQ(Format("{0:HH:mm:ss} {0:yyyy-MM-dd}", time), "07:05:03 2026-03-09");
    // The sign is not among the three digits of D3, so -7 gives -007. EState has no member 3, so
    // the number itself is shown.
    EXPECT_EQ(Format("{0:X2}{1:X2} {2:D3} {3}", 10, 255, -7, EState(3)), "0AFF -007 3");
    EXPECT_EQ(Format("{0:0.00} {1:0.##} {2} {3}", 2.345, 1.5f, 0.1f, -0.5), "2.35 1.5 0.1 -0.5");
    EXPECT_EQ(Format("{{0}} {0}", true), "{0} True");
    for (const auto* broken : {"{1}", "{0", "}", "{x}", "{-1}", "{}"}) EXPECT_THROW(Format(broken, 1), FormatError);
}

TEST(EnumNames, KnowsTheMembers) {
    EXPECT_EQ(EnumName(EState::None), "None");
    EXPECT_EQ(EnumFromName<EState>("Done"), EState::Done);
    // Names must match in case.
    EXPECT_EQ(EnumFromName<EState>("done"), std::nullopt);
    EXPECT_EQ(EnumMembers<EState>().size(), 3u);
}

}
}
