/*
 * Prepares the event system in two steps. RegisterEventClasses makes the types known to the
 * engine, among them EventConfig. When that config is bound, it puts the event model and three
 * services into the context. The EventService gets a parser and a handler for each of the three
 * event types: the parser turns backend records into events, and a type without one yields none.
 */
#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/events/event_limitation.h"
#include "meta/events/event_scorers.h"
#include "meta/events/event_service.h"
#include "meta/events/event_visual_layers.h"
#include "meta/events/event_visual_widget.h"
#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_handler.h"
#include "meta/events/game_event_model.h"
#include "meta/events/game_event_reward_intro.h"
#include "meta/events/game_event_service.h"
#include "meta/events/reward_journey.h"
#include "meta/events/score_resolvers.h"
#include "meta/events/season_event.h"
#include "meta/events/world_map_tab_panel.h"
#include "meta/shop/offers/promo_popup_service.h"
#include "meta/shop/offers/promotion_parser.h"
#include "meta/shop/offers/special_offer_handler.h"
#include "player/game_database.h"

namespace quintara::meta {

namespace {

class EventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<EventConfig>&) {}

    void Bind(core::ContextBinder& binder) override {
        binder.BindModel(std::make_shared<GameEventModel>());
        // All parsers have to be registered before the factory is moved into the service below.
        // RegisterParser throws if a type gets a second one, so each type appears once.
        EventFactory factory;
        factory.RegisterParser(EEventTypes::SeasonEvent, std::make_unique<SeasonEventParser>());
        factory.RegisterParser(EEventTypes::SpecialOffer, std::make_unique<PromotionParser>());
        // This parser needs the game event database, so player::Database() has to be available
        // when the config is bound.
        factory.RegisterParser(EEventTypes::GameEvent,
                               std::make_unique<GameEventParser>(player::Database().gameEventDatabase));
        const auto service = std::make_shared<EventService>(std::move(factory));
        // The handlers are added before the service is bound, so whoever gets it from the context
        // finds it complete. A new event type needs a line here as well as a parser above.
        service->RegisterEventHandler(EEventTypes::SeasonEvent, std::make_shared<SeasonEventHandler>());
        service->RegisterEventHandler(EEventTypes::SpecialOffer, std::make_shared<SpecialOfferEventHandler>());
        service->RegisterEventHandler(EEventTypes::GameEvent, std::make_shared<GameEventHandler>());
        binder.BindService(service);
        binder.BindService(std::make_shared<GameEventService>());
        binder.BindService(std::make_shared<PromoPopupService>());
    }
};

}

void RegisterEventClasses() {
    RegisterEventScorers();
    RegisterEventVisuals();
    engine::Classes::Register<EventConfig, EventBadgeWidget, EventVisualWidget, EventMapWidget, WorldMapWidget,
                              WorldMapTabPanel, GameEventRewardIntro>();
    engine::Classes::Register<GameEventDatabase, GameEventDefinition>();
    engine::Classes::Register<EventLimitationDefinition, RewardJourneyDefinition,
                              MainDialogTabEventScoreResolverDefinition, MatchmakingEventScoreResolverDefinition>();
}

}
