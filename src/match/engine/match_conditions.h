#pragma once

#include <functional>
#include <vector>

namespace quintara::match {

class MatchStateModel;
class PlayerModel;

using MatchCondition = std::function<bool()>;

// The conditions that `QntMatch` checks. All of a list must hold. They are checked in order, and the first that fails
// ends the check.
struct MatchConditionLists {
    std::vector<MatchCondition> tick;  // to run a tick
    std::vector<MatchCondition> turn;  // to begin a turn
    std::vector<MatchCondition> win;   // to end the match
};

// The last four concern online matches. In other matches they are always true, so all modes can use the same list.
namespace MatchConditions {

bool EnoughParticipantsAlive(const PlayerModel& players, int neededAliveCount = 2);
// Always false if `matchPhaseDrawTick` is below 1.
bool IsTimeOut(const MatchStateModel& state, int matchPhaseDrawTick);

bool IsGameUnpaused();
bool HasNoHashCodeMismatch();
bool IsFirstHandshakeReceived(const PlayerModel& players);  // from each remote human
// Whether no remote human is behind. Also starts or stops the synchronization observer, so call it only where the match
// waits for the answer.
bool ArePlayersInSync(const PlayerModel& players, const MatchStateModel& state);

}

// Whether developer tools may change the match. They may not if it began against a person, whose device computes the
// same match, and not in a replay, which shows what has happened.
bool CanDevelopersChange(const PlayerModel& players);

}
