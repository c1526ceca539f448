/*
 * Strategies that tell how strongly an effect acts on a target, so that one loop can heal by the
 * power of the cast, by somebody's hit points or by a leveled amount. HealTargets asks the
 * provider once for each target and passes the answer to Heal.
 */
#pragma once

#include <algorithm>

#include "match/effects/effect_components.h"
#include "match/effects/wrapping.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

// The power with which an effect acts on one target.
class IPowerProvider {
public:
    virtual ~IPowerProvider() = default;
    virtual int GetPower(const SpellCastTargetVO& target) const = 0;
};

class CastPowerProvider : public IPowerProvider {
public:
    int GetPower(const SpellCastTargetVO& target) const override { return target.power; }
};

class CasterHealthPowerProvider : public IPowerProvider {
public:
    int GetPower(const SpellCastTargetVO& target) const override { return target.castData->caster->Hitpoints(); }
};

class TargetHealthPowerProvider : public IPowerProvider {
public:
    int GetPower(const SpellCastTargetVO& target) const override { return target.player->Hitpoints(); }
};

class MissingTargetHealthPowerProvider : public IPowerProvider {
public:
    int GetPower(const SpellCastTargetVO& target) const override {
        // Never negative, so a player above his maximum counts as missing nothing.
        return std::max(target.player->MaxHitpoints() - target.player->Hitpoints(), 0);
    }
};

// `basePower` is that of level 1.
class LeveledPowerProvider : public IPowerProvider {
public:
    LeveledPowerProvider(int basePower, int multiplier) : basePower(basePower), multiplier(multiplier) {}
    int GetPower(const SpellCastTargetVO& target) const override {
        // Only basePower grows with the level here. A target power of 120, a multiplier of 2 and a
        // leveled base of 30 give 270.
        return Plus(Times(target.power, multiplier), Leveled(*target.castData, basePower));
    }

private:
    const int basePower, multiplier;
};

inline void HealTargets(SpellCastVO& cast, const IPowerProvider& power) {
    // Asks right before each heal, so a provider that reads hit points sees the heals of earlier
    // targets.
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) { Heal(cast, target.player, power.GetPower(target)); });
}

}
