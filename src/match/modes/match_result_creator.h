#pragma once

#include "match/modes/game_module.h"

namespace quintara::match {

// The surviving player wins. If both were killed, a player who killed himself loses.
class DefaultMatchResultCreator : public engine::WithoutFields<DefaultMatchResultCreator, AMatchRuleModule>,
                                  public IMatchResultCreator {
public:
    MatchResultVO CreateMatchResult(std::shared_ptr<const GameMode> gameMode) const override;
};

}
