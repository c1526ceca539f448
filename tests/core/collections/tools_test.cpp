/*
 * Tests small helpers for maps, lists and rich text. The map helpers create missing values on
 * demand, the list helpers search, split, shuffle and pick, and the text helpers wrap a string in
 * tags in place. Many checks are about what happens when something is missing, empty or fails.
 */
#include <gmock/gmock.h>

#include "core/collections/dictionary_tools.h"
#include "core/collections/list_tools.h"
#include "core/collections/rich_text.h"
#include "engine/error.h"

namespace quintara::core {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(DictionaryTools, MakeAMissingValueOnceAndNothingWhenTheCreatorFails) {
    std::map<int, std::string> map;
    EXPECT_EQ(GetOrAdd(map, 1, [] { return "one"; }), "one");
    // The creator would throw if it were called, so this proves that an existing value is returned
    // without it.
    EXPECT_EQ(GetOrAdd(map, 1, []() -> std::string { throw engine::Error("called"); }), "one");
    EXPECT_THROW(GetOrAdd(map, 2, [](int) -> std::string { throw engine::Error("broken"); }), engine::Error);
    // The creator adds key 2 to the same map while key 3 is being made. That it can make key 2
    // afresh also shows that the failed attempt above left no entry behind.
    EXPECT_EQ(
        GetOrAdd(map, 3, [&](int key) { return GetOrAdd(map, key - 1, [] { return "made on the way "; }) + "3"; }),
        "made on the way 3");
    EXPECT_EQ(map.size(), 3u);
    EXPECT_EQ(Pop(map, 1), "one");
    EXPECT_EQ(Pop(map, 1), "");
    EXPECT_EQ(GetOrDefault(map, 1, "none"), "none");
    // Neither popping a missing key nor asking with a default adds an entry, so of the three only
    // keys 2 and 3 remain.
    EXPECT_EQ(map.size(), 2u);
}

TEST(DictionaryTools, LookUpTablesMakeTheirLevels) {
    LookUpTable3D<int, char, int, float> table;
    // Each step makes its missing level, and the innermost number begins at 0, so adding 0.5 gives
    // 0.5.
    table.GetOrAdd(1).GetOrAdd('a').GetOrAdd(2) += 0.5f;
    EXPECT_EQ(table.at(1).at('a').at(2), 0.5f);
    LookUpTable1D<int, int> sevens([] { return 7; });
    EXPECT_EQ(sevens.GetOrAdd(1), 7);
    EXPECT_THAT(sevens, ElementsAre(Pair(1, 7)));
}

TEST(ListTools, FindAndParse) {
    const std::vector<int> list{4, 5, 5};
    EXPECT_EQ(GetIndex(list, 5), 1);
    EXPECT_EQ(GetIndex(list, 6), -1);
    EXPECT_EQ(Find(list, [](int each) { return each > 4; }), 5);
    // Without a match the result is a default value, here 0, which cannot be told apart from a 0
    // in the list.
    EXPECT_EQ(Find(list, [](int each) { return each > 5; }), 0);

    const auto size = [](std::string_view piece) { return piece.size(); };
    // The empty piece between the two commas is kept, and an empty text still gives one empty
    // piece.
    EXPECT_THAT(Parse("a,bcd,,ef", ',', size), ElementsAre(1, 3, 0, 2));
    EXPECT_THAT(Parse("", ',', size), ElementsAre(0));
}

TEST(ListTools, PickAtRandom) {
    engine::World world;
    engine::World::Use use(world);
    std::vector<int> list{1, 2, 3, 4, 5};
    Shuffle(list);
    EXPECT_THAT(list, testing::UnorderedElementsAre(1, 2, 3, 4, 5));

    int a = 0, b = 0, c = 0;
    const std::vector<int*> entries{&a, &b, &c};
    for (int i = 0; i < 200; ++i) {
        // The entry to leave out can be given by value or by index. Both lines exclude b, so it
        // must stay at 0 after 400 draws.
        ++*SelectRandomEntry(entries, &b);
        ++*SelectRandomEntry(entries, 1);
    }
    EXPECT_EQ(b, 0);
    EXPECT_GT(a, 0);
    EXPECT_GT(c, 0);
    // With a single entry the exclusion gives way, since there is nothing else to pick.
    EXPECT_EQ(SelectRandomEntry(std::vector{&a}, 0), &a);
    EXPECT_EQ(SelectRandomEntry(std::vector<int*>()), nullptr);
}

TEST(RichText, WrapsTexts) {
    std::string text;
    // The calls run from the inside out, and each returns the same string, so the tags close in
    // the reverse order of opening.
    EndColor(EndBold(StartBold(StartColor(text, "#FF0000")) += "7"));
    EXPECT_EQ(text, "<color=#FF0000><b>7</b></color>");
}

}
}
