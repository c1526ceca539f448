#include "match/modes/contracts/match_modules.h"

#include "core/messaging/global_context.h"
#include "match/bots/contracts/bot_model.h"
#include "match/effects/contracts/player_health.h"
#include "match/engine/contracts/match_bindings.h"
#include "match/engine/contracts/match_signals.h"

namespace quintara::match {

void QntMatchSettingsModule::Describe(engine::Description<QntMatchSettingsModule>& d) {
    d.Base<AMatchRuleModule>()
        .Field<&QntMatchSettingsModule::requiredPlayerCount>("requiredPlayerCount")
        .Field<&QntMatchSettingsModule::canPlayOffline>("canPlayOffline");
}
void QntMatchSettingsModule::Bind(core::ContextBinder& binder) const { BindMatchPause(binder, false); }

void BotModule::Bind(core::ContextBinder& binder) const { BindBots(binder); }

void AMatchParticipantCreatorModuleDefinition::Describe(
    engine::Description<AMatchParticipantCreatorModuleDefinition>& d) {
    d.Base<AGameModuleDefinition>().Field<&AMatchParticipantCreatorModuleDefinition::playerStartHealthDefinition>(
        "playerStartHealthDefinition");
}

void MatchResultConfigModule::Describe(engine::Description<MatchResultConfigModule>& d) {
    d.Base<AGameModuleDefinition>().Field<&MatchResultConfigModule::resultConfig>("resultConfig");
}

void DefaultMatchFinishModule::FinishMatch(MatchResultVO& result, const std::string&) const {
    core::GlobalContext::GetSignal<MatchCompletedSignal>().Dispatch(result, nullptr);
}

}
