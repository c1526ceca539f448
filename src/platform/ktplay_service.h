#pragma once

#include "core/messaging/binding.h"
#include "engine/signal.h"

namespace quintara::platform {

// The window of the players' community, which lies over the game.
class KTplayService : public core::IService {
public:
    virtual bool IsReadyToUse() const = 0;  // enabled, and the player is logged in there
    virtual bool HasNewActivity() const = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

class KTplayAvailabilityChangedSignal : public engine::Signal<bool> {};
class KTplayLoginStatusChangedSignal : public engine::Signal<bool> {};
class KTplayActivityStatusChangedSignal : public engine::Signal<bool> {};

}
