#pragma once

#include "app/assets/asset_reference.h"
#include "core/messaging/binding.h"
#include "match/players/arena_definition.h"
#include "match/view/arena/arena_projector.h"

namespace quintara::match {

// Gives the views of a match access to the heroes. In a match without a screen, there is no projector.
class MatchArenaService : public core::IService {
public:
    explicit MatchArenaService(engine::Ref<match::ArenaProjector> projector);

    match::ArenaProjector* ArenaProjector() const { return projector.Get(); }
    // Null until the arena has been created.
    const match::ArenaDefinition* ArenaDefinition() const { return definition; }
    ArenaCharacterProjector& GetCharacterProjector(const QuintaraPlayer* player) const {
        return projector->GetCharacterProjector(player);
    }
    engine::Vector3 GetPlayerPosition(const QuintaraPlayer* player) const;

    const app::AssetReference& GetArenaPath() const { return arenaPath; }  // the path of an `ArenaDefinition`
    void SetArenaPath(app::AssetReference path) { arenaPath = std::move(path); }

private:
    const engine::Ref<match::ArenaProjector> projector;
    const match::ArenaDefinition* definition = nullptr;
    app::AssetReference arenaPath;
};

}
