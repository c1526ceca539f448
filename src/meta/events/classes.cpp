#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/events/event_service.h"
#include "meta/events/event_visual_widget.h"
#include "meta/shop/offers/promo_popup_service.h"
#include "meta/shop/offers/promotion_parser.h"
#include "meta/shop/offers/special_offer_handler.h"

namespace quintara::meta {

namespace {

class EventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<EventConfig>&) {}

    void Bind(core::ContextBinder& binder) override {
        EventFactory factory;
        factory.RegisterParser(EEventTypes::SeasonEvent, std::make_unique<SeasonEventParser>());
        factory.RegisterParser(EEventTypes::SpecialOffer, std::make_unique<PromotionParser>());
        const auto service = std::make_shared<EventService>(std::move(factory));
        service->RegisterEventHandler(EEventTypes::SpecialOffer, std::make_shared<SpecialOfferEventHandler>());
        binder.BindService(service);
        binder.BindService(std::make_shared<PromoPopupService>());
    }
};

}

void RegisterEventClasses() { engine::Classes::Register<EventConfig, EventVisualWidget>(); }

}
