#pragma once

#include "engine/promise.h"
#include "match/modes/game_mode.h"

namespace quintara::player {
class MatchReward;
}

// Modules that ask the backend for the rewards of a match. Each dispatches `MatchCompletedSignal` once. If the request
// fails, the error popup appears and the match completes without a reward, so that the player can leave.
namespace quintara::match {

// Ways to complete a match, for these modules.
void CompleteMatch(const MatchResultVO& result, const std::shared_ptr<player::MatchReward>& reward);
void CompleteMatchAfter(const engine::Promise<std::shared_ptr<player::MatchReward>>& request,
                        const MatchResultVO& result);
void CompleteOfflineMatch(const MatchResultVO& result, EMatchTypes matchType, const std::string& matchId);
// For attacks that have not defeated the boss. The report of an offline match already tells the damage.
void CompleteBossAttack(const MatchResultVO& result, bool isOffline);

// A match with an empty id was played offline.
class DefaultPvPMatchFinishModule : public engine::WithoutFields<DefaultPvPMatchFinishModule, AGameModuleDefinition>,
                                    public IMatchFinishModule {
public:
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

// Replaces the finish module of a mode when its match continues offline. A match without rewards does not complete.
class OfflineMatchFinishModule : public IMatchFinishModule {
public:
    int Id() const override { return -1; }
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

// A match that is not won completes at once, and is reported as an attack with the damage that it dealt.
class AreaBossFinishGameModule : public engine::WithoutFields<AreaBossFinishGameModule, AGameModuleDefinition>,
                                 public IMatchFinishModule {
public:
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

}
