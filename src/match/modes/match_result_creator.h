#pragma once

#include "match/modes/game_module.h"

namespace quintara::match {

// Who is left alive wins. When both are killed, who killed himself loses.
class DefaultMatchResultCreator : public engine::WithoutFields<DefaultMatchResultCreator, AMatchRuleModule>,
                                  public IMatchResultCreator {
public:
    MatchResultVO CreateMatchResult(std::shared_ptr<const GameMode> gameMode) const override;
};

}
