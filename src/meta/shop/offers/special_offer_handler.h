#pragma once

#include "meta/events/event_service.h"
#include "meta/shop/offers/special_offer.h"

namespace quintara::meta {

// Puts special offers on sale while their events run. One that has been sold out ends at once.
class SpecialOfferEventHandler : public IEventHandler, public engine::Living {
public:
    SpecialOfferEventHandler();

    void ExecuteStart(const std::shared_ptr<Event>& event) override;
    void ExecuteUpdate(const std::shared_ptr<Event>& event) override;
    void ExecuteEnd(const std::shared_ptr<Event>& event) override;

private:
    void OnPackageReceived(const SharedPackage& package, EShopPurchaseLocation location,
                           const std::shared_ptr<Reward>& reward);
    void OnStoreInitialized();
};

std::shared_ptr<Event> FindOfferOf(const SharedPackage& package);  // the event that sells it, or null

}
