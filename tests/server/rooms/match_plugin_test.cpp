/*
 * Plays rooms against the plugin that opens and closes matches on the server. Users send sealed
 * events with a code, the plugin answers with events of its own, and the tests compare those
 * answers with the accounts and the stored matches. Two players normally go from their requests
 * through deck choice to a report from each side. An answer can reach both players, so a test has
 * to take the other's copy before that user asks again.
 */
#include "backend/shared/room_events.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/rooms/rooms_fixture.h"
#include "server/users.h"

namespace quintara::server {
namespace {

using namespace backend;
using testing::ElementsAre;

struct Plugin : RoomsFixture {
    static constexpr int arenaMode = 1, friendMode = 2, clanMode = 3, bossMode = 4;

    struct Heard {
        int code = -1;  // nothing was heard
        std::string text;
    };

    // A disconnected player's seat is kept for playerTtl, here 1000 milliseconds. The mode and the
    // match type are room properties, which the plugin reads when it opens a match.
    RoomUser& HostOf(int modeId, const std::string& type = "PvPMatch") {
        return Host({.playerTtl = 1000, .properties = {{RoomKeys::gameModeId, modeId}, {RoomKeys::matchType, type}}});
    }

    // Sends, lets the server work and returns what this user heard. What others heard stays in
    // their own queues until Take.
    Heard Ask(RoomUser& user, std::uint8_t code, const std::optional<PlainObject>& content) {
        user->RaiseEvent(code, envelope.Seal(content), {sdk::EReceiverGroup::All});
        Pass();
        return Take(user);
    }

    // Empties the queue and expects at most one event, sent by the plugin. An answer left unread
    // would be counted together with the next one and fail here.
    Heard Take(RoomUser& user) {
        const auto events = std::exchange(user.heard.events, {});
        if (events.empty()) return {};
        EXPECT_EQ(events.size(), 1u);
        EXPECT_EQ(events[0].sender, sdk::pluginActor);
        return {events[0].code, std::get<std::string>(envelope.Open(events[0].content).value_or(""))};
    }

    // Names the user's first hero. Without a bot the request is one for a match between players.
    static PlainObject Request(const RoomUser& user, std::optional<std::string> bot = {}) {
        return MatchRequest{user.user.id, user.user.heroList[0].heroDefinitionId, bot}.ToObject();
    }

    // Throws with the code and text that were heard, so a failed test shows the plugin's answer
    // instead of a parsing error.
    template<class T> static T Parsed(const Heard& heard, int code) {
        if (heard.code != code) throw engine::Error("Heard " + std::to_string(heard.code) + " " + heard.text);
        T record;
        engine::FromJson(record, heard.text);
        return record;
    }

    std::string Begin(RoomUser& host, RoomUser& guest, std::uint8_t code = 1) {
        Ask(host, code, Request(host));
        const std::string id = Parsed<BackendMatchUserData>(Ask(guest, code, Request(guest)), 7).matchId;
        // The host is told of the match as well. Its copy is taken away, so that its next Ask
        // finds only the new answer.
        Take(host);
        return id;
    }

    // Lets the user choose a second deck, in which the first two spells have changed places.
    void GiveSecondDeck(const RoomUser& user) {
        server.WithAccount(user.user.id, [](Call& call) {
            call.Caller().progress.features.push_back(static_cast<int>(app::EFeatures::MULTI_DECKS));
            auto& deck = ActiveHero(call.Caller()).spellTree.spellDecks[1].spellSlotDefinitionIds;
            // The swap makes the decks distinguishable: the first deck begins with ascending spell
            // ids, the second with descending ones, which is what IsSecondDeck looks at.
            std::swap(deck[0], deck[1]);
        });
    }
    static bool IsSecondDeck(const std::vector<BackendSpellCard>& deck) {
        return deck.at(0).spellDefinitionId > deck.at(1).spellDefinitionId;
    }

    // What the account has counted after it has asked for the match's reward.
    static std::string Outcome(RoomUser& user, const std::string& matchId) {
        const BackendUser paid = *user.account.Send(routes.matchReward, {matchId})->rewards.user;
        std::string outcome = "nothing";
        for (const auto& statistic : paid.publicProfile.playerStatList) {
            if (statistic.key == "MatchPlayed") outcome = "draw";
            if (statistic.key == "MatchWon" || statistic.key == "MatchLost") return statistic.key;
        }
        return outcome;
    }

