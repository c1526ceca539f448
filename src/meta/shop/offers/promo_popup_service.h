#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "meta/menu/menu_action_service.h"
#include "meta/shop/packages/shop_packages.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

// A special offer that is queued or being shown.
struct PromoContext {
    std::string eventUid;
    SharedPackage shopPackage;
    ui::SharedText headline;
    float minPopupDelay = 0;  // in seconds; 0 or less: at every start
};

class PromoPopupsUpdatedSignal : public engine::Signal<> {};  // the queue has changed, or an offer in it was bought

// Queues new special offers, and shows them together in ShopPromoDialog as soon as the menu is idle. Closing that
// dialog clears the queue. An offer is queued again when its event starts again, for instance at the next login.
class PromoPopupService : public core::IService {
public:
    PromoPopupService();

    bool AddPromo(const PromoContext& promo);  // false if it was shown too recently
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
