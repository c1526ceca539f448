/*
 * Describes shop dialogs as samples, made of a variant name, a function that creates the dialog's
 * context and in some cases a second one that acts on the open dialog. The helpers build these
 * parts: packages come from JSON, from plain values or from the game database, with fixed prices
 * and times. Contexts are passed as functions because the list at the end is a static object, and
 * services and the database cannot be counted on while it is initialized. The packages are made
 * inside these functions, so a sample may change its own without touching those of the shop.
 */
#include "ui/dialog_samples.h"

#include "meta/shop/ads/ad_confirmation_dialog.h"
#include "meta/shop/ads/ad_dummy_dialog.h"
#include "meta/shop/ads/ad_presentation_dialog.h"
#include "meta/shop/ads/ad_presenter.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/event_pass_shop_dialog.h"
#include "meta/shop/offers/promo_dialog.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/visit_shop_dialog.h"
#include "player/game_database.h"
#include "player/progress_definitions.h"

namespace quintara::meta {
namespace {

// The definition is dereferenced, so the currency service must be bound and know this currency.
// The list therefore takes the address of this function and does not call it.
std::shared_ptr<VisitShopContext> MissingGold() {
    const auto currencies = core::GlobalContext::GetService<CurrencyService>();
    return VisitShopContext::ForCurrency(*currencies->GetCurrencyDefinition(player::ERewardType::SOFT_CURRENCY), 250);
}

std::shared_ptr<VisitShopContext> MissingPass() {
    return VisitShopContext::ForEventPass({}, "label_msg_eventPass_parallelQuest_visitShopDialog");
}

// The dialog after a video with this result. No video is played.
ui::DialogSample AfterAd(const char* variant, EAdResults result) {
    // Links the two lambdas: the first stores the presenter when the context is made, the second
    // finds it once the dialog is there. The pointer inside is weak, so the list of samples does
    // not itself keep an ad alive. Another run of the sample replaces the pointer, and the result
    // then goes to the newest presenter.
    const auto shown = std::make_shared<std::weak_ptr<AdPresenter>>();
    const auto makeContext = [shown] {
        const auto ad = std::make_shared<AdPresenter>(AdPlacementId::shop);
        *shown = ad;
        return std::make_shared<AdPresentationDialogContext>(ad);
    };
    return ui::Sample<AdPresentationDialog>(variant, makeContext, [=](AdPresentationDialog& dialog) {
        // The animation is moved on before the result is reported, so the result meets a dialog
        // that has already advanced by 3.
        dialog.Object().Get<engine::Animator>()->Advance(3);
        // The local pointer of makeContext is gone by now, so lock() depends on the context having
        // kept the presenter.
        shown->lock()->OnPlaybackFinished(result);
    });
}

// The details of a package that costs gems, once a button in them has been pressed.
template<class Context, class Contents>
ui::DialogSample Details(const char* variant, const char* contents, const char* description, const char* button = "") {
    // Captures the JSON texts as plain pointers, so callers must pass strings that outlive the
    // list, such as literals. They are parsed when the function runs, which makes a new package at
    // 250 gems per run.
    const auto makeContext = [=] {
        const auto context = std::make_shared<Contents>();
        engine::FromJson(*context, contents);
        player::ShopPackageDescription texts;
        engine::FromJson(texts, description);
        const player::ShopPackageCost cost{.paymentType = player::EShopPaymentType::HardCurrency, .amount = 250};
        return std::make_shared<Context>(
            ShopPurchaseRequest{std::make_shared<ShopPackage>(ShopPackageId(), cost, texts, context, "Sample")});
    };
    return ui::Sample<typename Context::Dialog>(variant, makeContext, [=](typename Context::Dialog& dialog) {
        // The empty default means that no button is pressed. Otherwise the text is a path below
        // the dialog, such as "Panel/Book/Info", and must lead to an object with a button. The
        // click is invoked directly, without a simulated finger.
        if (*button) dialog.Object().Find(button)->template Get<engine::Button>()->OnClick();
    });
}

// Changes the state of the package it is given, so it should get one made for the sample. 9 hours,
// or 32400 seconds, are left of 86400, which is 37.5 percent of the lifetime. The headline goes in
// twice, once as the key and once as localized text.
PromoContext Promo(const std::string& headline, const SharedPackage& package) {
    package->state.lifeTimer.SetSecondsLeft(9 * 3600);
    package->state.maxShownLifetime.SetValue(86400);
    return {headline, package, ui::LocalizedText(headline)};
}

// The amount of 1000 stands in the contents and again in the description, so a change has to be
// made in both.
SharedPackage GoldOffer() {
    const auto gold = std::make_shared<CurrencyShopPackageContext>();
    engine::FromJson(*gold, R"({"currency": "currencies/gold", "bunchSize": 2, "amount": 1000})");
    player::ShopPackageDescription texts;
    engine::FromJson(texts,
                     R"({"name": "label_currency_gold", "description": 1000, "extra": "label_promo_badge_bargain"})");
    const player::ShopPackageCost cost{.paymentType = player::EShopPaymentType::HardCurrency, .amount = 110};
    return std::make_shared<ShopPackage>(ShopPackageId(), cost, texts, gold, "Sample", true);
}

// Entry 9101 must exist in the database. Its identity, cost, description and contents are taken
// over into a second package, because the last two constructor arguments differ from those of the
// first.
SharedPackage ChestOffer() {
    const ShopPackage chest(*player::Database().GetShopPackage(9101), "");
    return std::make_shared<ShopPackage>(chest.identity, chest.cost, chest.description, chest.context, "Sample", true);
}

// A pass costs 30 gems a day: 7 days become 604800 seconds for 210 gems. The packages keep the
// order of the given days, and a single day count gives a single package.
std::shared_ptr<EventPassShopContext> Passes(std::vector<int> days) {
    std::vector<SharedPackage> packages;
    for (const int each : days) {
        const auto pass = std::make_shared<EventPassShopPackageContext>();
        pass->durationInSeconds = each * 86400;
        const player::ShopPackageCost cost{.paymentType = player::EShopPaymentType::HardCurrency, .amount = 30 * each};
        packages.push_back(
            std::make_shared<ShopPackage>(ShopPackageId(), cost, player::ShopPackageDescription(), pass, "Pass"));
    }
    return std::make_shared<EventPassShopContext>(packages);
}

// The variant tells samples of one dialog apart, as Emote, Gold and EventPass do for
// VisitShopDialog, so a new entry needs a name that its dialog does not have yet.
const ui::DialogSamples shopSamples = {
    ui::Sample<ShopPromoDialog>("Chest",
                                [] {
                                    // Two promos, the chest first. The Gold sample below shows the
                                    // second of them alone.
                                    return std::make_shared<ShopPromoContext>(
                                        std::vector{Promo("label_promo_chest", ChestOffer()),
                                                    Promo("label_promo_gems", GoldOffer())});
                                }),
    ui::Sample<ShopPromoDialog>(
        "Gold", [] { return std::make_shared<ShopPromoContext>(std::vector{Promo("label_promo_gems", GoldOffer())}); }),
    ui::Sample<VisitShopDialog>(
        "Emote",
        [] { return VisitShopContext::ForPackage(player::ERewardType::EMOTE, EmoteSelector(nullptr, nullptr)); }),
    ui::Sample<EventPassShopDialog>("",
                                    [] {
                                        // Neither rising nor falling, at 900, 210 and 420 gems.
                                        // Passes does not sort, so another order on the screen
                                        // would come from the dialog.
                                        return Passes({30, 7, 14});
                                    }),
    ui::Sample<EventPassShopDialog>("Single", [] { return Passes({7}); }),
    Details<ShopPackageDetailsContext, CurrencyShopPackageContext>(
        "Gold", R"({"currency": "currencies/gold", "bunchSize": 3, "amount": 12000})",
        R"({"name": "label_currency_gold", "description": 12000, "details": "label_currency_gold_description"})"),
    Details<ShopPackageDetailsContext, SpellpointShopPackageContext>(
        "Spell", R"({"spell": "heroes/maren/spells/moon_tide", "character": "heroes/maren/hero", "spellPoints": 40})",
        R"({"name": "label_currency_spellPoints", "description": 40,
            "details": "label_currency_spellPoints_description"})"),
    Details<ShopPackageDetailsContext, EmotePackShopPackageContext>(
        "Emotes",
        R"({"hero": "heroes/bram/hero", "emotes": ["emotes/hello", "emotes/wow", "emotes/bravo", "emotes/sad"]})",
        R"({"name": "label_currency_gold", "details": "label_msg_emote_visitShopDialog"})"),
    Details<ShopSpellbookContext, SpellbookShopPackageContext>(
        "OfHero", R"({"bookType": "Giant", "hero": "heroes/quill/hero", "hasUnlock": true,
                                   "softCurrency": 450, "totalPoints": 250,
                                   "minimalPoints": [150, 60, 20, 5], "maximalPoints": [170, 70, 25, 8]})",
        R"({"name": "label_currency_spellPoints", "description": "label_currency_spellPoints_description"})"),
    Details<ShopSpellbookContext, SpellbookShopPackageContext>(
        "Plain", R"({"bookType": "Small", "totalPoints": 24, "minimalPoints": [20, 3, 1, 0],
                                  "maximalPoints": [20, 4, 2, 1]})",
        R"({"name": "label_currency_spellPoints"})", "Panel/Book/Info"),
    ui::Sample<VisitShopDialog>("Gold", &MissingGold),
    ui::Sample<VisitShopDialog>("EventPass", &MissingPass),
    ui::Sample<AdConfirmationDialog>("", [] { return std::make_shared<AdConfirmationDialogContext>(); }),
    AfterAd("Watched", EAdResults::Succeeded),
    AfterAd("Failed", EAdResults::NotRewarded),
    ui::Sample<AdDummyDialog>("", [] { return std::make_shared<AdDummyDialog::Context>(); }),
};

}
}
