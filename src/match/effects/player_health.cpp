/*
 * Works out the hit points with which a player starts, and keeps a second set of them for each
 * player in a shared model. A player's record is made from the service's config on first access,
 * so it needs no setup. Heals and deltas end in SetHealth, which sends the signal, while a kill
 * writes the field directly and sends none. After a kill, heals and changes of the maximum are
 * ignored.
 */
#include "match/effects/player_health.h"

#include <algorithm>
#include <cmath>

#include "core/messaging/global_context.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

void PlayerHealthConfig::Describe(engine::Description<PlayerHealthConfig>& d) {
    d.Field<&PlayerHealthConfig::health>("Health").Field<&PlayerHealthConfig::maxHealth>("MaxHealth");
}

void FixedPlayerHealthDefinition::Describe(engine::Description<FixedPlayerHealthDefinition>& d) {
    d.Base<PlayerStartHealthDefinition>()
        .Fields<&FixedPlayerHealthDefinition::startHealth, &FixedPlayerHealthDefinition::startMaxHealth>();
}

PlayerHealthConfig FixedPlayerHealthDefinition::GetHealthConfig(int) const {
    return {std::min(startHealth, startMaxHealth), startMaxHealth};
}

void LeveledPlayerHealthDefinition::Describe(engine::Description<LeveledPlayerHealthDefinition>& d) {
    d.Base<PlayerStartHealthDefinition>()
        .Fields<&LeveledPlayerHealthDefinition::startHealthMultiplier,
                &LeveledPlayerHealthDefinition::startMaxHealthMultiplier>();
}

PlayerHealthConfig LeveledPlayerHealthDefinition::GetHealthConfig(int baseHitPoints) const {
    const auto share = [](float multiplier, int of) {
        constexpr float limit = 2147483520;  // the largest int that a float represents exactly
        // Rounds up, so 0.5 of 5 gives 3. The clamp comes before the cast because converting a
        // float beyond the range of int is undefined.
        return static_cast<int>(std::clamp(std::ceil(multiplier * static_cast<float>(of)), 0.0f, limit));
    };
    // Computed first, because the start health is a share of this maximum, not of the base: base
    // 1000 with multipliers 1.5 and 0.5 gives 1500 and 750.
    const int maxHealth = std::max(share(startMaxHealthMultiplier, baseHitPoints), 1);
    return {std::min(share(startHealthMultiplier, maxHealth), maxHealth), maxHealth};
}

void PlayerHealth::Kill(bool isSuicide) {
    if (isKilled) return;
    isKilled = true;
    hasComittedSuicide = isSuicide;
    hitPoints.hitPoints = 0;
}

PlayerHealth& PlayerHealthService::GetPlayerHealth(int matchPlayerId) {
    auto& health = model->healthData[matchPlayerId];
    if (!health) health.emplace(config);
    return *health;
}

void PlayerHealthService::SetHealth(int matchPlayerId, int newHealth) {
    HitPointStorage& hitPoints = GetPlayerHealth(matchPlayerId).hitPoints;
    const int before = hitPoints.GetHitPoints(false);
    hitPoints.hitPoints = newHealth;
    // Sent even if both values are equal.
    GetSignal<PlayerHitpointsChangedSignal>().Dispatch(PlayerOf(matchPlayerId), before, hitPoints.GetHitPoints(false));
}

void PlayerHealthService::ApplyHealthDelta(int matchPlayerId, int delta) {
    SetHealth(matchPlayerId, GetPlayerHealth(matchPlayerId).hitPoints.hitPoints + delta);
}

void PlayerHealthService::ApplyMaxHealthDelta(int matchPlayerId, int delta) {
    PlayerHealth& health = GetPlayerHealth(matchPlayerId);
    if (health.isKilled) return;
    // The new maximum must be stored before SetHealth runs. With 650 of 700 and a delta of -100,
    // the hit points drop to 600, and their signal precedes that of the maximum.
    const int maximum = health.hitPoints.maxHitPoints += delta;
    if (maximum < health.hitPoints.hitPoints) SetHealth(matchPlayerId, maximum);
    GetSignal<PlayerMaxHpChangedSignal>().Dispatch(PlayerOf(matchPlayerId), delta);
}

void PlayerHealthService::Heal(int matchPlayerId, int healPower) {
    const PlayerHealth& health = GetPlayerHealth(matchPlayerId);
    if (health.isKilled) return;
    // At 650 of 700, a power of 200 heals 50, and the signal carries both numbers.
    const int healed = std::min(health.hitPoints.maxHitPoints - health.hitPoints.hitPoints, healPower);
    ApplyHealthDelta(matchPlayerId, healed);
    GetSignal<PlayerReceivedHealSignal>().Dispatch({PlayerOf(matchPlayerId), healed, healPower});
}

void PlayerHealthService::ClampHitpoints(int matchPlayerId) {
    HitPointStorage& hitPoints = GetPlayerHealth(matchPlayerId).hitPoints;
    hitPoints.hitPoints = hitPoints.GetHitPoints(false);
}

QuintaraPlayer* PlayerHealthService::PlayerOf(int matchPlayerId) {
    return core::GlobalContext::GetModel<PlayerModel>()->GetPlayer(matchPlayerId);
}

}
