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

// When an effect of a spell runs, and what it finds as TRIGGER_DATA.
enum class ESpellEffectTriggers {
    OnCast,
    OnHit,     // DamageResult
    OnBlock,   // DamageBlockVO
    OnCancel,  // the cause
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
    const ASpellTargetSelectorDefinition* targetSelector = nullptr;  // on whom it works
};

// A template to preload, and how many copies of it.
struct PreloadEntry {
    static void Describe(engine::Description<PreloadEntry>& d);

    app::AssetReference prefab;
    int preloadAmount = 0;
};

// What a spell does.
class SpellSequenceDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellSequenceDefinition>& d);

    std::vector<SpellEffectEntry> effectEntries;
    app::AssetReference castVisuals, nonLocalCastVisuals;  // a CastEffectVisualizer
    std::vector<PreloadEntry> preloads;
};

// One spell in the match: the cast that came from the chain, and everything that was copied from it.
class SpellEntity : public virtual engine::Living {
public:
    SpellEntity(SpellCastVO* originalCast, const std::vector<SpellEffectEntry>& effectEntries);

    SpellCastVO* OriginalCast() const { return castVos.front(); }
    const std::vector<SpellCastVO*>& CastVos() const { return castVos; }  // in the order of registration
    void RegisterCastClone(SpellCastVO* cast);                            // once

    // Runs the effects of the trigger, each on a copy of the cast with its own targets.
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

// Acts on each chain that has become a spell, after its cards are gone.
class ISpellChainConsumer {
public:
    virtual ~ISpellChainConsumer() = default;
    virtual void Build(const SpellChain& chain) = 0;
};

class SpellChainConsumerService : public core::IService {
public:
    void AddConsumer(std::shared_ptr<ISpellChainConsumer> consumer);  // once
    void RemoveConsumer(const std::shared_ptr<ISpellChainConsumer>& consumer);
    void ExecuteConsumers(const SpellChain& chain) const;

private:
    std::vector<std::shared_ptr<ISpellChainConsumer>> consumers;
};

}
