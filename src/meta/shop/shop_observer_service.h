#pragma once

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"

namespace quintara::meta {

// Logs an error if the store is not available within three minutes. The player sees no message, since he may not want
// to buy anything.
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
