/*
 * Connects the basic match modules to the engine: Describe lists their authored fields, and Bind
 * passes the context on to shared binding functions. The default finish module instead acts at the
 * end of the match, by dispatching the completion signal.
 */
#include "match/modes/match_modules.h"

#include "core/messaging/global_context.h"
#include "match/bots/bot_model.h"
#include "match/effects/player_health.h"
#include "match/engine/match_bindings.h"
#include "match/engine/match_signals.h"

namespace quintara::match {

void QntMatchSettingsModule::Describe(engine::Description<QntMatchSettingsModule>& d) {
    using D = QntMatchSettingsModule;
    d.Base<AMatchRuleModule>().Fields<&D::requiredPlayerCount, &D::canPlayOffline>();
}

// A pause stops only what is shown, not the match: a spell would strike before its bar is full.
void QntMatchSettingsModule::Bind(core::ContextBinder& binder) const {
    constexpr bool isPausable = false;
    BindMatchPause(binder, isPausable);
}

void BotModule::Bind(core::ContextBinder& binder) const { BindBots(binder); }

void AMatchParticipantCreatorModuleDefinition::Describe(
    engine::Description<AMatchParticipantCreatorModuleDefinition>& d) {
    // Derived creators inherit this field by naming this class as the base in their own Describe.
    d.Base<AGameModuleDefinition>().Fields<&AMatchParticipantCreatorModuleDefinition::playerStartHealthDefinition>();
}

void MatchResultConfigModule::Describe(engine::Description<MatchResultConfigModule>& d) {
    d.Base<AGameModuleDefinition>().Fields<&MatchResultConfigModule::resultConfig>();
}

// Passes null in place of a reward and ignores the match id, since nothing is requested that would
// need it.
void DefaultMatchFinishModule::FinishMatch(MatchResultVO& result, const std::string&) const {
    core::GlobalContext::GetSignal<MatchCompletedSignal>().Dispatch(result, nullptr);
}

}
