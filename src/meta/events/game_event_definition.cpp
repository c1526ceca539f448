/*
 * Describes the fields of event definitions and of their database to the engine, and finds a
 * definition by its id, which is how the parser of backend records gets from an id to the rules.
 */
#include "meta/events/game_event_definition.h"

#include "app/context/find_by_id.h"
#include "meta/events/event_limitation.h"
#include "meta/events/event_scorers.h"
#include "meta/events/reward_journey.h"
#include "meta/events/score_resolvers.h"

namespace quintara::meta {

void GameEventDefinition::Describe(engine::Description<GameEventDefinition>& d) {
    using D = GameEventDefinition;
    d.Base<ADefinition>()
        .Fields<&D::teamType, &D::appearance, &D::rewardJourney, &D::limitation, &D::scoreResolver, &D::scorers,
                &D::limitationDecrease>();
}

void GameEventDatabase::Describe(engine::Description<GameEventDatabase>& d) {
    d.Base<Asset>().Fields<&GameEventDatabase::definitions>();
}

// An unknown id gives null, which GameEventParser::Parse turns into an exception.
const GameEventDefinition* GameEventDatabase::GetDefinition(int id) const { return app::FindById(definitions, id); }

}
