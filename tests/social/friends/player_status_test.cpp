/*
 * Checks what friends learn about a player's status: the bytes in which it travels between
 * devices, and the text shown for a friend who seems offline. The first test compares with fixed
 * bytes and then reads them back. The second changes the version of a friend against that of the
 * local user.
 */
#include "match/modes/game_mode.h"
#include "meta/profile/dialog_devices.h"
#include "social/friends/player_status_message.h"

namespace quintara::social {
namespace {

using engine::Bytes;
using engine::FromBytes;
using engine::ToBytes;

// Other versions of the game read these bytes, too.
TEST(PlayerStatusMessage, HasTheBytesThatPeersKnow) {
    // Numbers take four bytes with the lowest first, and strings have their length in front. The
    // match status is thus type 11, match type 2, then 2 and "T1", 3 and "Ann". An empty string is
    // a single 0.
    const struct {
        player::SharedStatus status;
        Bytes bytes;
    } cases[] = {
        {player::MenuPlayerStatus::Instance(), {10, 0, 0, 0}},
        {std::make_shared<player::MatchPlayerStatus>(match::EMatchTypes::PvPMatch, "T1", "Ann"),
         {11, 0, 0, 0, 2, 0, 0, 0, 2, 'T', '1', 3, 'A', 'n', 'n'}},
        {std::make_shared<player::BossMatchResultPlayerStatus>(7, match::EMatchResults::Draw),
         {26, 0, 0, 0, 7, 0, 0, 0, 1, 0, 0, 0}},
        {std::make_shared<player::FriendMatchmakingPlayerStatus>(""), {25, 0, 0, 0, 0}},
    };
    for (const auto& [status, bytes] : cases) {
        EXPECT_EQ(ToBytes(PlayerStatusMessage{status}), bytes);
        const player::SharedStatus read = FromBytes<PlayerStatusMessage>(bytes).status;
        EXPECT_EQ(read->Type(), status->Type());
        EXPECT_EQ(ToBytes(PlayerStatusMessage{read}), bytes);
    }
    // An unknown type reads as offline, whatever bytes follow it.
    EXPECT_EQ(FromBytes<PlayerStatusMessage>(Bytes{99, 0, 0, 0, 1, 2}).status, player::OfflinePlayerStatus::Instance());
}

using PlayerStatusTexts = meta::DialogDevices;

TEST_F(PlayerStatusTexts, TellWhyAFriendCannotBeSeen) {
    const auto other = std::make_shared<player::Friend>("TAG");
    other->score.tag = "TAG";
    player::LocalUser().friends.Add(other);
    player::LocalUser().friendObject->userVersion = "1.2.9";
    const auto text = [](const char* tag) { return player::OfflinePlayerStatus::Instance()->GetText(tag).Localize(); };
    const std::string offline = text("TAG");  // without a version
    // The parts of a version compare as numbers: 1.2.10 is newer than 1.2.9, though as text it
    // would come first. "1.2b" counts as older.
    for (const auto& [version, expected] : {std::pair{"1.2.9", offline.c_str()},
                                            {"1.2.8", "Offline. Has to update the game"},
                                            {"1.2b", "Offline. Has to update the game"},
                                            {"1.2.10", "Has a newer version of the game"}}) {
        other->userVersion = version;
        EXPECT_EQ(text("TAG"), expected) << version;
    }
    EXPECT_EQ(text("STRANGER"), "Plays another version");
    const player::MatchResultPlayerStatus broken(static_cast<match::EMatchResults>(5), "Ann");
    EXPECT_EQ(broken.GetText("TAG").Localize(), "");
}

}
}
