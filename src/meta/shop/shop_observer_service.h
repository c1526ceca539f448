#pragma once

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"

namespace quintara::meta {

// Reports a store that does not open within three minutes. The player is not told: he may never want to buy anything.
class ShopObserverService : public core::IService {
public:
    ShopObserverService();

private:
    void OnStarted();
    void OnInitialized();
    void OnTimeout();

    static constexpr float maxInitializationDuration = 180;  // in seconds
    app::TimerHandle shopInitHandle;
};

}
