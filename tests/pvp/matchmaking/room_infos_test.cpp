/*
 * Checks which rooms a search accepts, without connecting to one. The searcher's room info writes
 * a query, the other info writes the properties of its room, and the server's filter decides
 * whether the two fit. The ranked test varies copies of the user's own info, while the others
 * build both sides by hand. The last test is separate and covers the byte form of a deck.
 */
#include "pvp/matchmaking/room_infos.h"

#include "backend/devices.h"
#include "player/game_database.h"
#include "pvp/matchmaking/deck_records.h"
#include "pvp/matchmaking/matchmaking_service.h"
#include "server/rooms/filter.h"

namespace quintara::pvp {
namespace {

class RoomInfos : public testing::Test {
protected:
    // Tests one direction only: the searcher's query against the room's properties, not the
    // reverse. The room is taken as an rvalue so that temporaries can be passed and still be
    // modified.
    static bool Finds(const AbstractRoomInfo& searcher, AbstractRoomInfo&& room, int attempt = 1) {
        return server::Filter(searcher.CreateSqlQuery(attempt)).Matches(room.CreateProperties(true));
    }

    // The order of the members matters: the login needs the devices, and the mode is built after
    // it.
    Devices devices;
    player::User& user = devices.Login();
    const std::shared_ptr<const match::GameMode> mode = match::GameModeBuilder(1, match::EMatchTypes::PvPMatch)
                                                            .With(*player::Database().gameModeDatabase->pvpGameMode)
                                                            .Build();
};

TEST_F(RoomInfos, ARankedSearchAcceptsLikePlayersAndWidensWithTime) {
    user.ActiveHero().elo = user.ActiveHero().skillElo = 250;
    const auto own = MatchmakingService().CreateRoomInfo(*mode);
    // Each row gives the room's distance from the searcher. An elo difference of 50 fits at once,
    // 150 only at the end and 151 never. A stronger hero of a higher rank is refused, a weaker one
    // is not. The last two rows show that a gap of 181 in skillElo excludes a room with 0.9 more
    // power, but not one with 0.4.
    const struct {
        int elo, skillElo, rank;
        float power;
        bool atFirst, atLast;
    } differences[] = {
        {0, 0, 0, 0, true, true},         {50, 0, 0, 0, true, true},     {-51, 0, 0, 0, false, true},
        {150, 0, 0, 0, false, true},      {151, 0, 0, 0, false, false},  {0, 0, 0, 1.1f, false, false},
        {0, 0, -1, 0.9f, true, true},     {0, 0, 1, 0.9f, false, false}, {0, 0, 1, -0.9f, true, true},
        {0, 181, -1, 0.9f, false, false}, {0, 181, 0, 0.4f, true, true},
    };
    for (const auto& other : differences) {
        // The loop variable is a reference into the array, so the subtraction yields the index of
        // the row.
        SCOPED_TRACE(&other - differences);
        ArenaMatchRoomInfo room = *own;
        room.elo.UpdateValue(own->elo + other.elo);
        room.skillElo.UpdateValue(own->skillElo + other.skillElo);
        room.heroRank.UpdateValue(own->heroRank + other.rank);
        room.powerLevel.UpdateValue(own->powerLevel + other.power);
        own->SetMatchmakingTimeLeft(10);
        // A copy is passed, because the same room is needed again for the check with no time left.
        EXPECT_EQ(Finds(*own, ArenaMatchRoomInfo(room)), other.atFirst);
        own->SetMatchmakingTimeLeft(0);
        EXPECT_EQ(Finds(*own, std::move(room)), other.atLast);
    }
}

TEST_F(RoomInfos, FriendsAreLookedForTenAtATimeAndAChallengeIsOnlyForItsTarget) {
    // Twelve tags do not fit into one query, so the attempt selects the part: the first covers k
    // but not i, the second covers i. A room with a single target is open to that target alone,
    // while one with two targets, like x and y, accepts others too. The searcher's own tag in the
    // list must not lead to their own room.
    const FriendlyMatchRoomInfo own(*mode, "me", {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "me"});
    EXPECT_TRUE(Finds(own, FriendlyMatchRoomInfo(*mode, "k", {"x", "y"})));
    EXPECT_TRUE(Finds(own, FriendlyMatchRoomInfo(*mode, "k", {"me"})));
    EXPECT_FALSE(Finds(own, FriendlyMatchRoomInfo(*mode, "k", {"x"})));
    EXPECT_FALSE(Finds(own, FriendlyMatchRoomInfo(*mode, "me", {})));
    EXPECT_FALSE(Finds(own, FriendlyMatchRoomInfo(*mode, "i", {}), 1));
    EXPECT_TRUE(Finds(own, FriendlyMatchRoomInfo(*mode, "i", {}), 2));
    EXPECT_FALSE(Finds(FriendlyMatchRoomInfo(*mode, "me", {}), FriendlyMatchRoomInfo(*mode, "k", {})));
}

TEST_F(RoomInfos, ATagCannotChangeAFilter) {
    // Written into the query as it is, the quote would end the string and the rest would become a
    // condition. The tag must count as plain text that fits an equal tag and no other.
    const std::string tag = "x' OR '' = '";
    EXPECT_FALSE(Finds(ClanTrainingMatchRoomInfo(*mode, tag), ClanTrainingMatchRoomInfo(*mode, "other")));
    EXPECT_TRUE(Finds(ClanTrainingMatchRoomInfo(*mode, tag), ClanTrainingMatchRoomInfo(*mode, tag)));
    EXPECT_FALSE(Finds(GameEventPvpRoomInfo(*mode, tag, 1, ""), GameEventPvpRoomInfo(*mode, "cup", 1, "")));
}

TEST_F(RoomInfos, AnEventNeverPairsClanMates) {
    // Mode, event and level are the same in all three pairs, so the last argument alone decides.
    const GameEventPvpRoomInfo own(*mode, "cup", 3, "ours");
    EXPECT_FALSE(Finds(own, GameEventPvpRoomInfo(*mode, "cup", 3, "ours")));
    EXPECT_TRUE(Finds(own, GameEventPvpRoomInfo(*mode, "cup", 3, "theirs")));
    EXPECT_TRUE(Finds(GameEventPvpRoomInfo(*mode, "cup", 3, ""), GameEventPvpRoomInfo(*mode, "cup", 3, "")));
}

TEST(DeckPhotonVO, IsACountAndItsIdsAndANegativeCountIsEmpty) {
    const engine::Bytes bytes = engine::ToBytes(DeckPhotonVO{{1, 2, 3}});
    // A count of 4 bytes and three ids of 8 bytes each: 4 + 3 * 8 = 28.
    EXPECT_EQ(bytes.size(), 28u);
    EXPECT_THAT(engine::FromBytes<DeckPhotonVO>(bytes).cardIds, testing::ElementsAre(1, 2, 3));
    // Four bytes of 0xFF are the signed count -1, and no ids follow. Reading must yield an empty
    // deck instead of using the count as a size.
    EXPECT_THAT(engine::FromBytes<DeckPhotonVO>(engine::Bytes(4, 0xFF)).cardIds, testing::IsEmpty());
}

}
}
