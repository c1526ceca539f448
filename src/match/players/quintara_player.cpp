/*
 * Applies changes of hit points, kills and experience to a player and raises the matching signals.
 * Hit points go through `SetHitpoints`, which stores the raw value but reports values clamped at
 * 0; `ClampHitpoints` later drops the negative rest. Experience goes from `EarnXp` through
 * `CalculateLevelUp` to `SetLevel`, with the requirements coming from an optional
 * `PlayerLevelService`.
 */
#include "match/players/quintara_player.h"

#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "match/players/match_mana.h"
#include "match/players/player_signals.h"
#include "player/player_profile.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

// Null in game modes without levels.
static const PlayerLevelService* FindLevels() {
    if (!core::GlobalContext::Services().HasBinding<PlayerLevelService>()) return nullptr;
    return core::GlobalContext::GetService<PlayerLevelService>().Get();
}

// `playerType` is declared before `config`, so it is read from `newConfig` before the move empties
// it.
QuintaraPlayer::QuintaraPlayer(Config newConfig)
    : playerType(newConfig.participant->PlayerProfile().PlayerType()),
      config(std::move(newConfig)),
      matchPlayerId(config.participant->MatchPlayerId()),
      hitPoints(config.hitPoints, config.maxHitPoints) {}

void QuintaraPlayer::SetHitpoints(int newHitpoints) {
    const int before = Hitpoints();
    hitPoints.hitPoints = newHitpoints;
    GetSignal<PlayerHitpointsChangedSignal>().Dispatch(this, before, Hitpoints());
}

// Adds to the raw value, so changes within a tick sum up: 3 hit points, then -5 and +4, give 2,
// not 4.
void QuintaraPlayer::AdjustHitpoints(int delta) { SetHitpoints(hitPoints.hitPoints + delta); }

void QuintaraPlayer::Heal(int healPower) {
    if (isKilled) return;
    // At least 0, since a swap can leave more than the maximum.
    const int missing = std::max(MaxHitpoints() - hitPoints.hitPoints, 0);
    const int healed = std::min(missing, healPower);
    AdjustHitpoints(healed);
    GetSignal<PlayerReceivedHealSignal>().Dispatch({this, healed, healPower});
}

// Raises no signal, because `Hitpoints()` already reported 0 for a negative value.
void QuintaraPlayer::ClampHitpoints() { hitPoints.hitPoints = Hitpoints(); }

void QuintaraPlayer::ChangeMaxHp(int delta) {
    if (isKilled || isInSuddenDeath) return;
    hitPoints.maxHitPoints += delta;
    if (MaxHitpoints() < hitPoints.hitPoints) SetHitpoints(MaxHitpoints());
    GetSignal<PlayerMaxHpChangedSignal>().Dispatch(this, delta);
}

void QuintaraPlayer::SetSuddenDeathMode() {
    // Must come before the flag is set, because `ChangeMaxHp` ignores changes in sudden death. A
    // maximum of 30 gets a delta of -29.
    ChangeMaxHp(1 - MaxHitpoints());
    isInSuddenDeath = true;
}

void QuintaraPlayer::SetKilled(bool hasCommittedSuicide) {
    if (isKilled) return;
    isKilled = true;
    hasComittedSuicide = hasCommittedSuicide;
    SetHitpoints(0);
}

bool QuintaraPlayer::HasMaxLevel() const {
    const auto* levels = FindLevels();
    return !levels || levels->HasPlayerMaxLevel(this);
}

int QuintaraPlayer::GetTotalRequiredXpForNextLevel() const {
    const auto* levels = FindLevels();
    return levels ? levels->GetRequiredXpPerLevel(this) : 0;
}

int QuintaraPlayer::GetRemainingRequiredXpForLevelUp() const {
    return std::max(GetTotalRequiredXpForNextLevel() - xp, 0);
}

void QuintaraPlayer::EarnXp(int xpEarned) {
    if (HasMaxLevel()) return;
    // A loss takes at most what is there: with 30 points, -50 becomes -30, and the signal reports
    // -30.
    xpEarned = std::max(xpEarned, -xp);
    xp += xpEarned;
    GetSignal<PlayerReceivedXpSignal>().Dispatch({this, xpEarned});
    CalculateLevelUp();
}

// Surplus experience is kept, but the next level comes only with the next gain.
void QuintaraPlayer::CalculateLevelUp() {
    const int required = GetTotalRequiredXpForNextLevel();
    if (HasMaxLevel() || xp < required) return;
    // `FindLevels()` can't be null here, since `HasMaxLevel()` returns true without the service.
    // With 250 points and 100 required, 150 remain, unless the new level is the highest, which
    // resets them to 0.
    const bool reachesMaximum = level + 1 >= FindLevels()->GetMaximalPlayerLevel();
    xp = reachesMaximum ? 0 : xp - required;
    SetLevel(level + 1);
}

void QuintaraPlayer::SetLevel(int newLevel) {
    if (newLevel == level) return;
    const int before = std::exchange(level, newLevel);
    GetSignal<PlayerLeveledUpSignal>().Dispatch({this, newLevel, before});
}

std::string QuintaraPlayer::ToString() const {
    return engine::Format("[QTP] MatchId: {0} - {0} - {1} - {2} - Seed: {3}", matchPlayerId,
                          PlayerProfile().PlayerName(), IsLocalPlayer() ? "Local" : "Nonlocal", Seed());
}

std::string QuintaraPlayer::ToShortString() const {
    return engine::Format("[{0} Player {1}]", IsLocalPlayer() ? "Local" : "Nonlocal", PlayerProfile().PlayerName());
}

}
