/*
 * Checks that observable values and lists tell their subscribers about each change, in the order
 * in which it happens.
 */
#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/input_service.h"
#include "app/services/observable.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;
using testing::Pair;

class ObservableTest : public testing::Test {
protected:
    StoringWorld world;
};

TEST_F(ObservableTest, AnObservableTellsOfEachAssignment) {
    std::vector<std::pair<int, int>> heard;
    Observable<int> score("score");
    score.Subscribe([&](int before, int after) { heard.emplace_back(before, after); });
    score.SetValue(5);
    // An equal value is reported too, as the pair 5 and 5.
    score.SetValue(5);
    EXPECT_THAT(heard, ElementsAre(Pair(0, 5), Pair(5, 5)));
    EXPECT_TRUE(score == 5);
    score.Dispose();
    EXPECT_THROW(score.Subscribe([](int, int) {}), engine::DisposedObjectError);
}

TEST_F(ObservableTest, AnObservableListTellsOfEachElement) {
    std::string heard;
    ObservableList<std::string> runes("runes");
    runes.SubscribeOnAdd([&](const std::string& rune) { heard += "+" + rune; });
    runes.SubscribeOnRemove([&](const std::string& rune) { heard += "-" + rune; });
    for (const char* rune : {"a", "b", "c"}) runes.Add(rune);
    EXPECT_FALSE(runes.Remove("x"));
    EXPECT_TRUE(runes.Remove("b"));
    runes.Clear();
    // Remove tells of x although it is not in the list and returns false. Clear goes from the
    // back, so c comes before a.
    EXPECT_EQ(heard, "+a+b+c-x-b-c-a");
}

}
}
