#pragma once

#include "engine/assets.h"
#include "match/engine/match_result.h"
#include "player/currency.h"
#include "player/shared/game_action.h"
#include "ui/localization/localized_text_definition.h"

namespace quintara::match {
class GameModeDefinition;
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

// Decides which of the player's actions count for a game event: those with this type and at least these parameters.
class GameActionCondition : public engine::Asset {
public:
    static void Describe(engine::Description<GameActionCondition>& d) { d.Base<Asset>(); }

    bool IsMetBy(const player::GameAction& action) const;
    virtual player::EGameActionType GetActionType() const = 0;
    virtual player::GameAction::Parameters GetParameters() const = 0;
};

// An action that earns score: `scoreIncrease` for each unit of its `actionCount`, for instance for each coin earned.
struct GameEventScorerDefinition : GameActionCondition {
    static void Describe(engine::Description<GameEventScorerDefinition>& d);

    int scoreIncrease = 1;
    ui::LocalizedTextDefinition scoreDescription;  // shown with the score
};

struct CollectMapRewardEventScorerDefinition : GameEventScorerDefinition {
    static void Describe(engine::Description<CollectMapRewardEventScorerDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::COLLECT_MAP_REWARD; }
    player::GameAction::Parameters GetParameters() const override;

    player::EConditionType mapRewardType = player::EConditionType::QUEST;
};

struct CurrencyEarnedEventScorerDefinition : GameEventScorerDefinition {
    static void Describe(engine::Description<CurrencyEarnedEventScorerDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::CURRENCY_EARNED; }
    player::GameAction::Parameters GetParameters() const override;

    player::ECurrency currency = player::ECurrency::SOFT;
};

// Only the server scores logins, at most one a day. A match counts as a login, too.
struct LoginEventScorerDefinition : engine::WithoutFields<LoginEventScorerDefinition, GameEventScorerDefinition> {
    player::EGameActionType GetActionType() const override { return player::EGameActionType::LOGIN; }
    player::GameAction::Parameters GetParameters() const override { return {}; }
};

// A null `gameMode` or `hero` matches any.
struct MatchEventScorerDefinition : GameEventScorerDefinition {
    static void Describe(engine::Description<MatchEventScorerDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::MATCH; }
    player::GameAction::Parameters GetParameters() const override;

    const match::GameModeDefinition* gameMode = nullptr;
    bool checkResult = false;
    match::EMatchResults result = match::EMatchResults::Victory;
    const player::CharacterDefinition* hero = nullptr;
};

struct SpellCastEventScorerDefinition : GameEventScorerDefinition {
    static void Describe(engine::Description<SpellCastEventScorerDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::CLIENT; }
    player::GameAction::Parameters GetParameters() const override;

    const match::SpellDefinition* spell = nullptr;  // null: any
    const match::GameModeDefinition* gameMode = nullptr;
};

// Counts the spell hits of both players.
struct SpellDamageDealtEventScorerDefinition : GameEventScorerDefinition {
    static void Describe(engine::Description<SpellDamageDealtEventScorerDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::CLIENT; }
    player::GameAction::Parameters GetParameters() const override;

    const match::SpellDefinition* spell = nullptr;  // null: any
    const match::GameModeDefinition* gameMode = nullptr;
};

// An action that uses up a life or a try.
struct LimitationDecreaseDefinition : engine::WithoutFields<LimitationDecreaseDefinition, GameActionCondition> {};

struct DailyLoginLimitationDecreaseDefinition
    : engine::WithoutFields<DailyLoginLimitationDecreaseDefinition, LimitationDecreaseDefinition> {
    player::EGameActionType GetActionType() const override { return player::EGameActionType::LOGIN; }
    player::GameAction::Parameters GetParameters() const override { return {}; }
};

struct MatchLimitationDecreaseDefinition : LimitationDecreaseDefinition {
    static void Describe(engine::Description<MatchLimitationDecreaseDefinition>& d);
    player::EGameActionType GetActionType() const override { return player::EGameActionType::MATCH; }
    player::GameAction::Parameters GetParameters() const override;

    match::EMatchResults result = match::EMatchResults::Victory;
    bool doCheckResult = true;
    const match::GameModeDefinition* gameMode = nullptr;
};

void RegisterEventScorers();

}
