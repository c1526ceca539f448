/*
 * Pins down the binary form of what players and the backend exchange, and how a match describes
 * its players. For profiles, matches and casts the expected bytes are put together field by field,
 * compared with what the record writes, then read and written once more. A change in the order or
 * width of a field therefore fails, as does an extra one. The later tests cover decks with unknown
 * content, the order of two players, and the copy of the local player that a match keeps.
 */
#include <gmock/gmock.h>

#include "match/modes/game_mode.h"
#include "player/match_data.h"
#include "player/player_world.h"
#include "player/shared/clan.h"
#include "pvp/spell_photon_vo.h"

namespace quintara::player {
namespace {

// What players and the backend send of each other.
class MatchRecordTest : public testing::Test, public PlayerWorld {
protected:
    // The numbers differ where possible, so that swapped fields show up in the bytes. Slot 0 of
    // the emote deck stays empty and is written as -1.
    MatchRecordTest() {
        database.emoteDatabase.emotes = {&MakeDefinition<EmoteDefinition>(31)};
        profile.playerName = "Ann";
        profile.playerTag = "T1";
        profile.characterDefinitionId = 7;
        profile.skinId = 71;
        profile.characterLevel = 3;
        profile.elo = 900;
        profile.areaId = 2;
        profile.deck.Add(4, database.spellDatabase.GetSpell(101));
        profile.emoteDeck = EmoteDeck(2);
        profile.emoteDeck.Set(1, database.emoteDatabase.emotes.front());
    }
    // Each shorter piece of a valid record, the empty one included, must throw instead of giving a
    // half-filled object.
    template<class T> static void ExpectNoCutRecord(const engine::Bytes& bytes) {
        for (std::size_t size = 0; size < bytes.size(); ++size) {
            EXPECT_THROW(engine::FromBytes<T>(std::span(bytes).first(size)), engine::DataError) << size;
        }
    }

