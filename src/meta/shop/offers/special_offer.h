#pragma once

#include <optional>
#include <string>

#include "engine/signal.h"
#include "meta/events/live_event.h"
#include "meta/shop/packages/shop_packages.h"

namespace quintara::meta {

// The popup that advertises an offer when it starts.
struct PromoPopup {
    static void Describe(engine::Description<PromoPopup>& d) {
        d.Fields<&PromoPopup::headerKey, &PromoPopup::minPopupDelay>();
    }

    std::string headerKey;
    float minPopupDelay = 0;  // seconds before the popup may be shown again for the same offer
};

// The parameter `presenter` of an offer. If the type is "Popup", the data is a PromoPopup, as JSON inside of a string.
struct OfferPresenter {
    static void Describe(engine::Description<OfferPresenter>& d) {
        d.Fields<&OfferPresenter::type, &OfferPresenter::data>();
    }

    std::string type, data;
};

// The data of an event of the type SpecialOffer: a package that is sold while the event runs.
struct SpecialOfferEvent : IEventData {
    std::string GetLocalizedName() const override;

    SharedPackage package;
    std::string offerCode;
    std::optional<PromoPopup> popup;  // if not set, the offer is only shown in the shop
};

using SharedOffer = std::shared_ptr<const SpecialOfferEvent>;

class PurchasedPromotionSignal : public engine::Signal<SharedOffer> {};  // a purchase of this offer was granted

}
