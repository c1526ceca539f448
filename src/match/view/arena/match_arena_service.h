#pragma once

#include "app/assets/asset_reference.h"
#include "core/messaging/binding.h"
#include "match/players/arena_definition.h"
#include "match/view/arena/arena_projector.h"

namespace quintara::match {

// Where views of the match find the heroes. Without a screen there is no projector.
class MatchArenaService : public core::IService {
public:
    explicit MatchArenaService(engine::Ref<match::ArenaProjector> projector);

    match::ArenaProjector* ArenaProjector() const { return projector.Get(); }
    const match::ArenaDefinition* ArenaDefinition() const { return definition; }  // null until the arena is there
    ArenaCharacterProjector& GetCharacterProjector(const QuintaraPlayer* player) const {
        return projector->GetCharacterProjector(player);
    }
    engine::Vector3 GetPlayerPosition(const QuintaraPlayer* player) const;

    const app::AssetReference& GetArenaPath() const { return arenaPath; }  // leads to an ArenaDefinition
    void SetArenaPath(app::AssetReference path) { arenaPath = std::move(path); }

private:
    const engine::Ref<match::ArenaProjector> projector;
    const match::ArenaDefinition* definition = nullptr;
    app::AssetReference arenaPath;
};

}
