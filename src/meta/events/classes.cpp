#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/events/event_service.h"
#include "meta/events/event_visual_widget.h"

namespace quintara::meta {

namespace {

class EventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<EventConfig>&) {}

    void Bind(core::ContextBinder& binder) override {
        EventFactory factory;
        factory.RegisterParser(EEventTypes::SeasonEvent, std::make_unique<SeasonEventParser>());
        binder.BindService(std::make_shared<EventService>(std::move(factory)));
    }
};

}

void RegisterEventClasses() { engine::Classes::Register<EventConfig, EventVisualWidget>(); }

}
