#pragma once

#include <string_view>

#include "engine/text.h"
#include "meta/rewards/reward.h"

// Records that events of several families send.
namespace quintara::tracking {

// Sends what a reward has brought as "currency_earned"; nothing for a null reward.
void CurrencyEarnedTrackingEvent(const engine::FormatArgument& sourceId, std::string_view sourceCategory,
                                 const meta::Reward* reward);

// Sends the hero keys of a reward as "keys_earned", if it has any.
void SendHeroKeyEarnedEvent(std::string_view location, const meta::Reward& reward);

}
