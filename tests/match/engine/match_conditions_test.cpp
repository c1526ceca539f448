/*
 * Checks when a match has to wait for its players and when developers may change it. NetworkMatch
 * stands in for the network and is its own observer, so a test sees in isWaiting whether the check
 * for synchronous players started or stopped the waiting. Each case sets up a match of its own,
 * because the checks read the bound models and services.
 */
#include "match/engine/match_conditions.h"

#include <gtest/gtest.h>

#include "match/engine/match_service.h"
#include "match/records/replay_source.h"
#include "match/test_match.h"

namespace quintara::match {
namespace {

class NetworkMatch : public MatchService, public ISynchronizationObserver {
public:
    bool IsPvPMatch() const override { return true; }
    bool IsConnected() const override { return isConnected; }
    bool IsPaused() const override { return false; }
    // The getter is const, but the observer has to record calls. The cast is valid because the
    // tests create the object as non-const.
    ISynchronizationObserver* GetSynchronizationObserver() const override { return const_cast<NetworkMatch*>(this); }
    void Start(bool) override { isWaiting = true; }
    void Stop() override { isWaiting = false; }

    bool isConnected = true;
    bool isWaiting = false;
};

TEST(MatchConditions, AMatchWaitsForRemoteHumansWhoAreBehind) {
    // A remote human has to have reached the local turn: 4 against 3 waits, 4 against 4 does not.
    // Once isSynching is set, a lead of one turn is not yet enough to go on. A lost connection
    // makes the match wait even at equal turns, while killed players and bots are not waited for.
    const struct {
        int localTurn, remoteTurn;
        bool isSynching, isConnected, isKilled;
        EPlayerTypes type;
        bool isInSync;
    } cases[] = {
        {4, 4, false, true, false, EPlayerTypes::Human, true},
        {4, 3, false, true, false, EPlayerTypes::Human, false},
        {4, 5, false, true, false, EPlayerTypes::Human, true},
        {4, 5, true, true, false, EPlayerTypes::Human, false},  // has only just got there
        {4, 4, false, false, false, EPlayerTypes::Human, false},
        {4, 3, false, true, true, EPlayerTypes::Human, true},
        {4, 3, false, true, false, EPlayerTypes::Bot, true},
    };
    for (const auto& c : cases) {
        TestMatch match;
        match.Setup();
        const auto& players = *core::GlobalContext::GetModel<PlayerModel>();
        EXPECT_TRUE(MatchConditions::ArePlayersInSync(players, *match.state));  // not over the network
        EXPECT_TRUE(MatchConditions::IsFirstHandshakeReceived(players));

        const auto service = std::make_shared<NetworkMatch>();
        BindService<MatchService>(service);
        service->isConnected = c.isConnected;
        match.state->isSynching = c.isSynching;
        match.players[0]->reportedTurn = c.localTurn;
        match.players[1]->reportedTurn = c.remoteTurn;
        match.players[1]->playerType = c.type;
        // The argument tells whether it was suicide, so false still kills the player.
        if (c.isKilled) match.players[1]->SetKilled(false);
        EXPECT_EQ(MatchConditions::ArePlayersInSync(players, *match.state), c.isInSync);
        // ArePlayersInSync does more than answer: it also starts the waiting of the observer when
        // players are behind.
        EXPECT_EQ(service->isWaiting, !c.isInSync);

        EXPECT_EQ(MatchConditions::IsFirstHandshakeReceived(players), c.type == EPlayerTypes::Bot);
        // One reported hash counts as the handshake, whatever its value.
        match.players[1]->reportedGameHashes.push_back(1);
        EXPECT_TRUE(MatchConditions::IsFirstHandshakeReceived(players));
    }
}

struct WatchedMatch : IGameModule, IReplaySource {
    const MatchReplay* Replay() const override { return nullptr; }
};

TEST(CanDevelopersChange, MatchesThatBeganAgainstABot) {
    for (const EPlayerTypes opponent : {EPlayerTypes::Bot, EPlayerTypes::Human}) {
        TestMatch match;
        // Set before Setup, so this is the type the match begins with. The change after Setup must
        // not turn a match against a human into one that developers may change.
        match.second->profile.playerType = opponent;
        match.Setup();
        match.players[1]->playerType = EPlayerTypes::Bot;  // it may have taken over
        const auto& players = *core::GlobalContext::GetModel<PlayerModel>();
        EXPECT_EQ(CanDevelopersChange(players), opponent == EPlayerTypes::Bot);

        auto& mode = match.configuration->gameMode;
        // The old modules are taken over before the mode is replaced. A replay source forbids
        // changes by its mere presence, even though its replay is null.
        mode = GameModeBuilder(7, EMatchTypes::BotMatch).With(*mode).With(std::make_shared<WatchedMatch>()).Build();
        EXPECT_FALSE(CanDevelopersChange(players));
    }
}

}
}
