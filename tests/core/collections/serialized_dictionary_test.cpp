/*
 * Reads a dictionary from JSON that holds its keys and values as two parallel lists. The lists are
 * kept as they were read and written back from there, while lookups and changes at run time use
 * the dictionary.
 */
#include "core/collections/serialized_dictionary.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"

namespace quintara::core {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

enum class ESpeed { Slow, Fast };

struct Durations {
    static void Describe(engine::Description<Durations>& d) { d.Field<&Durations::ticks>("ticks"); }
    SerializedDictionary<ESpeed, int> ticks;
};

TEST(SerializedDictionary, IsMadeOfTwoLists) {
    Durations durations;
    // Key 0 appears twice and the later value wins, so Slow is 30 and not 40.
    constexpr auto data = R"({"ticks":{"keys":[0,1,0],"values":[40,20,30]}})";
    engine::FromJson(durations, data);
    EXPECT_THAT(durations.ticks, ElementsAre(Pair(ESpeed::Slow, 30), Pair(ESpeed::Fast, 20)));
    durations.ticks[ESpeed::Fast] = 7;
    EXPECT_EQ(engine::ToJson(durations), data) << "the lists stay as they were authored";

    const RecordedLog log;
    engine::FromJson(durations, R"({"ticks": {"keys": ["Slow", "Fast"], "values": [40]}})");
    // Lists of different lengths also clear the entries from the earlier reading, and one line in
    // the log tells why.
    EXPECT_THAT(durations.ticks, IsEmpty());
    EXPECT_THAT(log.Lines(), ElementsAre("ticks: 2 keys have 1 values, so the dictionary stays empty"));
}

}
}