    PhotonPlayerProfile profile;
};

TEST_F(MatchRecordTest, AnOpponentHasFixedBytes) {
    profile.playerId = {"u1"};
    profile.heroId = "h1";
    const std::string id = "u1", name = "Ann", tag = "T1", hero = "h1", clan = "Owls";
    // The spell deck is written as 1, 101, 4: one card, its spell and its level. The false after
    // it says that no clan follows, and 2, -1, 31 is the emote deck with its slot count in front.
    const auto bytes = engine::ToBytes(id, name, tag, 900, hero, 7, 71, 3, 2, 1, 101, 4, false, 2, -1, 31);
    EXPECT_EQ(engine::ToBytes(profile), bytes);
    EXPECT_EQ(engine::ToBytes(engine::FromBytes<PhotonPlayerProfile>(bytes)), bytes);

    const Clan owls{.name = clan, .icon = {1, 2, 3, 4}};
    profile.clanInfo = ClanInfo(&owls);
    // With a clan the flag is true, and the name and the four icon numbers stand between it and
    // the emote deck.
    const auto inClan =
        engine::ToBytes(id, name, tag, 900, hero, 7, 71, 3, 2, 1, 101, 4, true, clan, 1, 2, 3, 4, 2, -1, 31);
    EXPECT_EQ(engine::ToBytes(profile), inClan);
    ExpectNoCutRecord<PhotonPlayerProfile>(inClan);
}

TEST_F(MatchRecordTest, AMatchHasFixedBytes) {
    MatchData match;
    match.id = "m1";
    match.version = "1.0";
    match.matchType = match::EMatchTypes::BotMatch;
    match.startTimeUTC = engine::DateTime(1234567890123);
    match.players.emplace_back(profile, 55, match::EMatchResults::Defeat);
    const std::string id = "m1", version = "1.0", name = "Ann", tag = "T1";
    // After the id and the version come the match type 3, the start time in 64 bits and the number
    // of players. A player's fields are not in the order of the profile above: the rating 900
    // follows the level. The 55 given to the player is not written at all.
    const auto bytes = engine::ToBytes(id, version, 3, std::int64_t{1234567890123}, 1,  //
                                       name, tag, 2, 1, 7, 71, 3, 900, 2, 1, 101, 4, false, 2, -1, 31);
    EXPECT_EQ(engine::ToBytes(match), bytes);
    EXPECT_EQ(engine::ToBytes(engine::FromBytes<MatchData>(bytes)), bytes);
    ExpectNoCutRecord<MatchData>(bytes);
}

TEST_F(MatchRecordTest, ACastHasFixedBytes) {
    const pvp::SpellPhotonVO cast{{"u1"}, 5, 8, 120, {2, -3}};
    // The chain is written as its length followed by 64-bit numbers, unlike the 32-bit fields in
    // front of it.
    const auto bytes = engine::ToBytes("u1", 5, 8, 120, 2, std::int64_t{2}, std::int64_t{-3});
    EXPECT_EQ(engine::ToBytes(cast), bytes);
    EXPECT_EQ(engine::ToBytes(engine::FromBytes<pvp::SpellPhotonVO>(bytes)), bytes);
    // A length of -1 is read as an empty chain and is no error.
    EXPECT_TRUE(engine::FromBytes<pvp::SpellPhotonVO>(engine::ToBytes("u1", 5, 8, 120, -1)).spellChain.empty());
    ExpectNoCutRecord<pvp::SpellPhotonVO>(bytes);
}

TEST_F(MatchRecordTest, DecksOfOthersMayNameWhatTheyLike) {
    // Two cards: spell 999 at level 7 and spell 101 at level 4. The unknown id has to survive
    // reading and writing.
    const auto spells = engine::ToBytes(2, 999, 7, 101, 4);
    EXPECT_EQ(engine::ToBytes(engine::FromBytes<match::SpellCardDeck>(spells)), spells) << "999 is unknown";
    // Emote decks are stricter than spell decks: the unknown 999 becomes an empty slot, and 31,
    // which may appear once, keeps its last place.
    EXPECT_THAT(engine::FromBytes<EmoteDeck>(engine::ToBytes(4, 31, 999, 31, -1)).GetIds(),
                testing::ElementsAre(-1, -1, 31, -1));
}

TEST_F(MatchRecordTest, ThePlayerWhoIsLookedForStandsOnTheLeft) {
    MatchData match;
    EXPECT_EQ(match.GetPlayers("T1"), (std::pair<MatchPlayerData*, MatchPlayerData*>()));
    match.players.resize(2);
    match.players[1].playerTag = "T1";
    // These are pointers into the vector, so it must not grow after this line.
    const std::pair inOrder(&match.players[0], &match.players[1]);
    EXPECT_EQ(match.GetPlayers(""), inOrder);
    EXPECT_EQ(match.GetPlayers("T2"), inOrder);
    // T1 is the second player, so the pair is turned round. An unknown or empty tag above leaves
    // the order as it is.
    EXPECT_EQ(match.GetPlayers("T1"), std::pair(inOrder.second, inOrder.first));
}

TEST_F(MatchRecordTest, TheLocalPlayerShowsHisActiveHero) {
    // The first hero of the collection is active without being chosen, so this is the one the
    // profile describes.
    const auto hero = AddHero(8);
    hero->level = 4;
    user.playerTag = "ME";
    user.clan = std::make_shared<Clan>(Clan{.name = "Owls"});
    const MatchPlayerData player(UserProfile(user), 5, match::EMatchResults::Victory);
    EXPECT_EQ(player.playerTag, "ME");
    EXPECT_EQ(player.clanInfo.name, "Owls");
    EXPECT_EQ(player.Hero(), &hero->Definition());
    EXPECT_EQ(player.Skin(), hero->Definition().defaultSkin);
    EXPECT_EQ(player.characterLevel, 4);
    // The three default slots of the tree, two common and one rare, fill the deck.
    EXPECT_EQ(player.deck.Count(), 3);
    hero->SpellTree().GetSpellBySlotId(101)->SetLevel(9);
    EXPECT_EQ(player.deck.GetCard(0)->Level(), 1) << "a match goes on as it began";
    EXPECT_EQ(player.emoteDeck.SlotCount(), 5);
}

}
}