    static BackendMatch Stored(RoomUser& user, const std::string& matchId) {
        user.account.server->WithAccount(user.account.userId, [&](Call& call) {
            call.store.Run("UPDATE matches SET replay = 'replay' WHERE id = ?", {matchId});
        });
        return *user.account.Send(routes.getMatch, {matchId, ""});
    }

    // Has the server's own key, as the plugin could not open the events otherwise.
    const EventEnvelope envelope{server.Keys().roomEvents};
    const std::string bot = R"({"playerName":"Golem","playerTag":"ABCDEFGH","clanName":"Fakes","heroLevel":1})";
};

TEST_F(Plugin, OpensTheMatchWhenBothAreReady) {
    RoomUser& host = HostOf(arenaMode);
    EXPECT_EQ(Ask(host, 1, Request(host)).code, -1);
    // Asking again changes nothing: the plugin stays silent until the second player has asked too.
    EXPECT_EQ(Ask(host, 1, Request(host)).code, -1);
    RoomUser& guest = Joiner(host);
    const Heard heard = Ask(guest, 1, Request(guest));
    EXPECT_EQ(Take(host).text, heard.text);

    const auto data = Parsed<BackendMatchUserData>(heard, 7);
    ASSERT_EQ(data.matchPlayerList.size(), 2u);
    for (const auto& [actor, player] : data.matchPlayerList) {
        // Actor 1 is the host, who was first in the room.
        EXPECT_EQ(player.playerTag, (actor == 1 ? host : guest).user.tag);
        EXPECT_FALSE(player.spellDeck.empty());
    }
    EXPECT_NE(data.matchPlayerList[0].valueTwo.seed, data.matchPlayerList[1].valueTwo.seed);
    EXPECT_FALSE(host->CurrentRoom()->isOpen);
    EXPECT_EQ(Ask(guest, 1, Request(guest)).code, 199) << "a room has one match";
}

TEST_F(Plugin, EachReportDecidesOnlyItsSendersOutcome) {
    const struct {
        // Both sides name the winner by seat: 1 is the host, 2 the guest, -1 a draw, and an
        // unknown number such as 777 is a defeat for its sender. If both claim victory, both
        // accounts count a win, but the match is listed as cancelled because the reports differ.
        int hostSays, guestSays;
        const char *host, *guest, *listed;
    } cases[] = {
        {1, 1, "MatchWon", "MatchLost", "PlayerOne"},
        {2, 2, "MatchLost", "MatchWon", "PlayerTwo"},
        {-1, -1, "draw", "draw", "Draw"},
        {1, 2, "MatchWon", "MatchWon", "Cancelled"},
        {777, -1, "MatchLost", "draw", "Cancelled"},
    };
    for (const auto& c : cases) {
        RoomUser& host = HostOf(arenaMode);
        RoomUser& guest = Joiner(host);
        const std::string id = Begin(host, guest);
        // The answer to a report is the match's id. The same id comes back for the second report,
        // whose claim of a victory is ignored.
        EXPECT_EQ(Ask(host, 3, FinishReport{c.hostSays, 0.5f}.ToObject()).text, id);
        EXPECT_EQ(Ask(host, 3, FinishReport{1, 1}.ToObject()).text, id) << "only the first one counts";
        // The opponent is not told that a report has come in.
        EXPECT_EQ(Take(guest).code, -1);
        EXPECT_EQ(Ask(guest, 3, FinishReport{c.guestSays, 1.2f}.ToObject()).code, 3);
        EXPECT_EQ(Outcome(host, id), c.host);
        EXPECT_EQ(Outcome(guest, id), c.guest);
        EXPECT_EQ(Stored(host, id).matchResult, c.listed);
    }
}

TEST_F(Plugin, LeavingIsADefeatOnlyForAPlayerWhoHasPlayedATurn) {
    RoomUser& host = HostOf(arenaMode);
    RoomUser& guest = Joiner(host);
    Begin(host, guest);
    // The host calls twice and the guest once. Only the second call makes it a turn played, so the
    // host's next login shows 1 and the guest's 0.
    for (RoomUser* const caller : {&host, &host, &guest}) (*caller)->Call(124, "Handshake", {});
    Pass();
    EXPECT_EQ(host.account.Login().lastMatchState, 1);
    EXPECT_EQ(guest.account.Login().lastMatchState, 0);
}

TEST_F(Plugin, FixesTheDecksWhenNobodyIsLeftToWaitFor) {
    // The three ways the waiting ends: the guest chooses too, leaves the room, or says nothing
    // until the time is up. The seconds say when the host must have the decks.
    const struct {
        std::function<void(RoomUser&)> guestDoes;
        double seconds;
        bool hasGuestChosen;
    } cases[] = {
        {[&](RoomUser& u) { u->RaiseEvent(7, envelope.Seal(DeckChoice{1}.ToObject())); }, 0.1, true},
        {[](RoomUser& u) { u->LeaveRoom(); }, 1.1, false},
        {[](RoomUser&) {}, 12, false},
    };
    for (const auto& c : cases) {
        RoomUser& host = HostOf(arenaMode);
        RoomUser& guest = Joiner(host);
        GiveSecondDeck(host), GiveSecondDeck(guest);
        const std::string id = Begin(host, guest);
        EXPECT_EQ(Ask(host, 7, DeckChoice{1}.ToObject()).code, -1);
        c.guestDoes(guest);
        // Stops 0.2 seconds early to show that the decks do not come too soon: with a silent guest
        // there is nothing after 11.8 seconds, and the decks are there after 12.
        Pass(c.seconds - 0.2);
        EXPECT_EQ(Take(host).code, -1);
        Pass(0.2);

        const Heard heard = Take(host);
        const auto decks = Parsed<BackendMatchDecks>(heard, 2).value;
        EXPECT_TRUE(IsSecondDeck(decks.at(0).valueTwo));
        // A guest who did not choose keeps the first deck.
        EXPECT_EQ(IsSecondDeck(decks.at(1).valueTwo), c.hasGuestChosen);
        // A guest who made no choice is not told of the decks unasked.
        EXPECT_EQ(Take(guest).code, c.hasGuestChosen ? 2 : -1);
        if (guest->IsInRoom()) {
            // The choice comes too late: the answer repeats the decks as they were fixed, whatever
            // is asked for now.
            EXPECT_EQ(Ask(guest, 7, DeckChoice{2}.ToObject()).text, heard.text);
        }
        EXPECT_TRUE(IsSecondDeck(Stored(host, id).playerOne.spellDeck));
    }
}

TEST_F(Plugin, LetsAChallengerGoOnlyIfNobodyCame) {
    RoomUser& alone = HostOf(friendMode);
    // Code 22 withdraws a challenge. With nobody else in the room it is confirmed and the room
    // closes; further down, with a guest present, it gets no answer.
    EXPECT_EQ(Ask(alone, 22, Request(alone)).code, 22);
    EXPECT_FALSE(alone->CurrentRoom()->isOpen);

    RoomUser& host = HostOf(arenaMode);
    Ask(host, 20, Request(host));
    RoomUser& guest = Joiner(host);
    EXPECT_EQ(Ask(host, 22, Request(host)).code, -1);
    EXPECT_EQ(Ask(guest, 1, Request(guest)).code, 199) << "the host has not asked for a ranked match";
    // The guest has to ask with the host's code, 20. That code makes it a friend match, although
    // the room is in arena mode.
    const auto data = Parsed<BackendMatchUserData>(Ask(guest, 20, Request(guest)), 7);
    EXPECT_EQ(Stored(host, data.matchId).matchType, "FriendMatch");
}

TEST_F(Plugin, OpensAMatchAgainstABotByTheRoomsMode) {
    const struct {
        int mode;
        // The first text is what the room claims, the second what gets stored. An arena room that
        // names a boss match still stores a PvP match, so the claim does not override the mode.
        const char *named, *type;
    } cases[] = {{arenaMode, "BotMatch", "BotMatch"},
                 {arenaMode, "BossMatch", "PvPMatch"},
                 {friendMode, "PvPMatch", "FriendMatch"}};
    for (const auto& c : cases) {
        RoomUser& user = HostOf(c.mode, c.named);
        const auto data = Parsed<BackendMatchUserData>(Ask(user, 4, Request(user, bot)), 7);
        EXPECT_EQ(data.matchPlayerList.size(), 1u);
        // With a bot there is nobody to wait for, so the first choice fixes the decks at once.
        EXPECT_EQ(Ask(user, 7, DeckChoice{0}.ToObject()).code, 2);
        const BackendMatch stored = Stored(user, data.matchId);
        EXPECT_EQ(stored.matchType, c.type);
        // Name, tag and clan are joined to check them together. The name "Golem" is kept from the
        // request, while its tag "ABCDEFGH" and clan "Fakes" are dropped.
        EXPECT_EQ(stored.playerTwo.playerName + stored.playerTwo.playerTag + stored.playerTwo.clanName, "GolemBot");
    }
}

TEST_F(Plugin, OpensABossFightOnceTheBossIsReached) {
    RoomUser& user = HostOf(bossMode);
    // The same request that succeeds below is refused while the boss is not yet reached.
    EXPECT_EQ(Ask(user, 5, Request(user, bot)).code, 199);
    server.WithAccount(user.user.id, [](Call& call) {
        // Collects what the stage points bring on the way; the test has no use for it.
        BackendRewardResult untold;
        while (!IsReadyForBoss(call, call.Caller())) AddStagePoints(call, call.Caller(), 100, untold);
    });
    for (const int code : {5, 4}) {  // the second when the fight goes on in a room of its own
        const auto data = Parsed<BackendMatchUserData>(Ask(user, code, Request(user, bot)), 7);
        EXPECT_EQ(Stored(user, data.matchId).matchType, "BossMatch");
    }
}

TEST_F(Plugin, ABotTakesOverInANewMatchOnceTheOpponentIsGone) {
    RoomUser& host = HostOf(arenaMode);
    RoomUser& guest = Joiner(host);
    const std::string first = Begin(host, guest);
    host->Disconnect();
    EXPECT_EQ(Ask(guest, 6, bot).code, 199) << "the seat is still kept";
    // One second is the playerTtl set in HostOf. After it the host's seat is given up, and a bot
    // may take over.
    Pass(1);
    const Heard second = Ask(guest, 6, bot);
    EXPECT_EQ(second.code, 6);
    // Answered with the id of the new match, so the report no longer concerns the first. The guest
    // keeps its seat number and wins with a 2.
    EXPECT_EQ(Ask(guest, 3, FinishReport{2, 1}.ToObject()).text, second.text);
    EXPECT_EQ(Outcome(guest, first), "nothing");
    EXPECT_EQ(Outcome(guest, second.text), "MatchWon");
}

TEST_F(Plugin, AMatchThatGoesOnInAnotherRoomKeepsThePlayersSeed) {
    RoomUser& host = HostOf(arenaMode);
    RoomUser& guest = Joiner(host);
    Ask(host, 1, Request(host));
    const auto first = Parsed<BackendMatchUserData>(Ask(guest, 1, Request(guest)), 7);
    // The host is the first entry and the guest the second, as they entered the room.
    const int hostSeed = first.matchPlayerList[0].valueTwo.seed, guestSeed = first.matchPlayerList[1].valueTwo.seed;

    Take(host);
    // The host goes on alone in a room of its own, where a bot plays the former opponent.
    host->LeaveRoom();
    Settled(host)->CreateRoom("lobby", {.properties = {{RoomKeys::gameModeId, arenaMode}}});
    Settled(host);
    // The opponent's seed shows whether the duel is the same. With the guest's seed the new match
    // belongs to it and the host keeps its own seed; with one bit changed it is a different duel
    // with a new seed.
    for (const int botSeed : {guestSeed, guestSeed ^ 1}) {
        const std::string opponent = R"({"seed":)" + std::to_string(botSeed) + "}";
        const auto next = Parsed<BackendMatchUserData>(Ask(host, 4, Request(host, opponent)), 7);
        EXPECT_NE(next.matchId, first.matchId);
        EXPECT_EQ(AreOfSameDuel(next.matchId, first.matchId), botSeed == guestSeed);
        EXPECT_EQ(next.matchPlayerList[0].valueTwo.seed == hostSeed, botSeed == guestSeed);
    }
}

TEST_F(Plugin, AHostCanNeitherSpoilARankedMatchNorOpenItsRoomToOthers) {
    // The room claims the friend mode but lies in the lobby "Lobby_1", and the lobby decides: the
    // match is stored as PvP.
    RoomUser& host = Host({.properties = {{RoomKeys::gameModeId, friendMode}}}, "Lobby_1");
    RoomUser& guest = Joiner(host, "Lobby_1");
    EXPECT_EQ(Stored(guest, Begin(host, guest)).matchType, "PvPMatch");

    // Tries to reopen the room and then gives up a seat, yet a stranger searching that lobby still
    // does not get in.
    host->SetRoomOpen(true);
    host->LeaveRoom();
    RoomUser& third = Connected();
    third->JoinRandomRoom("Lobby_1", 2, "");
    EXPECT_FALSE(Settled(third)->IsInRoom());
}

TEST_F(Plugin, RefusesWhatNoHonestGameSends) {
    RoomUser& user = HostOf(arenaMode);
    const int hero = user.user.heroList[0].heroDefinitionId;
    // Besides the answer 199, the sender's account must be unchanged. The message prints the
    // position of the event in its list, as the codes repeat.
    const auto expectRefused = [&](RoomUser& sender,
                                   std::initializer_list<std::pair<int, std::optional<PlainObject>>> events) {
        const std::string before = sender.account.Document();
        for (const auto& event : events) {
            EXPECT_EQ(Ask(sender, event.first, event.second).code, 199) << &event - events.begin();
        }
        EXPECT_EQ(sender.account.Document(), before);
    };
    const RoomUser& other = Connected();
    // First come requests in another user's name, then one with a hero id the user did not name
    // before, missing or wrong content, and code 4 without a bot or with an unusable one.
    expectRefused(user, {{1, Request(other)},
                         {4, Request(other, bot)},
                         {22, Request(other)},
                         {1, MatchRequest{user.user.id, hero + 1}.ToObject()},
                         {1, std::nullopt},
                         {1, "a text"},
                         {4, Request(user)},
                         {4, Request(user, "no JSON")},
                         {4, Request(user, R"({"heroLevel":-1})")},
                         {7, DeckChoice{0}.ToObject()},  // these three need a match
                         {6, bot},
                         {3, FinishReport{1, 1}.ToObject()}});
    // These bytes were not sealed, so the envelope cannot be opened.
    user->RaiseEvent(1, engine::Bytes(32));
    Pass();
    EXPECT_EQ(Take(user).code, 199);

    RoomUser& guest = Joiner(user);
    // A bot is refused as long as a second player is in the room.
    expectRefused(user, {{4, Request(user, bot)}});
    Begin(user, guest);
    GiveSecondDeck(guest);
    // The second deck was given to the guest alone, so the host may not choose it. A report must
    // also hold a real number and be a report, not a text.
    expectRefused(user, {{7, DeckChoice{1}.ToObject()}, {3, FinishReport{1, NAN}.ToObject()}, {3, "1"}});
    expectRefused(guest, {{7, DeckChoice{3}.ToObject()}, {7, DeckChoice{-1}.ToObject()}});

    // Rooms that do not allow an ordinary ranked request: an unknown mode, the boss and clan
    // modes, and an arena room set up for an event.
    for (const auto& [mode, type] : {std::pair(99, ""), {bossMode, ""}, {clanMode, ""}, {arenaMode, "EventMatch"}}) {
        RoomUser& beginner = HostOf(mode, type);
        expectRefused(beginner, {{1, Request(beginner)}});
    }
}

// A closed match is deleted after a day, and its room may last longer.
TEST_F(Plugin, ACallAboutADeletedMatchEndsOnlyTheLinkOfItsSender) {
    RoomUser& user = HostOf(arenaMode);
    RoomUser& other = HostOf(arenaMode);
    Ask(user, 4, Request(user, bot));
    user->Call(124, "Handshake", {});
    Pass();
    user.account.Send(routes.abortMatch).Check();
    auto& clock = engine::The<engine::Clock>();
    // Moves the clock two days on in one step, beyond the day for which a closed match is kept.
    clock.SetUtcNow(clock.UtcNow() + engine::TimeSpan::FromDays(2));
    // Another room can still open a match after the jump.
    EXPECT_EQ(Ask(other, 4, Request(other, bot)).code, 7);

    // The sender's room still refers to the deleted match. The call costs the sender its place,
    // while the other user stays connected to a room.
    user->Call(124, "Handshake", {});
    Pass();
    EXPECT_FALSE(user->IsInRoom());
    EXPECT_TRUE(other->IsInRoom());
}

TEST_F(Plugin, PassesNoneOfItsCodesOn) {
    RoomUser& victim = HostOf(arenaMode);
    RoomUser& forger = Joiner(victim);
    for (const int code : {1, 2, 3, 4, 5, 6, 7, 20, 21, 22, 199, 18}) {
        // Properly sealed and aimed straight at the victim, so neither the seal nor the target
        // explains why an event is held back.
        forger->RaiseEvent(code, envelope.Seal("forged"), {.targetActors = {1}});
    }
    Pass();
    // Code 18 is not one of the plugin's own and arrives, which shows that the way to the victim
    // was open for the others too.
    EXPECT_THAT(victim.heard.events, ElementsAre(testing::Field(&sdk::RoomEvent::code, 18)));
}

}
}
