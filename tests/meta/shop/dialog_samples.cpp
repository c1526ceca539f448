#include "ui/dialog_samples.h"

#include "meta/shop/ad_dummy_dialog.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/visit_shop_dialog.h"

namespace quintara::meta {
namespace {

std::shared_ptr<VisitShopContext> MissingGold() {
    const auto currencies = core::GlobalContext::GetService<CurrencyService>();
    return VisitShopContext::ForCurrency(*currencies->GetCurrencyDefinition(player::ERewardType::SOFT_CURRENCY), 250);
}

std::shared_ptr<VisitShopContext> MissingPass() {
    return VisitShopContext::ForEventPass({}, "label_msg_eventPass_parallelQuest_visitShopDialog");
}

const ui::DialogSamples shopSamples = {
    ui::Sample<VisitShopDialog>("Gold", &MissingGold),
    ui::Sample<VisitShopDialog>("EventPass", &MissingPass),
    ui::Sample<AdDummyDialog>("", [] { return std::make_shared<AdDummyDialog::Context>(); }),
};

}
}
