#pragma once

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/leftovers.h"
#include "engine/routine.h"
#include "engine/time.h"
#include "game_classes.h"
#include "match/bots/bot_definition_service.h"
#include "match/engine/match_types.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_database_service.h"
#include "player/emotes.h"
#include "player/game_database.h"

namespace quintara::match {

// Loads the authored game data.
inline const player::GameDatabase& LoadAuthoredGame() {
    RegisterGameClasses();
    return engine::The<engine::Assets>().Load<player::GameDatabase>("database");
}

// Binds the services of the game that the rules of a match need.
inline void BindGameAroundMatch(const player::GameDatabase& database) {
    core::GlobalContext::Models().Bind(std::make_shared<player::GameDatabaseModel>(database));
    core::GlobalContext::Services().Bind(std::make_shared<SpellDatabaseService>(database.spellDatabase));
    core::GlobalContext::Services().Bind(std::make_shared<BotDefintionService>());
    core::GlobalContext::Services().Bind(std::make_shared<SpellCalculationService>());
    core::GlobalContext::Services().Bind(std::make_shared<player::EmoteService>());
}

// Runs a frame that is as long as a tick, without scenes.
inline void PassTick() {
    engine::The<engine::Clock>().Advance(MatchTypes::TICK_TIME);
    core::GlobalContext::GetSignal<app::UnityUpdateSignal>().Dispatch(MatchTypes::TICK_TIME);
    engine::The<engine::RoutineRunner>().StepFrame();
    engine::The<engine::Leftovers>().Free();
}

}
