#include "match/modes/match_configuration.h"

#include "core/logging/log_manager.h"
#include "match/engine/bind_signal.h"
#include "match/modes/contracts/game_mode.h"

namespace quintara::match {

static core::IBrendixLogger& LOGGER = core::LogManager::GetLogger<MatchConfigurationModel>();

void MatchConfigurationConfig::Bind(core::ContextBinder& binder) {
    const auto model = std::make_shared<MatchConfigurationModel>();
    binder.BindModel(model);
    BindSignal<ConfigureMatchSignal>(binder, [model](const auto& gameMode, const MatchParticipants& participants) {
        model->gameMode = gameMode;
        model->matchParticipants = participants;
    });
    BindSignal<SetMatchIdSignal>(binder, [model](const std::string& matchId) {
        LOGGER.LogInfo("Setting matchId = {0}", matchId);
        model->matchId = matchId;
    });
}

}
