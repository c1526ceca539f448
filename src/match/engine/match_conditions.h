#pragma once

#include <functional>
#include <vector>

namespace quintara::match {

class MatchStateModel;
class PlayerModel;

using MatchCondition = std::function<bool()>;

// What the match driver asks: all of a list must hold, in this order, and none is asked once the answer is known.
struct MatchConditionLists {
    std::vector<MatchCondition> tick;  // to go on at all
    std::vector<MatchCondition> turn;  // to begin a new turn
    std::vector<MatchCondition> win;   // the match is over
};

// The last four are about a match over the network. They hold when there is none, so that one list serves all matches.
namespace MatchConditions {

bool EnoughParticipantsAlive(const PlayerModel& players, int neededAliveCount = 2);
bool IsTimeOut(const MatchStateModel& state, int matchPhaseDrawTick);  // never for a tick below 1

bool IsGameUnpaused();
bool HasNoHashCodeMismatch();
bool IsFirstHandshakeReceived(const PlayerModel& players);  // from each remote human
// No remote human is behind. While one is, the synchronization observer counts: to be asked only where the match waits.
bool ArePlayersInSync(const PlayerModel& players, const MatchStateModel& state);

}

}
