#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/menu/menu_action_service.h"
#include "meta/shop/packages/shop_packages.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

// A special offer that waits to be shown, or is being shown.
struct PromoContext {
    std::string eventUid;
    SharedPackage shopPackage;
    ui::SharedText headline;
    float minPopupDelay = 0;  // in seconds; 0 or less lets it appear at every start
};

class PromoPopupsUpdatedSignal : public engine::Signal<> {};  // the queue has changed, or one of it is sold out

// Shows new special offers together in ShopPromoDialog as soon as the menu is idle. The queue ends with that dialog;
// what was in it comes back when the event starts again, as at the next login.
class PromoPopupService : public core::IService {
public:
    PromoPopupService();

    bool AddPromo(const PromoContext& promo);  // false when it was shown too short a time ago
    void RemovePromo(const std::string& eventUid);
    void RemovePromos();
    const std::vector<PromoContext>& GetPromos() const { return promos; }  // highest priority first

    bool IsAllowedToPopup(const std::string& eventUid, float minPopupDelay) const;
    void PurchasePromo(const std::string& eventUid);
    void ClearStorage();  // for developers

private:
    struct SerializedData {
        static void Describe(engine::Description<SerializedData>& d) {
            d.Field<&SerializedData::uid>("Uid").Field<&SerializedData::timestamp>("Timestamp");
        }

        std::string uid;
        std::int64_t timestamp = 0;  // in ticks of 100 ns since the year 1; bit 62 marks the time as UTC
    };

    void SetLastShownTime(const std::string& eventUid);
    void ScheduleAction();
    void OnPurchaseCountChanged(int before, int now);
    void CleanUpStorage();

    std::vector<PromoContext> promos;
    MenuActionHandle actionHandle;
};

}
