/*
 * Defines which actions of the player raise the score of a game event or use up a life or a try.
 * Each definition turns its fields into a map of required parameters and leaves out those that
 * don't matter, and IsMetBy compares this map with the parameters of the action. Keys and values
 * are compared as text, so they must be spelled exactly as in the recorded action.
 */
#include "meta/events/event_scorers.h"

#include <algorithm>

#include "match/modes/game_mode.h"
#include "match/spells/spell_definition.h"
#include "player/character_definition.h"

namespace quintara::meta {

using engine::Description;

// A null definition adds no entry, which is how an unset field comes to match anything.
static void AddId(player::GameAction::Parameters& parameters, const char* key, const app::ADefinition* definition) {
    if (definition) parameters[key] = std::to_string(definition->Id());
}

// Casts and damage share the action type CLIENT, so the entry "actionType" has to tell them apart.
// Without it, a scorer for casts would count hits as well.
static player::GameAction::Parameters ClientParameters(player::EEventClientScoringType type,
                                                       const match::SpellDefinition* spell,
                                                       const match::GameModeDefinition* gameMode) {
    player::GameAction::Parameters parameters{{"actionType", engine::EnumName(type)}};
    AddId(parameters, "spellId", spell);
    AddId(parameters, "gameMode", gameMode);
    return parameters;
}

// The action may carry more parameters than required, but none may be missing. A required
// "gameMode" of "3" is met by an action with "gameMode" "3" and any "result", but not by one that
// has only a "result". If nothing is required, as for logins, the type alone decides.
bool GameActionCondition::IsMetBy(const player::GameAction& action) const {
    if (action.type != GetActionType()) return false;
    return std::ranges::all_of(GetParameters(), [&](const auto& required) {
        const auto found = action.parameters.find(required.first);
        return found != action.parameters.end() && found->second == required.second;
    });
}

void GameEventScorerDefinition::Describe(Description<GameEventScorerDefinition>& d) {
    using D = GameEventScorerDefinition;
    d.Base<GameActionCondition>().Fields<&D::scoreIncrease, &D::scoreDescription>();
}

void CollectMapRewardEventScorerDefinition::Describe(Description<CollectMapRewardEventScorerDefinition>& d) {
    d.Base<GameEventScorerDefinition>().Fields<&CollectMapRewardEventScorerDefinition::mapRewardType>();
}
player::GameAction::Parameters CollectMapRewardEventScorerDefinition::GetParameters() const {
    return {{"mapRewardType", engine::EnumName(mapRewardType)}};
}

void CurrencyEarnedEventScorerDefinition::Describe(Description<CurrencyEarnedEventScorerDefinition>& d) {
    d.Base<GameEventScorerDefinition>().Fields<&CurrencyEarnedEventScorerDefinition::currency>();
}
player::GameAction::Parameters CurrencyEarnedEventScorerDefinition::GetParameters() const {
    return {{"currency", engine::EnumName(currency)}};
}

void MatchEventScorerDefinition::Describe(Description<MatchEventScorerDefinition>& d) {
    using D = MatchEventScorerDefinition;
    d.Base<GameEventScorerDefinition>().Fields<&D::gameMode, &D::checkResult, &D::result, &D::hero>();
}
player::GameAction::Parameters MatchEventScorerDefinition::GetParameters() const {
    player::GameAction::Parameters parameters;
    AddId(parameters, "gameMode", gameMode);
    // An enum has no null that could stand for any result, hence the separate flag. While it is
    // off, `result` has no effect.
    if (checkResult) parameters["result"] = engine::EnumName(result);
    AddId(parameters, "heroId", hero);
    return parameters;
}

void SpellCastEventScorerDefinition::Describe(Description<SpellCastEventScorerDefinition>& d) {
    using D = SpellCastEventScorerDefinition;
    d.Base<GameEventScorerDefinition>().Fields<&D::spell, &D::gameMode>();
}
player::GameAction::Parameters SpellCastEventScorerDefinition::GetParameters() const {
    return ClientParameters(player::EEventClientScoringType::SpellCast, spell, gameMode);
}

void SpellDamageDealtEventScorerDefinition::Describe(Description<SpellDamageDealtEventScorerDefinition>& d) {
    using D = SpellDamageDealtEventScorerDefinition;
    d.Base<GameEventScorerDefinition>().Fields<&D::spell, &D::gameMode>();
}
player::GameAction::Parameters SpellDamageDealtEventScorerDefinition::GetParameters() const {
    return ClientParameters(player::EEventClientScoringType::DamageDealt, spell, gameMode);
}

void MatchLimitationDecreaseDefinition::Describe(Description<MatchLimitationDecreaseDefinition>& d) {
    using D = MatchLimitationDecreaseDefinition;
    d.Base<LimitationDecreaseDefinition>().Fields<&D::result, &D::doCheckResult, &D::gameMode>();
}
// Uses the same keys as MatchEventScorerDefinition, because both are compared with actions of the
// type MATCH.
player::GameAction::Parameters MatchLimitationDecreaseDefinition::GetParameters() const {
    player::GameAction::Parameters parameters;
    if (doCheckResult) parameters["result"] = engine::EnumName(result);
    AddId(parameters, "gameMode", gameMode);
    return parameters;
}

// A new scorer or limitation has to be added to these lists. The base classes are left out: they
// are abstract, so no object of them can be created.
void RegisterEventScorers() {
    engine::Classes::Register<CollectMapRewardEventScorerDefinition, CurrencyEarnedEventScorerDefinition,
                              LoginEventScorerDefinition, MatchEventScorerDefinition, SpellCastEventScorerDefinition,
                              SpellDamageDealtEventScorerDefinition>();
    engine::Classes::Register<DailyLoginLimitationDecreaseDefinition, MatchLimitationDecreaseDefinition>();
}

}
