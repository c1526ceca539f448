#pragma once

#include "engine/promise.h"
#include "match/modes/game_mode.h"

namespace quintara::meta {
class MatchReward;
}

// The modules that ask the backend what a match has paid. Each dispatches MatchCompletedSignal once. When the request
// fails, the error popup appears and the match completes without a reward, so that the player can leave.
namespace quintara::match {

// The ways to complete a match, which the modules choose from.
void CompleteMatch(const MatchResultVO& result, const std::shared_ptr<meta::MatchReward>& reward);
void CompleteMatchAfter(const engine::Promise<std::shared_ptr<meta::MatchReward>>& request,
                        const MatchResultVO& result);
void CompleteOfflineMatch(const MatchResultVO& result, EMatchTypes matchType);
void CompleteBossAttack(const MatchResultVO& result);  // that has not defeated the boss

// A match without an id was played offline.
class DefaultPvPMatchFinishModule : public engine::WithoutFields<DefaultPvPMatchFinishModule, AGameModuleDefinition>,
                                    public IMatchFinishModule {
public:
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

// Takes the place of a mode's finish module when its match goes on offline. A mode without rewards does not complete.
class OfflineMatchFinishModule : public IMatchFinishModule {
public:
    int Id() const override { return -1; }
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

// A fight that is not won completes at once, and counts as an attack with the damage that it dealt.
class AreaBossFinishGameModule : public engine::WithoutFields<AreaBossFinishGameModule, AGameModuleDefinition>,
                                 public IMatchFinishModule {
public:
    void FinishMatch(MatchResultVO& result, const std::string& matchId) const override;
};

}
