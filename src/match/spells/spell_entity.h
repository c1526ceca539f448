#pragma once

#include <memory>
#include <vector>

#include "app/assets/asset_reference.h"
#include "engine/assets.h"
#include "match/players/player_map.h"
#include "match/spells/spell_cast.h"

namespace quintara::match {

class ASpellEffectDefinition;
class ASpellTargetSelectorDefinition;

// The events on which a spell's effects run. The comments name the type of TRIGGER_DATA.
enum class ESpellEffectTriggers {
    OnCast,
    OnHit,     // DamageResult
    OnBlock,   // DamageBlockVO
    OnCancel,  // what cancelled it
    OnTimeOut,
    OnCastStart,
    OnNonDamageHit,      // NonDamageHitResult
    OnBlocked,           // DamageResult or DamageBlockVO
    OnDamageTaken,       // DamageResult
    OnSpellBroken,       // DamageResult or NonDamageHitResult
    OnGridEntrySpawned,  // GridEntry
    OnLevelUp            // PlayerLevelUpVO
};

struct SpellEffectEntry {
    static void Describe(engine::Description<SpellEffectEntry>& d);

    ESpellEffectTriggers trigger = ESpellEffectTriggers::OnCast;
    const ASpellEffectDefinition* effectDefinition = nullptr;
    const ASpellTargetSelectorDefinition* targetSelector = nullptr;  // chooses the targets of the effect
};

// A template to preload, and how many copies of it.
struct PreloadEntry {
    static void Describe(engine::Description<PreloadEntry>& d);

    app::AssetReference prefab;
    int preloadAmount = 0;
};

// The authored effects of a spell.
class SpellSequenceDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellSequenceDefinition>& d);

    std::vector<SpellEffectEntry> effectEntries;
    app::AssetReference castVisuals, nonLocalCastVisuals;  // a CastEffectVisualizer
    std::vector<PreloadEntry> preloads;
};

// A cast spell in the match: the original cast and all copies of it.
class SpellEntity : public virtual engine::Living {
public:
    SpellEntity(SpellCastVO* originalCast, const std::vector<SpellEffectEntry>& effectEntries);

    SpellCastVO* OriginalCast() const { return castVos.front(); }
    const std::vector<SpellCastVO*>& CastVos() const { return castVos; }  // in the order of registration
    void RegisterCastClone(SpellCastVO* cast);                            // does nothing for a registered cast

    // Runs the effects of this trigger. Each gets a copy of the cast, with targets of its own selector.
    void FireTrigger(ESpellEffectTriggers trigger, SpellCastVO& cast, SpellCastParameter triggerData = {});

private:
    std::vector<SpellCastVO*> castVos;
    int triggerDepth = 0;
    const std::vector<SpellEffectEntry>& effectEntries;
};

class SpellEffectService : public core::IService {
public:
    bool IsSpellEffectTarget(const ASpellTargetSelectorDefinition& selector, const SpellCastVO& cast,
                             const QuintaraPlayer* player) const;
    const app::AssetReference& GetCastVisualizer(const SpellDefinition* spell, const QuintaraPlayer* player) const;
};

// Called for each chain that has become a spell, after its cards are destroyed.
class ISpellChainConsumer {
public:
    virtual ~ISpellChainConsumer() = default;
    virtual void Build(const SpellChain& chain) = 0;
};

class SpellChainConsumerService : public core::IService {
public:
    void AddConsumer(std::shared_ptr<ISpellChainConsumer> consumer);  // does nothing if it was already added
    void RemoveConsumer(const std::shared_ptr<ISpellChainConsumer>& consumer);
    void ExecuteConsumers(const SpellChain& chain) const;

private:
    std::vector<std::shared_ptr<ISpellChainConsumer>> consumers;
};

}
