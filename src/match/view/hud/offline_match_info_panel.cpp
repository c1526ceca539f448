/*
 * Sets an animator flag that tells whether the match is offline, first from the mode that the
 * configuration signal carries, then again at the start from the mode in the model.
 */
#include "match/view/hud/offline_match_info_panel.h"

#include "match/engine/match_signals.h"
#include "match/modes/game_mode.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

void OfflineMatchInfoPanel::Describe(engine::Description<OfflineMatchInfoPanel>& d) {
    d.Base<Component>().Fields<&OfflineMatchInfoPanel::animator>();
}

void OfflineMatchInfoPanel::OnStarted() {
    Hear<ConfigureMatchSignal>(this, [](OfflineMatchInfoPanel* panel, const std::shared_ptr<const GameMode>& gameMode,
                                        const MatchParticipants&) { panel->Show(*gameMode); });
    // The mode in the model is dereferenced unchecked, so it must be set before the match starts.
    Hear<MatchStartedSignal>(
        this, [](OfflineMatchInfoPanel* panel) { panel->Show(*GetModel<MatchConfigurationModel>()->gameMode); });
}

void OfflineMatchInfoPanel::Show(const GameMode& gameMode) {
    const auto* const settings = gameMode.GetGameModule<IMatchSettingsModule>();
    // Without a settings module the flag is false.
    animator->SetBool("IsOfflineMatch", settings && settings->ConnectionMode() == EConnectionModes::Offline);
}

}
