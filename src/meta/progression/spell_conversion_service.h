#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "player/shared/reward.h"
#include "player/shared/spell_conversion_request.h"

namespace quintara::meta {

struct SpellConversionResult {
    int rewardDefinitionId = 0;  // the reward that contained the points
    int convertedPoints = 0;
    int earnedUnlockTokens = 0;
};
class SpellPointsConvertedSignal : public engine::Signal<SpellConversionResult> {};

// Converts spell points that the player has just received into unlock tokens.
class SpellConversionService : public core::IService {
public:
    // Resolves with the tokens from the backend. After a failure the player sees an error before the promise is
    // rejected.
    engine::Promise<std::shared_ptr<player::Reward>> ConvertSpells(const player::SpellConversionRequest& request,
                                                                   bool withIndicator) const;
    int GetUnlockTokens(const player::SpellConversionRequest& request) const;  // how many the conversion gives

    bool IsConvertible(const player::IReward* item) const;
    bool HasConvertibleReward(const player::Reward& reward) const;
};

}
