/*
 * Runs whole searches on simulated devices and checks how they end: with a bot, another player, an
 * offline match or an error. A test adds players, starts a search on the device in use, lets
 * simulated time pass and reads what listeners have written into each player's record. Many
 * helpers ask the device that was used last, so the order of the Use calls decides whose buttons,
 * room and user a check is about. Tests that need fresh devices for each round create their own
 * set in place of the fixture.
 */
#include "pvp/matchmaking/searching_devices.h"

#include "app/context/application_signals.h"
#include "backend/request.h"
#include "backend/requests/social_requests.h"
#include "match/bots/bot_definition_service.h"
#include "match/engine/match_state_model.h"
#include "match/players/player_model.h"
#include "match/spells/owned_spell.h"
#include "meta/events/event_service.h"
#include "player/shared/clan.h"
#include "pvp/connection/photon_task.h"
#include "pvp/match/network_modules.h"
#include "pvp/matchmaking/local_controllers.h"
#include "social/friends/friend_service.h"

namespace quintara::pvp {
namespace {

using backend::GetRoomClient;
using player::LocalUser;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class Matchmaking : public testing::Test, public SearchingDevices {
protected:
    // Runs while the devices still exist, so exceptions from their shutdown are not counted. Only
    // exceptions fail a test here; the tests that must not log errors either check Errors()
    // themselves.
    ~Matchmaking() override { EXPECT_THAT(faults.Exceptions(), IsEmpty()); }

    // The player's device must be the one in use, because the service that knows the opponent is
    // taken from it. Zero hitpoints end the duel, and the second wait lasts until the completion
    // has reached the player's record.
    void WinAgainstBot(Searcher& player) {
        SecondsUntil([&] { return player.hasStarted; });
        Wait(2);
        GetService<match::PlayerService>()->GetOpponentOfLocalPlayer()->SetHitpoints(0);
        SecondsUntil([&] { return player.hasCompleted; });
    }

    // Each of the account's decks begins with another spell of the first one, so that it tells which one is played.
    void GiveSeveralDecks(Searcher& player) {
        Use(player);
        Cheat("unlockFeature", {"MULTI_DECKS"});
        server->WithAccount(player.accountId, [](server::Call& call) {
            for (backend::BackendHero& hero : call.Caller().heroes) {
                // Deck 0 swaps slot 0 with itself and stays as it is, deck 1 swaps slots 0 and 1,
                // deck 2 swaps slots 0 and 2. With equal decks, deck n then begins with spell n of
                // the first. A hero with more decks than slots would make at() throw.
                for (int deck = 0; auto& slots : hero.spellTree.spellDecks) {
                    std::swap(slots.spellSlotDefinitionIds.at(0), slots.spellSlotDefinitionIds.at(deck++));
                }
            }
        });
    }
    static std::vector<int> FirstSpells(const Searcher& player) {
        std::vector<int> spells;
        for (const auto& participant : player.participants) {
            // Gives one id for each participant, in the order of the participants, and an empty
            // list before the match is configured. The decks must not be empty, as the first card
            // is read unchecked.
            spells.push_back((*participant->PlayerProfile().Deck().begin())->SpellDefinition()->Id());
        }
        return spells;
    }

    // Joins the room like a game, but never asks for the match.
    void JoinWithoutAWord(Searcher& guest) {
        Use(guest);
        GetRoomClient().Connect(app::GameVersion::PhotonVersion());
        // The condition is evaluated once a frame, so the join is tried again until the connection
        // is ready and a room is open. The guest's device stays in use afterwards.
        SecondsUntil([] {
            GetRoomClient().JoinRandomRoom("Lobby_1", 2, "");
            return GetRoomClient().IsInRoom();
        });
    }

    // Looks for remains of a search on three sides: the client's own state, the match stored in
    // the account, and rooms on the server that could still take the player in.
    void ExpectNothingLeft(Searcher& player) {
        Use(player);
        Wait(1.5);  // seats are kept for a second
        EXPECT_FALSE(IsSearching() || PhotonTask::IsAnyRunning() || player.found);
        EXPECT_EQ(GetRoomClient().State(), sdk::EClientState::Disconnected);
        EXPECT_EQ(AccountOf(player).playing.openMatchId, "");
        EXPECT_THAT(player.device.popups, IsEmpty());
        // If no rejoin can be started, there is no more to check. Otherwise the client connects
        // again and must not land in its former room.
        if (!GetRoomClient().Rejoin()) return;
        SecondsUntil([] { return GetRoomClient().IsConnectedAndReady(); });
        EXPECT_FALSE(GetRoomClient().IsInRoom());
        // A random join would enter a room that the search had left open in the lobby, so staying
        // outside shows that there is none.
        GetRoomClient().JoinRandomRoom("Lobby_1", 2, "");
        Wait(0.3);
        EXPECT_FALSE(GetRoomClient().IsInRoom());
        GetRoomClient().Disconnect();
        Frames(2);
    }

    const app::RunFaults faults;
};

class MatchmakingInRole : public Matchmaking, public testing::WithParamInterface<Role> {};
// The first argument is empty, so the tests have no prefix, and the role's name replaces the index
// at the end of their names.
INSTANTIATE_TEST_SUITE_P(, MatchmakingInRole, testing::Values(Role::NONE, Role::MASTER, Role::CLIENT),
                         [](const auto& row) { return engine::EnumName(row.param); });

// A moment of the search that can be recognized from outside, by a button, the room client or the
// player's record. The conditions are plain function pointers without captures, and those that
// ignore the player ask the device in use.
const struct SearchPhase {
    const char* name;
    bool (*isReached)(const Searcher&);
} searchPhases[] = {
    {"Connecting", [](const Searcher&) { return true; }},
    {"InRoom", [](const Searcher&) { return GetRoomClient().IsInRoom(); }},
    {"RoomFull", [](const Searcher&) { return !SearchingDevices::FindButton("Cancel"); }},
    {"Found", [](const Searcher& player) { return player.found.has_value(); }},
    {"DeckChoice", [](const Searcher&) { return SearchingDevices::FindButton("Confirm") != nullptr; }},
    {"DeckSent", [](const Searcher& player) { return player.found && PhotonTask::IsAnyRunning(); }},
    {"Loading", [](const Searcher& player) { return !player.participants.empty(); }},
};
// GoogleTest finds this overload by the argument's type. Without it, a phase would be printed as
// raw bytes, which contain pointers.
void PrintTo(const SearchPhase& phase, std::ostream* out) { *out << phase.name; }

// Combines the seven phases with both ways to break the link, which makes 14 cases; true stands
// for a cut link.
class MatchmakingWithBadLink : public Matchmaking, public testing::WithParamInterface<std::tuple<SearchPhase, bool>> {};
INSTANTIATE_TEST_SUITE_P(, MatchmakingWithBadLink, testing::Combine(testing::ValuesIn(searchPhases), testing::Bool()),
                         [](const auto& row) {
                             // Joins phase and kind of break, so that the pair of InRoom and true
                             // is listed as InRoomCut.
                             return std::get<0>(row.param).name +
                                    std::string(std::get<1>(row.param) ? "Cut" : "Stalled");
                         });

TEST_F(Matchmaking, ALoneBeginnerGetsABotWithinSecondsAndIsPaid) {
    Searcher& ann = AddPlayer();
    ui::OpenDialog<DefaultMatchmakingDialog>();
    EXPECT_LT(SecondsUntil([&] { return ann.found.has_value(); }), 4);
    // A bot in a mode that is not offline shows that the match came from a regular search and not
    // from the fallback for a lost connection.
    EXPECT_TRUE(ann.found->botConfig && !IsOfflineMode(*ann.found->gameMode));
    EXPECT_LT(SecondsUntil([&] { return ann.hasStarted; }), 5);
    WinAgainstBot(ann);

    EXPECT_THAT(ann.requests, Contains(EndsWith("reward/match")));
    EXPECT_GT(LocalUser().ActiveHero().elo, 0);
    EXPECT_EQ(AccountOf(ann).playing.openMatchId, "");
    EXPECT_THAT(faults.Errors(), IsEmpty());
}

// Both rounds share one server. In the first, the player is the only one there and gets a bot in
// under 4 seconds. In the second, the player of the first round is there too, and the search lasts
// at least 5.
TEST_F(Matchmaking, AboveRankOneOnlyPlayersWhoAreNotAloneWaitForOthers) {
    for (const bool isAlone : {true, false}) {
        Searcher& player = AddPlayer(2);
        ui::OpenDialog<DefaultMatchmakingDialog>();
        const double seconds = SecondsUntil([&] { return player.found.has_value(); });
        // Lt and Ge yield different types, so one branch is turned into a Matcher<double> to give
        // the conditional a common type.
        EXPECT_THAT(seconds, isAlone ? testing::Matcher<double>(testing::Lt(4)) : testing::Ge(5));
        EXPECT_TRUE(player.found->botConfig && !IsOfflineMode(*player.found->gameMode));
    }
}

TEST_F(Matchmaking, AboveRankOneABotComesWhenTheTimeOfTheRoleIsOver) {
    for (const auto& [role, least] : {std::pair(Role::MASTER, 5), {Role::CLIENT, 10}}) {
        Searcher& player = AddPlayer(2);
        SearchRanked(player, role);
        // The clock stops when the player sits in a room and can no longer cancel, which comes
        // before the match is reported. The master must hold out for 5 seconds and the client for
        // 10, and both must be done after 11.
        const double seconds = SecondsUntil([] { return GetRoomClient().IsInRoom() && !FindButton("Cancel"); });
        EXPECT_THAT(seconds, testing::AllOf(testing::Ge(least), testing::Le(11)));
        SecondsUntil([&] { return player.found.has_value(); });
        EXPECT_TRUE(player.found->botConfig && !IsOfflineMode(*player.found->gameMode));
    }
}

TEST_F(Matchmaking, TwoPlayersFindEachOtherAndPlayTheDecksThatTheyChoose) {
    Searcher &ann = AddPlayer(2), &bob = AddPlayer(2);
    GiveSeveralDecks(ann);
    GiveSeveralDecks(bob);
    SearchRanked(ann, Role::MASTER);
    SearchRanked(bob, Role::CLIENT);

    Use(ann);
    Tap("Deck 2");
    // The Confirm button stands in the column of the chosen deck, so equal x positions show that
    // the tap has selected it.
    EXPECT_EQ(FindButton("Confirm")->GetTransform().Position().x, FindButton("Deck 2")->GetTransform().Position().x);
    Tap("Confirm");
    Use(bob);
    Tap("Deck 3");  // and lets the countdown confirm it
    Wait(8);
    // Ann has confirmed, but her match must not be set up while Bob can still choose. His
    // countdown has to run out and both matches have to start between 8 and 15 seconds after his
    // tap.
    EXPECT_THAT(ann.participants, IsEmpty());
    EXPECT_LT(SecondsUntil([&] { return ann.hasStarted && bob.hasStarted; }), 7);

    // Bob's device is in use, so this is his first deck, the one that the swaps have left
    // unchanged. Its slot 1 holds the spell that Deck 2 begins with, and its slot 2 that of Deck
    // 3, so the expected first spells are those of slots 1 and 2.
    const auto& usualDeck = *LocalUser().ActiveHero().DeckStorage().GetSpellDeck(0);
    const auto spellAt = [&](int slot) { return usualDeck.GetActiveSpell(slot)->SpellDefinition()->Id(); };
    for (Searcher& player : players) {
        EXPECT_FALSE(player.found->botConfig);
        EXPECT_THAT(FirstSpells(player), ElementsAre(spellAt(1), spellAt(2)));
        // Ann opened the room, and she must come first on both devices; otherwise the two would
        // set up different matches.
        EXPECT_EQ(player.participants[0]->PlayerProfile().PlayerTag(), ann.tag);
    }
    // Indexes start at 0, so Deck 3 is index 2. The countdown must also have made it Bob's active
    // deck, not just sent it.
    EXPECT_EQ(LocalUser().ActiveHero().ActiveDeck().DeckIndex(), 2);
    EXPECT_EQ(AccountOf(ann).playing.openMatchId, AccountOf(bob).playing.openMatchId);
    EXPECT_THAT(faults.Errors(), IsEmpty());
}

// In the first round the link is gone before the search, which leads to an offline match. In the
// second it breaks between the choice of the deck and its confirmation, when an online match has
// been found, and that match keeps its mode.
TEST_F(Matchmaking, WithoutAConnectionTheChosenDeckIsPlayedAndConfirmedOnlyOnce) {
    for (const bool isLostBeforeTheSearch : {true, false}) {
        Searcher& ann = AddPlayer();
        GiveSeveralDecks(ann);
        const player::HeroDeckStorage& decks = LocalUser().ActiveHero().DeckStorage();
        // Copied before the second deck is changed and the search alters the active one, so that
        // the comparison at the end has a fixed reference.
        const match::SpellCardDeck first = decks.ActiveDeck().GetCardDeck();
        // Puts the second spell of the active deck at the front of Deck 2 on the client as well.
        // The card played first must therefore equal card 1 of the copy.
        decks.GetSpellDeck(1)->AssignSpellToSlot(0, *decks.ActiveDeck().GetActiveSpell(1));
        int configured = 0;
        GetSignal<match::ConfigureMatchSignal>().AddListener([&](const auto&, const auto&) { ++configured; });
        if (isLostBeforeTheSearch) ann.Links().Cut();
        ui::OpenDialog<DefaultMatchmakingDialog>();

        Tap("Deck 2");
        ann.Links().Cut();
        // The button is looked up once, as a search for it after the first click could return
        // null. Both clicks fall into the same frame, and the second must not configure the match
        // again.
        const engine::Button& confirm = *FindButton("Confirm");
        confirm.OnClick();
        confirm.OnClick();
        SecondsUntil([&] { return ann.hasStarted; });
        EXPECT_EQ(configured, 1);
        EXPECT_EQ(IsOfflineMode(*ann.found->gameMode), isLostBeforeTheSearch);
        EXPECT_EQ(ann.participants[0]->PlayerProfile().Deck().GetCard(0)->SpellDefinition(),
                  first.GetCard(1)->SpellDefinition());
    }
}

TEST_F(Matchmaking, ABossFightStartsAtOnceAndIsSettled) {
    Searcher& ann = AddPlayer();
    Cheat("unlockBossStage");
    // Read before the fight, because the win moves the account on to another area, which is
    // checked at the end.
    const int area = LocalUser().areaDefinitionId.Value();
    Search(Mode(Modes().bossGameMode, EMatchTypes::BossMatch), std::make_shared<AreaBossMatchmakingController>());
    EXPECT_LT(SecondsUntil([&] { return ann.found.has_value(); }), 2);
    EXPECT_EQ(ann.found->botConfig->botDefinition, player::Database().GetAreaDefinition(area)->areaBoss);
    WinAgainstBot(ann);

    EXPECT_THAT(ann.requests, Contains(EndsWith("reward/match")));
    EXPECT_NE(AccountOf(ann).progress.areaId, area);
    EXPECT_THAT(faults.Errors(), IsEmpty());
}

TEST_F(Matchmaking, AStrongBotIsOnlyOfferedAndTheSearchGoesOn) {
    Searcher& ann = AddPlayer(6, true);
    ui::OpenDialog<DefaultMatchmakingDialog>();
    EXPECT_LT(SecondsUntil([] { return FindButton("Fight") != nullptr; }), 4);
    // Nothing else may end the search while the offer stands: after 25 more seconds there is still
    // no match, and the player can still cancel.
    Wait(25);
    EXPECT_TRUE(!ann.found && FindButton("Cancel"));

    // The back key still counts in the pause between the two searches.
    Tap("Fight");
    Wait(0.35);
    GetSignal<app::BackButtonPressedSignal>().Dispatch();
    ExpectNothingLeft(ann);

    // This time the offer is accepted without interruption, which shows that the cancelled attempt
    // has left nothing behind that blocks the next one.
    ui::OpenDialog<DefaultMatchmakingDialog>();
    Tap("Fight");
    EXPECT_LT(SecondsUntil([&] { return ann.found.has_value(); }), 5);
    EXPECT_TRUE(ann.found->botConfig->isStrongBot && !IsOfflineMode(*ann.found->gameMode));
}

// Each round lets the search run one frame longer than the round before and then cancels it, until
// a round finds that the Cancel button is gone. A failure stops the loop, and the trace names the
// frame.
TEST_P(MatchmakingInRole, CancellingWorksInEveryFrameInWhichItIsOffered) {
    Searcher& ann = AddPlayer(2);
    // The delay is longer than a frame of 0.05 seconds, so answers arrive in later frames and the
    // loop can also cancel between a request and its answer.
    ann.Links().SetDelay(0.06);
    int frame = 0;
    for (; !HasFailure(); ++frame) {
        SCOPED_TRACE("frame " + std::to_string(frame));
        engine::The<engine::Random>().Seed(3);  // the same time budget each time
        SearchRanked(ann, GetParam());
        Frames(frame, 0.05);
        if (!FindButton("Cancel")) break;
        // Even frames use the back key and odd ones the button, so both ways are spread over the
        // whole search.
        frame % 2 ? FindButton("Cancel")->OnClick() : GetSignal<app::BackButtonPressedSignal>().Dispatch();
        EXPECT_LT(SecondsUntil([] { return !IsSearching(); }), 0.5);
        ExpectNothingLeft(ann);
    }
    // Guards against a loop that ends too early to prove something: with 6 as the least value,
    // frames 0 to 5 have been cancelled.
    EXPECT_GT(frame, 5);
    // The round that left the loop was not cancelled, so its search is still running and has to
    // end in a match; otherwise the wait throws.
    SecondsUntil([&] { return ann.found.has_value(); });
}

// The other player may be on the way into the room, or sit in it already.
TEST(MatchmakingAtTheMeeting, CancellingLeavesNobodyWaitingAndNoMatchOpen) {
    for (const Role quitter : {Role::MASTER, Role::CLIENT}) {
        for (int frame = 0; !HasFailure(); ++frame) {
            SCOPED_TRACE(engine::EnumName(quitter) + " in frame " + std::to_string(frame));
            // Created anew for each frame, so that no room, account or open match of the last
            // round can affect the next.
            SearchingDevices devices;
            Searcher &host = devices.AddPlayer(2), &guest = devices.AddPlayer(2);
            // At more than two frames for each delivery, the steps of the meeting are drawn out,
            // and the rounds can hit the moments between them.
            for (Searcher& player : devices.players) player.Links().SetDelay(0.11);
            devices.SearchRanked(host, Role::MASTER);
            devices.Wait(1.5);
            devices.SearchRanked(guest, Role::CLIENT);
            devices.Wait(0.25);  // until it is about to join
            devices.Frames(frame, 0.05);
            Searcher &leaving = quitter == Role::MASTER ? host : guest, &staying = &leaving == &host ? guest : host;
            devices.Use(leaving);
            if (!devices.FindButton("Cancel")) {
                // Cancel has to be offered in at least frames 0 to 2 of the meeting. Its absence
                // afterwards means that the two are paired, and the rounds for this quitter are
                // over.
                EXPECT_GT(frame, 2);
                break;
            }
            devices.FindButton("Cancel")->OnClick();
            // The one who stays must not wait for the player who left, but get a bot in an online
            // match. The wait throws after a minute if nothing is found.
            devices.SecondsUntil([&] { return staying.found.has_value(); });
            EXPECT_FALSE(devices.IsSearching() || leaving.found);
            EXPECT_EQ(devices.AccountOf(leaving).playing.openMatchId, "");
            EXPECT_TRUE(staying.found->botConfig && !IsOfflineMode(*staying.found->gameMode));
        }
    }
}

// Whenever the link of one player breaks, each of the two ends up in a running match.
TEST_P(MatchmakingWithBadLink, NeverHangs) {
    const SearchPhase phase = std::get<0>(GetParam());
    Searcher &ann = AddPlayer(2), &bob = AddPlayer(2);
    for (Searcher& player : players) GiveSeveralDecks(player);
    SearchRanked(ann, Role::MASTER);
    SearchRanked(bob, Role::CLIENT);
    // The phase conditions ask the device in use, and after the searches were started that would
    // be Bob's.
    Use(ann);
    SecondsUntil([&] { return phase.isReached(ann); });
    std::get<1>(GetParam()) ? ann.Links().Cut() : ann.Links().Stall();

    // A player who hangs makes this wait throw after a minute, so the test fails instead of
    // running forever.
    SecondsUntil([&] { return ann.hasStarted && bob.hasStarted; });
    Wait(15);
    for (Searcher& player : players) {
        Use(player);
        // Having started is not enough, as a match can freeze later. The turn is read twice, one
        // second apart, and must have grown unless the match is already over.
        const int turn = GetModel<match::MatchStateModel>()->currentTurn;
        Wait(1);
        EXPECT_TRUE(GetModel<match::MatchStateModel>()->currentTurn > turn || player.hasCompleted);
        EXPECT_THAT(player.device.popups, IsEmpty());
    }
}

TEST_F(Matchmaking, ADebtOrAFailureWithoutOfflineTicketsShowsAnErrorAndClosesTheDialog) {
    Searcher& ann = AddPlayer();
    LocalUser().hardCurrency.SetAmount(-1);
    ui::OpenDialog<DefaultMatchmakingDialog>();
    // No frame has run since the dialog was opened, so the refusal must come at once and before a
    // connection is tried.
    EXPECT_FALSE(IsSearching() || PhotonTask::IsAnyRunning());
    EXPECT_EQ(ann.device.popups.size(), 1u);

    LocalUser().hardCurrency.SetAmount(0);
    // Takes away the offline match that a search without a connection can otherwise end in, so
    // that the error is the only way out.
    LocalUser().offlineMatchTickets = LocalUser().daysSinceLastOfflineMatch = 0;
    ann.Links().Stall();
    ui::OpenDialog<DefaultMatchmakingDialog>();
    SecondsUntil([] { return !IsSearching(); });
    // The list keeps the popup of the debt, so the failed search has added exactly one.
    EXPECT_EQ(ann.device.popups.size(), 2u);
    EXPECT_FALSE(ann.found);
}

TEST_F(Matchmaking, ASearchWithoutAccessToTheAccountEndsAndTellsWhy) {
    Searcher& ann = AddPlayer();
    server->ForgetDevices(LocalUser().playerTag);
    ui::OpenDialog<DefaultMatchmakingDialog>();
    SecondsUntil([] { return !IsSearching(); });
    // Gives late or repeated errors time to appear, since the check below demands exactly one
    // popup.
    Wait(8);
    EXPECT_THAT(ann.device.popups, ElementsAre("ErrorService-Error-259"));
    EXPECT_FALSE(ann.found);
}

// The next duel would close the last one, whose end the request tells. Other requests can be repeated after the duel.
TEST_F(Matchmaking, ASearchEndsIfTheRequestAboutTheLastDuelFails) {
    // Tells whether a search finds a match while an earlier request is still on its way. No frame
    // runs between setting the delay and outage and taking them back, so they apply to this
    // request alone and the search has a working network.
    const auto findsMatchAfter = [&](const auto& route, bool isServerDown) {
        Searcher& ann = AddPlayer();
        ann.device.network->delay = 3;
        ann.device.network->isDown = isServerDown;
        backend::Send(route);
        ann.device.network->delay = 0;
        ann.device.network->isDown = false;
        ui::OpenDialog<DefaultMatchmakingDialog>();
        SecondsUntil([&] { return ann.found || !IsSearching(); });
        return ann.found.has_value();
    };
    EXPECT_FALSE(findsMatchAfter(backend::routes.matchLeft, true));
    EXPECT_TRUE(findsMatchAfter(backend::routes.matchLeft, false));
    EXPECT_TRUE(findsMatchAfter(backend::routes.collectIdleReward, true));
}

// A new account whose ranked search has no link can end up in an offline match. A search for a
// friend has no such substitute and has to report the failure.
TEST_F(Matchmaking, AFailedSearchForAFriendShowsAnErrorAndNoBot) {
    Searcher& ann = AddPlayer();
    ann.Links().Stall();
    Search(Mode(Modes().friendGameMode, EMatchTypes::FriendMatch),
           std::make_shared<FriendMatchmakingController>(std::vector<std::string>{"BOB"}));
    SecondsUntil([] { return !IsSearching(); });
    EXPECT_EQ(ann.device.popups.size(), 1u);
    EXPECT_FALSE(ann.found);
}

TEST_F(Matchmaking, AGivenBotNeedsNoConnection) {
    Searcher& ann = AddPlayer();
    const auto bot = GetService<match::BotDefintionService>()->CreateBotConfig(player::UserProfile(LocalUser()), 0);
    Search(Mode(Modes().pvpGameMode, EMatchTypes::BotMatch), std::make_shared<BotMatchmakingController>(bot));
    // Already true before the first frame: the controller holds its bot from the start, so there
    // is no search to cancel. The room client is still unconnected once the match has started.
    EXPECT_FALSE(FindButton("Cancel"));
    SecondsUntil([&] { return ann.hasStarted; });
    EXPECT_EQ(ann.found->botConfig, bot);
    EXPECT_FALSE(GetRoomClient().IsConnected());
}

TEST_F(Matchmaking, OfTwoFriendsWhoChallengeEachOtherTheOneWithTheLowerTagOpensTheRoomWhoeverElseSearches) {
    for (int i = 0; i < 3; ++i) AddPlayer();
    // Sorting a list relinks its nodes, so the references held by the listeners stay valid.
    // Afterwards Bob has the lowest tag, Ann the middle one and Carl the highest.
    players.sort([](const Searcher& a, const Searcher& b) { return a.tag < b.tag; });
    Searcher &bob = players.front(), &ann = *std::next(players.begin()), &carl = players.back();
    for (Searcher* other : {&bob, &carl}) {
        Use(*other);
        // The token is read while the other's device is in use, because the request that Ann sends
        // next needs the token of the friend she adds.
        const std::string token = LocalUser().friendToken;
        GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(
            std::make_shared<player::FriendMatchmakingPlayerStatus>(other == &bob ? ann.tag : ""));
        Use(ann);
        Await(backend::AddFriendBackendRequest::SendRequest(other->tag, token, false));
    }
    // Both statuses must have reached Ann's device before she searches, as she is to decide with
    // Bob's challenge and Carl's search in view.
    SecondsUntil([] {
        using enum player::EPlayerStatus;
        return GetService<social::FriendService>()->GetFriendsWithStatus(FRIEND_MATCHMAKING).size() == 2;
    });
    // Ann's tag is higher than Bob's, so it is his part to open the room. He never starts a search
    // here, and she has to keep looking instead of opening one herself.
    Search(Mode(Modes().friendGameMode, EMatchTypes::FriendMatch),
           std::make_shared<FriendMatchmakingController>(std::vector{bob.tag}));
    Wait(4);  // by chance alone, a player who finds nobody has opened a room by now
    EXPECT_FALSE(GetRoomClient().IsInRoom());
}

TEST_F(Matchmaking, ClosingTheDialogFromOutsideEndsItsSearch) {
    Searcher& ann = AddPlayer(2);
    SearchRanked(ann, Role::MASTER);
    SecondsUntil([] { return GetRoomClient().IsInRoom(); });
    GetSignal<ui::CloseAllDialogsSignal>().Dispatch();
    // A ranked search has settled on a bot after 11 seconds at the latest, so one that had
    // outlived its dialog would show a match by now.
    Wait(12);
    ExpectNothingLeft(ann);
}

TEST_F(Matchmaking, AnOpponentWhoNeverAsksForTheMatchDoesNotTrapThePlayer) {
    Searcher &ann = AddPlayer(2), &guest = AddPlayer();
    SearchRanked(ann, Role::MASTER);
    JoinWithoutAWord(guest);
    // The helper has left the guest's device in use. The time is counted from the guest's arrival,
    // and the search gives up on the silent opponent after 15 to 17 seconds with an offline match.
    Use(ann);
    EXPECT_NEAR(SecondsUntil([&] { return ann.found.has_value(); }), 16, 1);
    EXPECT_TRUE(IsOfflineMode(*ann.found->gameMode));
}

TEST_F(Matchmaking, WhenTheOpponentLeavesTheRoomTheSearchGoesOnInAnother) {
    for (const bool isWeak : {false, true}) {
        Searcher &player = AddPlayer(6, isWeak), &guest = AddPlayer();
        SearchRanked(player, Role::MASTER);
        JoinWithoutAWord(guest);
        // Acts on the guest, whose device is still in use after joining.
        GetRoomClient().Disconnect();
        Use(player);
        Wait(0.2);
        // The room was full, so cancelling is not possible yet right after the guest has left.
        // Within the next 3 seconds the strong hero gets a bot, while the weak one is back in a
        // search with an offer and a Cancel button.
        EXPECT_FALSE(FindButton("Cancel"));
        Wait(3);
        if (isWeak) {
            EXPECT_TRUE(FindButton("Fight"));
            Tap("Cancel");
            ExpectNothingLeft(player);
        } else {
            // An assertion that ends the test, because the next line reads the match.
            ASSERT_TRUE(player.found);
            EXPECT_TRUE(player.found->botConfig && !IsOfflineMode(*player.found->gameMode));
        }
    }
}

TEST(MatchmakingVariants, FriendsClanMatesAndEventPlayersMeetAndNeverGetABot) {
    using D = SearchingDevices;
    // Each entry starts its search on the device in use. The number tells the two players apart
    // and matters for the event alone: player 0 is the master with level 1, player 1 the client
    // with level 3.
    const struct {
        const char* kind;
        void (*search)(const std::string& otherTag, int number);
    } kinds[] = {
        {"friends",
         [](const std::string& otherTag, int) {
             D::Search(D::Mode(D::Modes().friendGameMode, EMatchTypes::FriendMatch),
                       std::make_shared<FriendMatchmakingController>(std::vector{otherTag}));
         }},
        {"clan",
         [](const std::string& otherTag, int) {
             // Each player gets a clan object of their own, so the two can only be matched by the
             // tag. Its apostrophe has to survive being written into the room query.
             LocalUser().clan = std::make_shared<player::Clan>(player::Clan{.tag = "O'Clan"});
             D::Search(D::Mode(D::Modes().clanGameMode, EMatchTypes::ClanTrainingMatch),
                       std::make_shared<ClanMatchmakingController>(std::vector{otherTag}));
         }},
        {"event, two levels apart",
         [](const std::string&, int number) {
             const auto events = GetService<meta::EventService>();
             events->CreateOrUpdateEvent(events->RegisterCompleteUpdate(), {"1", "cup", "Endgame", 600, 0, 600, true});
             D::Search(D::Mode(D::Modes().gameModeDefinitions.back(), EMatchTypes::EventMatch),
                       std::make_shared<InRole<GameEventPvpMatchmakingController>>(number ? Role::CLIENT : Role::MASTER,
                                                                                   1 + 2 * number, "cup"));
         }},
    };
    for (const auto& [kind, search] : kinds) {
        SCOPED_TRACE(kind);
        SearchingDevices devices;
        Searcher* pair[] = {&devices.AddPlayer(), &devices.AddPlayer()};
        for (int number = 0; number < 2; ++number) {
            devices.Use(*pair[number]);
            for (const char* feature : {"CLANS", "EVENTS"}) devices.Cheat("unlockFeature", {feature});
            search(pair[1 - number]->tag, number);
            // The first player waits alone for 20 seconds, well beyond the 11 after which a ranked
            // search has settled on a bot, and must still have found nothing.
            if (number == 0) devices.Wait(20);
            EXPECT_FALSE(pair[0]->found);
        }
        devices.SecondsUntil([&] { return pair[0]->hasStarted && pair[1]->hasStarted; });
        for (const Searcher* player : pair)
            EXPECT_TRUE(player->found->players.size() == 2 && !player->found->botConfig);
    }
}

}
}
