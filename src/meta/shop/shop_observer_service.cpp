/*
 * Watches over the start of the shop with a timer. The start signal sets it, the signal of success
 * removes it, and if it runs out first, the state of the shop decides what is logged. Both signals
 * are heard once, so a later start isn't timed.
 */
#include "meta/shop/shop_observer_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

ShopObserverService::ShopObserverService() {
    GetSignal<ShopInitializationStartedSignal>().AddListenerOnce(Bind<&ShopObserverService::OnStarted>(this));
    GetSignal<ShopServiceInitialized>().AddListenerOnce(Bind<&ShopObserverService::OnInitialized>(this));
}

void ShopObserverService::OnStarted() {
    shopInitHandle = GetService<app::TimerService>()->AddTimer(Bind<&ShopObserverService::OnTimeout>(this),
                                                               maxInitializationDuration);
}

void ShopObserverService::OnInitialized() {
    // Empties the member along with the removal, so that no handle to a removed timer is left.
    GetService<app::TimerService>()->RemoveTimer(std::exchange(shopInitHandle, {}));
}

// An initialized shop means that the signal of success never arrived here, as it would have
// removed the timer. A shop that is still initializing is simply too slow.
void ShopObserverService::OnTimeout() {
    shopInitHandle = {};
    const auto shop = GetService<IShopService>();
    if (!shop->IsInitialized() && !shop->IsInitializing())
        return;  // initialization has failed, and the player has seen a message
    core::Logger<ShopObserverService>().LogException(
        "ShopObserverException", engine::Error(shop->IsInitialized() ? "Shop initialized but no signal was triggered!"
                                                                     : "Shop Initialization timed out!"));
}

}
