/*
 * Checks that ids differ by a counter within one frame and keep their beginning in the next.
 */
#include "match/players/player_id_generator.h"

#include <gmock/gmock.h>

#include "app/core_services.h"

namespace quintara::match {
namespace {

TEST(PlayerIdGenerator, GivesEachPlayerAnIdOfItsOwn) {
    StoringWorld world;
    PlayerIdGenerator ids;
    const auto first = ids.GenerateId();
    EXPECT_THAT(first.id, testing::MatchesRegex("[0-9a-f]+_[0-9]+_0"));
    EXPECT_THAT(ids.GenerateId().id, testing::EndsWith("_1"));
    // A new frame sets the counter back to 0, while the first 33 characters stay the same.
    world.Frames(1);
    EXPECT_THAT(ids.GenerateId().id,
                testing::AllOf(testing::StartsWith(first.id.substr(0, 33)), testing::EndsWith("_0")));
}

}
}
