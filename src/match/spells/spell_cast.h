#pragma once

#include <array>
#include <variant>
#include <vector>

#include "engine/signal.h"
#include "match/effects/spell_power.h"
#include "match/spells/spell_card.h"

namespace quintara::match {

class ActiveSpell;
class GridEntry;
class ManaDefinition;
class QuintaraPlayer;
class SpellEntity;
struct DamageBlockVO;
struct DamageResult;
struct NonDamageHitResult;
struct PlayerLevelUpVO;
struct SpellCastVO;

enum class ESpellCastParameters { HAS_BLOCKED = 1, WAS_BLOCKED_ONCE, WAS_EXECUTED, BLOCKED_DAMAGE, TRIGGER_DATA };

// A value that is attached to a cast, such as the event that caused a trigger. The pointers are valid until the end of
// the match.
using SpellCastParameter =
    std::variant<std::monostate, bool, int, const DamageResult*, const DamageBlockVO*, const NonDamageHitResult*,
                 const GridEntry*, const PlayerLevelUpVO*, const ActiveSpell*>;

struct SpellCastTargetVO {
    SpellCastTargetVO(const SpellCastVO* castData, QuintaraPlayer* player);

    const SpellCastVO* castData;
    QuintaraPlayer* player;
    int power;  // the power of the cast when the target was added
};

// A spell from the locked-in chain to the end of its effects. Each effect gets a copy, which it may change.
struct SpellCastVO {
    SpellCastVO(const ISpellCard* card, QuintaraPlayer* caster, int castTurn, int castDurationTicks,
                SpellPower castPower, int spellLength, bool hasModifiedLevel);

    const SpellDefinition* Spell() const { return card->SpellDefinition(); }
    int SpellLevel() const { return card->Level(); }

    // Creates a copy in the match store, and registers it with the spell entity.
    SpellCastVO* Clone(bool includeTargets);

    void SetTargets(const std::vector<QuintaraPlayer*>& players);  // each gets the current power
    void AddTarget(QuintaraPlayer* player) { targets.emplace_back(this, player); }

    // `isGlobalParameter`: sets it for all casts of this spell.
    void SetSpellCastParameter(ESpellCastParameters parameter, SpellCastParameter value,
                               bool isGlobalParameter = false);
    template<class T> T GetSpellCastParameter(ESpellCastParameters parameter, T defaultValue = {}) const {
        const T* value = std::get_if<T>(&parameters[IndexOf(parameter)]);
        return value ? *value : defaultValue;
    }

    QuintaraPlayer* caster;
    int castTurn;           // the first turn in which it may start
    int castDurationTicks;  // before the caster's modifiers
    SpellEntity* spellEntity = nullptr;
    const ISpellCard* card;
    int spellLength;  // the length of the chain
    SpellPower castPower;
    std::vector<SpellCastTargetVO> targets;  // the targets of the current effect
    QuintaraPlayer* effectProxy;  // the player who appears to cast the effect; the caster unless an effect changes it
    bool hasModifiedLevel;        // if true, cards that the cast creates show their level

private:
    friend SpellEntity;

    static int IndexOf(ESpellCastParameters parameter) { return static_cast<int>(parameter) - 1; }

    std::array<SpellCastParameter, 5> parameters;
    bool isRegistered = false;  // whether the spell entity has it in its list
};

// The stages of a cast, in this order.
class CreateSpellSignal : public engine::Signal<const SpellChain&> {};    // a request; the chain is locked in
class SpellCreatedSignal : public engine::Signal<const SpellChain&> {};   // the cast exists, but is not queued yet
class AddSpellToCastQeueSignal : public engine::Signal<SpellCastVO&> {};  // a request
class SpellCastEnqueuedSignal : public engine::Signal<SpellCastVO&> {};
class PlayerCastQueueUpdatedSignal : public engine::Signal<QuintaraPlayer*> {};
class SpellCastStartedSignal : public engine::Signal<SpellCastVO&> {};
class SpellCastFinishedSignal : public engine::Signal<SpellCastVO&> {};
// A request, directly after `SpellCastFinishedSignal`.
class ActivateSpellSignal : public engine::Signal<SpellCastVO&> {};
class SpellCastModifiedSignal : public engine::Signal<SpellCastVO&> {};
class SpellHitReceivedSignal : public engine::Signal<bool, SpellCastVO&> {};  // true: damage, false: another hit
class SpellMissedSignal : public engine::Signal<const SpellCastTargetVO&, const SpellDefinition&> {};
class SpellBuiltFromChainSignal : public engine::Signal<QuintaraPlayer*, const ManaDefinition*> {};

}
