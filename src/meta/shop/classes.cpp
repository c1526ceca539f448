/*
 * Connects the shop to the application in two ways. RegisterShopClasses hands the engine's class
 * registry the dialogs, widgets, package contexts, visuals providers and configs of the shop. Two
 * of those configs, AdConfig and ShopConfig, are defined here; their Bind methods create the ad
 * and shop services and give them to the context. The services are not in the lists, because Bind
 * makes them directly with std::make_shared. The order of steps in ShopConfig::Bind matters, since
 * it also decides the order of listeners for the loaded user.
 */
#include "meta/classes.h"

#include "core/messaging/bind_signal.h"
#include "meta/shop/ads/ad_confirmation_dialog.h"
#include "meta/shop/ads/ad_dummy_dialog.h"
#include "meta/shop/ads/ad_presentation_dialog.h"
#include "meta/shop/ads/ad_service.h"
#include "meta/shop/ads/rewarded_video.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/event_pass_shop_dialog.h"
#include "meta/shop/event_pass_widget.h"
#include "meta/shop/offers/promo_dialog.h"
#include "meta/shop/packages/buy_shop_package.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/packages/spellbook_visuals.h"
#include "meta/shop/packs/area_pack_category_widget.h"
#include "meta/shop/packs/celestial_animator.h"
#include "meta/shop/packs/complex_pack_element.h"
#include "meta/shop/packs/complex_pack_reward_intro.h"
#include "meta/shop/packs/emote_container.h"
#include "meta/shop/packs/event_pass_category_widget.h"
#include "meta/shop/packs/pack_animation.h"
#include "meta/shop/packs/pack_element_builder.h"
#include "meta/shop/packs/pack_element_colors.h"
#include "meta/shop/packs/pack_visuals.h"
#include "meta/shop/packs/shop_category_visuals.h"
#include "meta/shop/packs/slot_category_widgets.h"
#include "meta/shop/rect_transform_highlighter.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_header_widget.h"
#include "meta/shop/shop_observer_service.h"
#include "meta/shop/shop_offer_notification_widget.h"
#include "meta/shop/shop_signals.h"
#include "meta/shop/shop_tab_panel.h"
#include "meta/shop/store_shop_service.h"
#include "meta/shop/visit_shop_dialog.h"
#include "platform/sdk_settings.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::meta {

namespace {

// The implementation is picked once, at the time of the call, so a later change of areUsed does
// not replace a service that already exists. Only the chosen class is constructed. Both classes
// need a default constructor, and pointers to them must convert to Interface.
template<class Interface, class Real, class Substitute> std::shared_ptr<Interface> MakeService() {
    if (engine::The<platform::ShopSubstitutes>().areUsed) return std::make_shared<Substitute>();
    return std::make_shared<Real>();
}

// There are no fields to describe, so Describe is empty. The unnamed namespace keeps other files
// from naming this type, which is why it is registered in this one.
struct AdConfig : core::IConfigEntry {
    static void Describe(engine::Description<AdConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        const auto network = MakeService<IIronSourceSdkService, IronSourceSdkService, IronSourceSdkMockService>();
        // The context and AdService get the same instance, so code that asks the context for the
        // network talks to the object that the ads use.
        binder.BindService(network);
        binder.BindService(std::make_shared<AdService>(network));
    }
};

struct ShopConfig : core::IConfigEntry {
    static void Describe(engine::Description<ShopConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<ShopObserverService>());
        // The listener below holds only a raw pointer to this service and does not keep it alive.
        // The in-app purchases are read from the database when the signal arrives, not during
        // Bind, and Init runs only for the first signal.
        const auto shop = MakeService<IShopService, StoreShopService, EditorShopService>();
        binder.BindService(shop);
        // This listener must be added before that of ShopPackageService, which needs the store's preview packages.
        core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind(
            shop.get(),
            [shop = shop.get()](const player::User&) { shop->Init(player::Database().GetInAppPurchases()); }));
        binder.BindService(std::make_shared<ShopPackageService>());
        binder.BindService(std::make_shared<ShopContentService>());
        core::BindSignal<BuyShopPackageSignal>(binder, engine::Bind<&BuyShopPackageCommand>());
    }
};

}

// A type from these lists may also need others from them, because its fields refer to them. Keep
// that in mind when removing an entry.
void RegisterShopClasses() {
    engine::Classes::Register<AdConfirmationDialog, AdPresentationDialog, CelestialAnimator>();
    engine::Classes::Register<AdConfig, AdDummyDialog, EconomyConfig, ShopConfig, ShopOfferNotificationWidget,
                              VisitShopDialog>();
    // Code asks a package for one of these contexts to find out what kind it is.
    // EventPassShopDialog, for example, sorts by the duration in EventPassShopPackageContext, and
    // ShopPromoItemContainer gives more space to packages with a ComplexShopPackageContext.
    engine::Classes::Register<CurrencyShopPackageContext, KeyShopPackageContext, SkinFragmentShopPackageContext,
                              EmoteShopPackageContext, EmotePackShopPackageContext, EventPassShopPackageContext,
                              ComplexShopPackageContext, AreaPackShopPackageContext, SpellbookShopPackageContext,
                              BoosterShopPackageContext, SpellpointShopPackageContext>();
    // The dialog has a field for the container. Its timer and tooltip widgets,
    // ShopPackLifetimerWidget and SpellbookInfoWidget, are registered further down.
    engine::Classes::Register<ShopPromoDialog, ShopPromoItemContainer>();
    engine::Classes::Register<SpellbookWidget, ShopSpellbookWidget, AsyncSpellbookSetter>();
    engine::Classes::Register<SpellbookVisualsBuilder, SpineSpellbookDatabase>();
    engine::Classes::Register<PriceTagWidget, ShopCostButton, ShopPackItemWidget, ShopPackDescriptionWidget,
                              ShopPackStateWidget, ShopPackLifetimerWidget, ShopPackEventPassWidget, ShopPackElement,
                              DynamicComplexShopPackElement, AreaPackTextWidget, AreaPackShopElement,
                              ShopPackElementBuilder, ShopPackElementColors, ComplexShopPackRewardIntro>();
    engine::Classes::Register<CurrencyVisualsProvider, BoosterPackVisualsProvider, SpellbookVisualsProvider,
                              SpellpointsVisualsProvider, EmotePackVisualsProvider, EventPassVisualsProvider,
                              KeyPackVisualsProvider, SkinFragmentVisualsProvider, AdOfferVisualsProvider,
                              ComplexPackVisualsProvider, ShopEmoteContainerController>();
    engine::Classes::Register<CurrencyPackageDetailsWidget, SpellpointPackageDetailsWidget, EmotePackageDetailsWidget,
                              EventPassWidget, SpellbookInfoWidget, ShopPackageDetailsDialog,
                              ShopSpellbookDetailsDialog>();
    // EventPassShopDialog makes its cells from ShopSlotWidget and fills them with the
    // ShopPackElementBuilder registered above.
    engine::Classes::Register<ShopTabPanel, ShopHeaderWidget, ParallaxController, ParallaxLayer,
                              ShopCategoryVisualsWidget, SlotCategoryWidget, FreePackCategoryWidget,
                              PagedCategoryWidget, AreaPackCategoryWidget, EventPassCategoryWidget, ShopSlotWidget,
                              HighlightWidget, ShopCategoryPackAnimator, ShopPackAnimationWidget,
                              RectTransformHighlighter, EventPassShopDialog>();
}

}
