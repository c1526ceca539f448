#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "match/spells/spell_entity.h"

namespace quintara::match {

// An effect that goes on as the active spell of its caster.
class IActiveSpellEffect {
public:
    virtual ~IActiveSpellEffect() = default;
    virtual void Activate() = 0;
    virtual void Deactivate(ESpellEffectTriggers trigger, const SpellCastParameter& triggerData) = 0;
};

// A spell that stays with its caster until its time is over or somebody breaks it. Casts wait for its end.
class ActiveSpell : public virtual engine::Living {
public:
    ActiveSpell(SpellCastVO* spellData, IActiveSpellEffect* spell, int activationTick, int tickDuration)
        : spellData(spellData),
          spell(spell),
          activationTick(activationTick),
          endTick(activationTick + tickDuration) {}

    SpellCastVO& SpellData() const { return *spellData; }
    int ActivationTick() const { return activationTick; }
    int EndTick() const { return endTick; }
    bool IsRunning() const { return isRunning; }
    std::optional<ESpellEffectTriggers> DeactivateTrigger() const { return deactivateTrigger; }  // once it has ended

    void Activate();
    void Deactivate(ESpellEffectTriggers trigger, SpellCastParameter triggerData = {});  // runs the spell's effects

private:
    SpellCastVO* const spellData;
    IActiveSpellEffect* const spell;
    const int activationTick, endTick;
    bool isRunning = false;
    std::optional<ESpellEffectTriggers> deactivateTrigger;
};

// At most one active spell per player.
class ActiveSpellEffectModel : public core::IModel {
public:
    explicit ActiveSpellEffectModel(int activeSpellBreakTurnDelay)
        : activeSpellBreakTurnDelay(activeSpellBreakTurnDelay) {}

    bool HasActiveSpellEffect(const QuintaraPlayer* player) const { return GetActiveEffect(player) != nullptr; }
    ActiveSpell* GetActiveEffect(const QuintaraPlayer* player) const;  // or null
    std::vector<ActiveSpell*> GetActiveSpellEffects() const;  // effects may change them while you walk the list
    void SetActiveEffect(const QuintaraPlayer* player, ActiveSpell* activeSpell) { activeSpells[player] = activeSpell; }
    void RemoveActiveEffect(const ActiveSpell& activeSpell);  // unless its caster has another one by now

    int ActiveSpellBreakTurnDelay() const { return activeSpellBreakTurnDelay; }  // of the next wave of who is broken

private:
    PlayerMap<ActiveSpell*> activeSpells;
    const int activeSpellBreakTurnDelay;
};

enum class CancelActiveSpellReason { UNDEFINED, CHEAT, NEW_CAST, PROJECTILE, SPELL_EFFECT };

struct SpellBreakVO {
    QuintaraPlayer* target;
    CancelActiveSpellReason reason;
    SpellCastParameter trigger = {};  // what caused it
};

// Requests,
class SetActiveSpellEffectSignal : public engine::Signal<ActiveSpell&> {};
class CancelActiveSpellEffectSignal : public engine::Signal<SpellBreakVO> {};
// and news.
class ActiveSpellEffectSetSignal : public engine::Signal<ActiveSpell&> {};
class ActiveSpellEffectCanceledSignal : public engine::Signal<ActiveSpell&> {};
class ActiveSpellEffectTimedOutSignal : public engine::Signal<ActiveSpell&> {};

// A shield that is up. Its power is asked for when it is needed.
struct ActiveShield {
    int GetShieldPower() const { return shieldPowerGetter(target); }

    QuintaraPlayer* target;
    std::function<int(const QuintaraPlayer*)> shieldPowerGetter;
};

class ShieldModel : public core::IModel {
public:
    void AddShield(const QuintaraPlayer* player, const ActiveShield* shield) { shields[player].push_back(shield); }
    void RemoveShield(const QuintaraPlayer* player, const ActiveShield* shield) { std::erase(shields[player], shield); }
    bool HasActiveShield(const QuintaraPlayer* player) const;
    const ActiveShield* GetStrongestShield(const QuintaraPlayer* player) const;  // or null

private:
    PlayerMap<std::vector<const ActiveShield*>> shields;
};

}
