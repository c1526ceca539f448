/*
 * Extends an authored match with an arena and a figure for each hero. The constructor binds the
 * services and creates the projectors before it calls Begin, because Begin looks the projectors up
 * to hand them their figures.
 */
#pragma once

#include "app/assets/flow_handle.h"
#include "engine/scenes.h"
#include "match/authored_match.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/effects/screen_match_stage.h"
#include "player/hero_skins.h"
#include "startup/application_lifecycle.h"

namespace quintara::match {

// Matches with both heroes in their arena, and without grids.
class ArenaMatch : public AuthoredMatch {
public:
    ArenaMatch() {
        BindService(std::make_shared<ui::AudioPlayerService>());
        BindService<IMatchStage>(std::make_shared<MatchStage>());
        engine::NewObject("Update").Add<startup::UpdateSignalComponent>();
        Instantiate(engine::The<engine::Assets>().LoadTemplate("match/view/arena/projector"));
        engine::The<engine::SceneSystem>().StartComponents();
        Begin("heroes/bram/hero");
    }

    // Can be called again to start over with another hero. The players are read after the base
    // class has begun, so the projectors get the current ones.
    void Begin(const std::string& hero) {
        AuthoredMatch::Begin(Load<player::CharacterDefinition>(hero));
        for (QuintaraPlayer* player : players) {
            const auto& figure = player->TheCharacterDefinition().defaultSkin->prefab2D;
            ProjectorOf(player).Setup(player, app::MakeInstance(figure), nullptr);
        }
        Seconds(0.5);
    }

    ArenaCharacterProjector& ProjectorOf(const QuintaraPlayer* player) const {
        return core::GlobalContext::GetService<MatchArenaService>()->GetCharacterProjector(player);
    }
    // Counts 60 frames to a second and drops the rest, so 0.01 passes no frame at all.
    void Seconds(double seconds) { world.Frames(static_cast<int>(seconds * 60)); }
};

}
