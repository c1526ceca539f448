#pragma once

#include <vector>

#include "app/context/definition.h"
#include "player/shared/event_appearance.h"

namespace quintara::meta {

struct EventLimitationDefinition;
struct GameEventScorerDefinition;
struct LimitationDecreaseDefinition;
class RewardJourneyDefinition;
class ScoreResolverDefinition;

enum class ETeamType { PLAYER, FRIENDS, CLAN, GLOBAL, LOCAL };  // whose scores are added up

// The authored rules of a game event.
struct GameEventDefinition : app::ADefinition {
    static void Describe(engine::Description<GameEventDefinition>& d);

    ETeamType teamType = ETeamType::PLAYER;
    const player::EventAppearanceDefinition* appearance = nullptr;
    const RewardJourneyDefinition* rewardJourney = nullptr;
    const EventLimitationDefinition* limitation = nullptr;
    const ScoreResolverDefinition* scoreResolver = nullptr;  // null: no play button
    std::vector<const GameEventScorerDefinition*> scorers;
    const LimitationDecreaseDefinition* limitationDecrease = nullptr;  // null: plays are not limited
};

struct GameEventDatabase : engine::Asset {
    static void Describe(engine::Description<GameEventDatabase>& d);

    const GameEventDefinition* GetDefinition(int id) const;  // or null

    std::vector<const GameEventDefinition*> definitions;
};

}
