#pragma once

#include <string_view>

#include "engine/text.h"
#include "player/shared/reward.h"

// Records that are sent by several families of events.
namespace quintara::tracking {

// Sends the content of a reward as "currency_earned". Ignores null.
void CurrencyEarnedTrackingEvent(const engine::FormatArgument& sourceId, std::string_view sourceCategory,
                                 const player::Reward* reward);

// Sends the hero keys of a reward as "keys_earned". Ignores rewards without keys.
void SendHeroKeyEarnedEvent(std::string_view location, const player::Reward& reward);

}
