#pragma once

#include "engine/signal.h"

namespace quintara::platform {
enum class AdPlacementId;
}

namespace quintara::meta {

enum class AdViewAction { request, fill, offered, declined, played, finished };  // tracking records carry the names

// The wrapper of the ad network dispatches these two, and nobody else.
class AdRequestedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdPlayedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};

}
