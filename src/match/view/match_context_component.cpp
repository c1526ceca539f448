/*
 * Supplies the configs of the match context and, once it is installed, switches the game state to
 * match and keeps the screen on.
 */
#include "match/view/match_context_component.h"

#include "app/services/native_bridges.h"
#include "engine/scene_object.h"
#include "match/engine/match_context.h"
#include "match/view/effects/screen_match_stage.h"
#include "player/game_state.h"

namespace quintara::match {

void MatchContextComponent::Describe(engine::Description<MatchContextComponent>& d) {
    d.Base<VellmoraGameContext>().Fields<&MatchContextComponent::cameraConfig>();
}

core::ConfigEntries MatchContextComponent::GetConfigs() {
    // `cameraConfig` must be set, as it is dereferenced here. The context does not own it, unlike
    // the two new configs.
    return {core::Unowned(*cameraConfig), std::make_shared<MatchStageConfig>(), std::make_shared<MatchConfig>()};
}

void MatchContextComponent::OnContextInstalled() {
    core::GlobalContext::GetSignal<player::UpdateGameStateSignal>().Dispatch(player::EGameStates::Match);
    app::DisplayManager::SetKeepScreenOn(true);
}

}
