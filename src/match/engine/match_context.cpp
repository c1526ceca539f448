/*
 * Lets each module of the configured game mode bind its parts, in list order, and throws if no
 * mode is configured.
 */
#include "match/engine/match_context.h"

#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"

namespace quintara::match {

void MatchConfig::Bind(core::ContextBinder& binder) {
    const auto gameMode = core::GlobalContext::GetModel<MatchConfigurationModel>()->gameMode;
    if (!gameMode) throw engine::Error("No match is configured");
    for (const auto& module : gameMode->GetGameModules()) module->Bind(binder);
}

}
