/*
 * Binds one configuration model and lets two signals fill it: the first sets the mode and the
 * participants together, the second the match id. The handlers share ownership of the model, so it
 * lives at least as long as they do.
 */
#include "match/modes/match_configuration.h"

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "match/modes/game_mode.h"

namespace quintara::match {

void MatchConfigurationConfig::Bind(core::ContextBinder& binder) {
    const auto model = std::make_shared<MatchConfigurationModel>();
    binder.BindModel(model);
    // Leaves matchId untouched, because the id arrives by its own signal.
    core::BindSignal<ConfigureMatchSignal>(binder,
                                           [model](const auto& gameMode, const MatchParticipants& participants) {
                                               model->gameMode = gameMode;
                                               model->matchParticipants = participants;
                                           });
    core::BindSignal<SetMatchIdSignal>(binder, [model](const std::string& matchId) {
        core::Logger<MatchConfigurationModel>().LogInfo("Setting matchId = {0}", matchId);
        model->matchId = matchId;
    });
}

}
