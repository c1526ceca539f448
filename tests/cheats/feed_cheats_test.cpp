/*
 * Runs feed cheats by name and checks the event that each one adds at the end of the social feed.
 * The sender is the local player until a cheat switches it to a made-up one, which holds for the
 * events that follow.
 */
#include "cheats/game_cheater.h"
#include "meta/profile/dialog_devices.h"
#include "social/feed/social_feed_service.h"

namespace quintara::cheats {
namespace {

using FeedCheatsTest = meta::DialogDevices;

TEST_F(FeedCheatsTest, PostMadeUpEventsInTheNameThatWasChosen) {
    GameCheater cheater(player::EAccountLevels::DEVELOPER);
    const auto run = [&](const char* name) { cheater.FindCheats(name).front()->execute(); };
    // Returns a copy of the newest message, so the feed must not be empty.
    const auto latest = [] {
        return *core::GlobalContext::GetService<social::SocialFeedService>()->Feed().Messages().back();
    };
    const std::string tag = player::LocalUser().playerTag;

    run("ClanCreate");
    EXPECT_EQ(latest().senderTag, tag);
    run("Send as foreign");
    run("AreaUnlock");
    EXPECT_THAT(latest().senderTag, testing::MatchesRegex("dummy-[0-9]+"));

    run("Clear feed");
    run("HighLevelOpponent");
    const auto event = *latest().GetEvent<social::HighLevelOpponentMatchPlayerFeedEvent>();
    const auto& players = event.matches.at(0).players;
    // The match lists the local player first, even though the sender was switched to a foreign one
    // before.
    EXPECT_EQ(players.at(0).playerTag, tag);
    EXPECT_EQ(players.at(1).playerTag, tag + "dummy1");
    EXPECT_EQ(static_cast<int>(players.at(0).result) + static_cast<int>(players.at(1).result), 2);  // mirrored
}

}
}
