#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/rewards/season_event_service.h"
#include "meta/rewards/spell_card_visualizer.h"

namespace quintara::meta {

namespace {

class SeasonEventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SeasonEventConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SeasonEventService>()); }
};

}

void RegisterRewardClasses() { engine::Classes::Register<SeasonEventConfig, SpellCardVisualizer>(); }

}
