#include "meta/events/game_event_definition.h"

#include "app/context/find_by_id.h"

namespace quintara::meta {

void EventAppearanceDefinition::Describe(engine::Description<EventAppearanceDefinition>& d) {
    d.Base<Asset>().Fields<&EventAppearanceDefinition::title>();
}

void GameEventDefinition::Describe(engine::Description<GameEventDefinition>& d) {
    d.Base<ADefinition>().Fields<&GameEventDefinition::appearance>();
}

void GameEventDatabase::Describe(engine::Description<GameEventDatabase>& d) {
    d.Base<Asset>().Fields<&GameEventDatabase::definitions>();
}

const GameEventDefinition* GameEventDatabase::GetDefinition(int id) const { return app::FindById(definitions, id); }

}
