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

// A note on a cast, or what caused a trigger. The records that it points to live as long as the match.
using SpellCastParameter =
    std::variant<std::monostate, bool, int, const DamageResult*, const DamageBlockVO*, const NonDamageHitResult*,
                 const GridEntry*, const PlayerLevelUpVO*, const ActiveSpell*>;

struct SpellCastTargetVO {
    SpellCastTargetVO(const SpellCastVO* castData, QuintaraPlayer* player);

    const SpellCastVO* castData;
    QuintaraPlayer* player;
    int power;  // of the cast when it got this target
};

// One spell on its way from its chain to its effects. Effects work on copies, and change them.
struct SpellCastVO {
    SpellCastVO(const ISpellCard* card, QuintaraPlayer* caster, int castTurn, int castDurationTicks,
                SpellPower castPower, int spellLength, bool hasModifiedLevel);

    const SpellDefinition* Spell() const { return card->SpellDefinition(); }
    int SpellLevel() const { return card->Level(); }

    // In the match store. The spell entity knows the copies from then on.
    SpellCastVO* Clone(bool includeTargets);

    void SetTargets(const std::vector<QuintaraPlayer*>& players);  // each with the power of this moment
    void AddTarget(QuintaraPlayer* player) { targets.emplace_back(this, player); }

    // A global parameter is set on every cast of the spell.
    void SetSpellCastParameter(ESpellCastParameters parameter, SpellCastParameter value,
                               bool isGlobalParameter = false);
    template<class T> T GetSpellCastParameter(ESpellCastParameters parameter, T defaultValue = {}) const {
        const T* value = std::get_if<T>(&parameters[IndexOf(parameter)]);
        return value ? *value : defaultValue;
    }

    QuintaraPlayer* caster;
    int castTurn;           // from which it may start
    int castDurationTicks;  // before the modifiers of the caster
    SpellEntity* spellEntity = nullptr;
    const ISpellCard* card;
    int spellLength;  // of the chain
    SpellPower castPower;
    std::vector<SpellCastTargetVO> targets;  // on whom the current effect works
    QuintaraPlayer* effectProxy;             // in whose name it acts; the caster until an effect changes it
    bool hasModifiedLevel;                   // so that the cards which it makes show their level

private:
    friend SpellEntity;

    static int IndexOf(ESpellCastParameters parameter) { return static_cast<int>(parameter) - 1; }

    std::array<SpellCastParameter, 5> parameters;
    bool isRegistered = false;  // the spell entity knows it
};

// The way of a cast.
class CreateSpellSignal : public engine::Signal<const SpellChain&> {};    // a request: the chain is locked in
class SpellCreatedSignal : public engine::Signal<const SpellChain&> {};   // its cast is made, and not queued yet
class AddSpellToCastQeueSignal : public engine::Signal<SpellCastVO&> {};  // a request
class SpellCastEnqueuedSignal : public engine::Signal<SpellCastVO&> {};
class PlayerCastQueueUpdatedSignal : public engine::Signal<QuintaraPlayer*> {};
class SpellCastStartedSignal : public engine::Signal<SpellCastVO&> {};
class SpellCastFinishedSignal : public engine::Signal<SpellCastVO&> {};
class ActivateSpellSignal : public engine::Signal<SpellCastVO&> {};  // a request, right after it has finished
class SpellCastModifiedSignal : public engine::Signal<SpellCastVO&> {};
class SpellHitReceivedSignal : public engine::Signal<bool, SpellCastVO&> {};  // whether it was damage
class SpellMissedSignal : public engine::Signal<const SpellCastTargetVO&, const SpellDefinition&> {};
class SpellBuiltFromChainSignal : public engine::Signal<QuintaraPlayer*, const ManaDefinition*> {};

}
