#pragma once

#include <optional>
#include <string>

#include "engine/signal.h"
#include "meta/events/live_event.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// How an offer advertises itself when it starts.
struct PromoPopup {
    static void Describe(engine::Description<PromoPopup>& d) {
        d.Fields<&PromoPopup::headerKey, &PromoPopup::minPopupDelay>();
    }

    std::string headerKey;
    float minPopupDelay = 0;  // in seconds, before the same offer may pop up again
};

// The data of an event of the type SpecialOffer: a package that is sold while the event runs.
struct SpecialOfferEvent : IEventData {
    std::string GetLocalizedName() const override;

    SharedPackage package;
    std::string offerCode;
    std::optional<PromoPopup> popup;  // an offer without one only stands in the shop
};

using SharedOffer = std::shared_ptr<const SpecialOfferEvent>;

class PurchasedPromotionSignal : public engine::Signal<SharedOffer> {};  // one purchase of it has been paid out

}
