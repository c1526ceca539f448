/*
 * Registers the season classes with the engine, among them a config entry without fields whose
 * Bind creates the SeasonEventService and hands it to the context's binder.
 */
#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/seasons/endgame_rules_dialog.h"
#include "meta/seasons/season_event_service.h"
#include "meta/seasons/season_reward_intro.h"

namespace quintara::meta {

namespace {

class SeasonEventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SeasonEventConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SeasonEventService>()); }
};

}

void RegisterSeasonClasses() { engine::Classes::Register<SeasonEventConfig, EndgameRulesDialog, SeasonRewardIntro>(); }

}
