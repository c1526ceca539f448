#pragma once

#include "app/assets/asset_loading_service.h"
#include "app/classes.h"
#include "engine/scenes.h"
#include "engine/ui/finger.h"
#include "match/authored_match.h"
#include "match/grid/grid_model.h"
#include "match/view/grid/match_grid_projector.h"
#include "startup/application_lifecycle.h"
#include "toolbox/classes.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

// Creates the objects of a scene that grids need in order to be seen and touched. Must be called before the match
// starts.
inline void BuildGridScene() {
    toolbox::RegisterClasses();
    app::RegisterClasses();
    BindService(std::make_shared<app::AssetLoadingService>());
    BindService(std::make_shared<ui::AudioPlayerService>());
    engine::NewObject("Update").Add<startup::UpdateSignalComponent>();
    auto& assets = engine::The<engine::Assets>();
    for (const char* path : {"match/view/arena/projector", "match/view/grid/input", "match/view/grid/mana_drops"}) {
        Instantiate(assets.LoadTemplate(path));
    }
    engine::The<engine::SceneSystem>().StartComponents();
}

// The last step of its loading.
inline MatchGridProjector& BuildGrids() {
    auto& grids =
        Instantiate(*engine::The<engine::Assets>().LoadTemplate("match/view/grid/projector").Get<MatchGridProjector>());
    core::GlobalContext::GetModel<GridModel>()->gridProjector = &grids;
    engine::The<engine::SceneSystem>().StartComponents();
    return grids;
}

// A match on the screen. Its cards come only when the test puts them there.
class GridViewMatch : public AuthoredMatch {
public:
    GridViewMatch() {
        BuildGridScene();
        // The first that happens after the set-up.
        core::GlobalContext::GetSignal<SetWaveAutoSpawningSignal>().AddListenerOnce(
            [this](bool) { grids = &BuildGrids(); });
        Begin(Load<player::CharacterDefinition>("heroes/bram/hero"));
    }

    GridEntry* PutMana(const std::string& mana, GridCoordinates cell) {
        return Put(me, MakeInMatch<ManaEntryAttachment>(&Load<ManaDefinition>("match/mana/" + mana), 1, false), cell);
    }
    GridEntry* PutSpell(const std::string& spell, GridCoordinates cell) {
        return Put(me, MakeInMatch<SpellEntryAttachment>(&Load<SpellDefinition>(spell), 1, false), cell);
    }

    void Seconds(double seconds) { world.Frames(static_cast<int>(seconds * 60)); }
    AGridEntryVisualizer* ViewOf(const GridEntry* entry) const {
        return grids->GetGrid(entry->Grid()->Owner()).GetEntryVisualizer(entry);
    }
    engine::Vector2 OnScreen(GridCoordinates cell) const {
        return engine::The<engine::Screen>().WorldView().ToScreen(grids->GetGrid(me).GetWorldPosition(cell));
    }

    MatchGridProjector* grids = nullptr;
    engine::Finger finger{world};
};

}
