#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "match/spells/spell_entity.h"

namespace quintara::match {

// An effect that lasts as long as the active spell of its caster.
class IActiveSpellEffect {
public:
    virtual ~IActiveSpellEffect() = default;
    virtual void Activate() = 0;
    virtual void Deactivate(ESpellEffectTriggers trigger, const SpellCastParameter& triggerData) = 0;
};

// A spell that stays active until its time is over or it is broken. Until then, its caster's next spells stay in the
// queue.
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
    // Also fires the trigger of the spell.
    void Deactivate(ESpellEffectTriggers trigger, SpellCastParameter triggerData = {});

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
    std::vector<ActiveSpell*> GetActiveSpellEffects() const;  // a copy, because effects may change the active spells
    void SetActiveEffect(const QuintaraPlayer* player, ActiveSpell* activeSpell) { activeSpells[player] = activeSpell; }
    void RemoveActiveEffect(const ActiveSpell& activeSpell);  // unless its caster already has a new one

    // Turns by which the player's next wave is delayed when his active spell is broken.
    int ActiveSpellBreakTurnDelay() const { return activeSpellBreakTurnDelay; }

private:
    PlayerMap<ActiveSpell*> activeSpells;
    const int activeSpellBreakTurnDelay;
};

enum class CancelActiveSpellReason { UNDEFINED, CHEAT, NEW_CAST, PROJECTILE, SPELL_EFFECT };

struct SpellBreakVO {
    QuintaraPlayer* target;
    CancelActiveSpellReason reason;
    SpellCastParameter trigger = {};  // what broke it
};

// Requests.
class SetActiveSpellEffectSignal : public engine::Signal<ActiveSpell&> {};
class CancelActiveSpellEffectSignal : public engine::Signal<SpellBreakVO> {};
// Notifications.
class ActiveSpellEffectSetSignal : public engine::Signal<ActiveSpell&> {};
class ActiveSpellEffectCanceledSignal : public engine::Signal<ActiveSpell&> {};
class ActiveSpellEffectTimedOutSignal : public engine::Signal<ActiveSpell&> {};

// A running shield. Its power is calculated when it is needed.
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
