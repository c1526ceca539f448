#include "ui/dialog_samples.h"

#include "meta/shop/ad_confirmation_dialog.h"
#include "meta/shop/ad_dummy_dialog.h"
#include "meta/shop/ad_presentation_dialog.h"
#include "meta/shop/ad_presenter.h"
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

// The dialog when its video, which never plays here, has ended so.
ui::DialogSample AfterAd(const char* variant, EAdResults result) {
    const auto shown = std::make_shared<std::weak_ptr<AdPresenter>>();
    const auto makeContext = [shown] {
        const auto ad = std::make_shared<AdPresenter>(platform::AdPlacementId::shop);
        *shown = ad;
        return std::make_shared<AdPresentationDialogContext>(ad);
    };
    return ui::Sample<AdPresentationDialog>(variant, makeContext, [=](AdPresentationDialog& dialog) {
        dialog.Object().Get<engine::Animator>()->Advance(3);
        shown->lock()->OnPlaybackFinished(result);
    });
}

const ui::DialogSamples shopSamples = {
    ui::Sample<VisitShopDialog>(
        "Emote",
        [] { return VisitShopContext::ForPackage(player::ERewardType::EMOTE, EmoteSelector(nullptr, nullptr)); }),
    ui::Sample<VisitShopDialog>("Gold", &MissingGold),
    ui::Sample<VisitShopDialog>("EventPass", &MissingPass),
    ui::Sample<AdConfirmationDialog>("", [] { return std::make_shared<AdConfirmationDialogContext>(); }),
    AfterAd("Watched", EAdResults::Succeeded),
    AfterAd("Failed", EAdResults::NotRewarded),
    ui::Sample<AdDummyDialog>("", [] { return std::make_shared<AdDummyDialog::Context>(); }),
};

}
}
