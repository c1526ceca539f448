#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/players/player_map.h"

namespace quintara::match {

struct DamageResult;

// The values of a heal while the target's modifiers are applied.
struct HealValues {
    int TotalDamage() const;

    int baseHeal;
    int heal = baseHeal;
    bool applyHeal = true;
    std::vector<int> damage = {};  // damage that is dealt instead of the heal
};

struct HealModification {
    int healDelta = 0;
    int damageDelta = 0;
    bool disableHeal = false;
};

// The order in which modifiers are applied: multiplication first, disabling last. Modifiers of equal priority are
// applied in the order of adding.
enum class HealModifierPriorities { BaseMultiply = 0, FlatIncrease = 1, FlatDecrease = 2, Negate = 5, Disable = 6 };

class IHealModifier {
public:
    virtual ~IHealModifier() = default;
    virtual HealModifierPriorities GetPriority() const = 0;
    virtual HealModification Modify(const HealValues& values) const = 0;
};

template<HealModifierPriorities priority> class AHealModifier : public IHealModifier {
public:
    HealModifierPriorities GetPriority() const final { return priority; }
};

class BaseMultiplyHealModifier : public AHealModifier<HealModifierPriorities::BaseMultiply> {
public:
    explicit BaseMultiplyHealModifier(int multiplier) : multiplier(multiplier) {}
    HealModification Modify(const HealValues& values) const override {
        return {values.heal * multiplier - values.heal};
    }

private:
    int multiplier;
};

class FlatIncreaseHealModifier : public AHealModifier<HealModifierPriorities::FlatIncrease> {
public:
    explicit FlatIncreaseHealModifier(int value) : value(value) {}
    HealModification Modify(const HealValues&) const override { return {value}; }

private:
    int value;
};

// Reduces the heal. With `allowDamage`, what exceeds the heal becomes damage.
class FlatDecreaseHealModifier : public AHealModifier<HealModifierPriorities::FlatDecrease> {
public:
    FlatDecreaseHealModifier(int value, bool allowDamage) : value(value), allowDamage(allowDamage) {}
    HealModification Modify(const HealValues& values) const override {
        return {-std::min(values.heal, value), allowDamage ? std::max(value - values.heal, 0) : 0};
    }

private:
    int value;
    bool allowDamage;
};

// Turns the heal into damage.
class NegateHealModifier : public AHealModifier<HealModifierPriorities::Negate> {
public:
    HealModification Modify(const HealValues& values) const override { return {0, values.heal, true}; }
};

class DisableHealModifier : public AHealModifier<HealModifierPriorities::Disable> {
public:
    HealModification Modify(const HealValues&) const override { return {0, 0, true}; }
};

// Limits the heal or damage that another modifier causes. A limit may be missing.
template<int HealModification::*delta> class ClampHealModifier : public IHealModifier {
public:
    ClampHealModifier(const IHealModifier& source, std::optional<int> min, std::optional<int> max)
        : source(source),
          min(min),
          max(max) {}
    HealModifierPriorities GetPriority() const override { return source.GetPriority(); }
    HealModification Modify(const HealValues& values) const override {
        HealModification modification = source.Modify(values);
        if (min) modification.*delta = std::max(modification.*delta, *min);
        if (max) modification.*delta = std::min(modification.*delta, *max);
        return modification;
    }

private:
    const IHealModifier& source;
    std::optional<int> min, max;
};
using HealClampHealModifier = ClampHealModifier<&HealModification::healDelta>;
using DamageClampHealModifier = ClampHealModifier<&HealModification::damageDelta>;

// Applies heal modifiers to the heals of spells. Tokens heal without it.
class HealCalculationService : public core::IService {
public:
    HealValues CalculateHeal(int matchPlayerId, int originalPower) const;
    void AddModifier(int matchPlayerId, const IHealModifier* modifier);
    void RemoveModifier(int matchPlayerId, const IHealModifier* modifier);
    void ClearModifiers(int matchPlayerId);

private:
    PlayerMap<std::vector<const IHealModifier*>> modifiers;
};

class AddHealEffectModifierSignal : public engine::Signal<QuintaraPlayer*, const IHealModifier*> {};
class RemoveHealEffectModifierSignal : public engine::Signal<QuintaraPlayer*, const IHealModifier*> {};
class HealDamagedPlayerSignal : public engine::Signal<const DamageResult&> {};  // a heal has damaged the player instead

}
