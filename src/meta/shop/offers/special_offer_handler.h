#pragma once

#include "meta/events/event_service.h"
#include "meta/shop/offers/special_offer.h"

namespace quintara::meta {

// Offers special packages in the shop while their events run. The event ends at once when its package is sold out.
class SpecialOfferEventHandler : public IEventHandler, public engine::Living {
public:
    SpecialOfferEventHandler();

    void ExecuteStart(const std::shared_ptr<Event>& event) override;
    void ExecuteUpdate(const std::shared_ptr<Event>& event) override;
    void ExecuteEnd(const std::shared_ptr<Event>& event) override;

private:
    void OnPackageReceived(const SharedPackage& package, EShopPurchaseLocation location,
                           const std::shared_ptr<player::Reward>& reward);
    void OnStoreInitialized();
};

std::shared_ptr<Event> FindOfferOf(const SharedPackage& package);  // the event that sells it, or null

}
