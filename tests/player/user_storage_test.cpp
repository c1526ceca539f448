/*
 * Tests the store of a player's options, which is kept on the device as JSON under a key that ends
 * in the player tag. Changes are written through at once, so a second service sees them after its
 * own Load.
 */
#include "player/user_storage_service.h"

#include <gmock/gmock.h>

#include "player/player_world.h"

namespace quintara::player {
namespace {

TEST(UserStorage, BelongsToAnAccountAndBeginsWithTheLogin) {
    PlayerWorld world;
    UserStorageService storage;
    storage.SetValue("deckIndex_7", 1);
    EXPECT_EQ(storage.GetValue("deckIndex_7", 0), 1);
    world.user.playerTag = "A1";
    world.state->SetProfileLoaded();
    // Load turns to the account's own record, so what was set before the login is gone.
    storage.Load();
    EXPECT_FALSE(storage.HasValue("deckIndex_7"));

    storage.SetValue("replaySpoiler", true);
    storage.SetValueList("seenGameEvents", std::vector<std::string>{"spring"});
    // A list is stored as JSON text inside a JSON string, hence the escaped quotes.
    const std::string stored = R"({"options":[{"Key":"replaySpoiler","Value":"True"},)"
                               R"({"Key":"seenGameEvents","Value":"{\"value\":[\"spring\"]}"}]})";
    EXPECT_EQ(world.Stored("userStorage_A1"), stored);
    EXPECT_FALSE(storage.DeleteValue("nothing"));

    UserStorageService later;
    later.Load();
    EXPECT_THAT(later.GetValueList<std::string>("seenGameEvents"), testing::ElementsAre("spring"));
    // Reading with the wrong element type yields an empty list and leaves the entry in place.
    EXPECT_TRUE(later.GetValueList<int>("seenGameEvents").empty());
    EXPECT_TRUE(later.DeleteValue("seenGameEvents"));
    EXPECT_EQ(world.Stored("userStorage_A1"), R"({"options":[{"Key":"replaySpoiler","Value":"True"}]})");
}

TEST(UserStorage, StartsAnewWhenItIsDamaged) {
    PlayerWorld world;
    world.Store("userStorage_", "{");
    UserStorageService storage;
    storage.Load();
    EXPECT_TRUE(storage.IsLoaded());
    // Load does not overwrite the text it could not parse.
    EXPECT_EQ(world.Stored("userStorage_"), "{");
}

}
}
