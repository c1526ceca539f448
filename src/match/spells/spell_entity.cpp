/*
 * Runs the authored effects of a cast spell and keeps the services around it. FireTrigger goes
 * through the entries of one trigger in authored order; each gets its own copy of the cast, has
 * its selector choose targets for that copy and executes on it. Hits are then announced by a
 * global signal. The services answer questions about targets and visuals, and pass finished chains
 * to their consumers.
 */
#include "match/spells/spell_entity.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/pools/list_pool.h"
#include "match/effects/spell_effect.h"
#include "match/spells/target_selectors.h"

namespace quintara::match {

// Keeps a reference to the entries, so their owner must outlive this entity. The original is
// registered first because OriginalCast returns the front of the list; it must not be registered
// already, or the list would stay empty.
SpellEntity::SpellEntity(SpellCastVO* originalCast, const std::vector<SpellEffectEntry>& effectEntries)
    : effectEntries(effectEntries) {
    RegisterCastClone(originalCast);
}

void SpellEntity::RegisterCastClone(SpellCastVO* cast) {
    // The flag on the cast is set and tested in one step, so a second registration adds nothing.
    if (!std::exchange(cast->isRegistered, true)) castVos.push_back(cast);
}

void SpellEntity::FireTrigger(ESpellEffectTriggers trigger, SpellCastVO& cast, SpellCastParameter triggerData) {
    // Effects that trigger each other endlessly would overflow the stack.
    constexpr int maximalDepth = 32;
    // The depth counts nested calls on this entity. The first call sees 0, and the 33rd nested one
    // sees 32 and returns without effects or signal.
    if (triggerDepth >= maximalDepth) {
        return core::Logger<SpellEntity>().LogError("The effects of '{0}' trigger each other without end!",
                                                    cast.Spell()->ToString());
    }
    ++triggerDepth;
    core::PooledList<QuintaraPlayer*> targets;
    for (const SpellEffectEntry& entry : effectEntries) {
        if (entry.trigger != trigger) continue;
        SpellCastVO* copy = cast.Clone(true);
        // Index 0 is the default argument, which means no data; the copy's parameter is then left
        // alone.
        if (triggerData.index() > 0) copy->SetSpellCastParameter(ESpellCastParameters::TRIGGER_DATA, triggerData);
        // The list is reused for all entries, so the targets of the previous one have to go first.
        targets.clear();
        entry.targetSelector->SelectTargets(*copy, targets);
        copy->SetTargets(targets);
        entry.effectDefinition->GetEffect()->Execute(*copy);
    }
    --triggerDepth;

    const bool isDamage = trigger == ESpellEffectTriggers::OnHit;
    // Sent after the effects have run, with the cast that was passed in and not a copy, even if no
    // entry has this trigger.
    if (isDamage || trigger == ESpellEffectTriggers::OnNonDamageHit) {
        core::GlobalContext::GetSignal<SpellHitReceivedSignal>().Dispatch(isDamage, cast);
    }
}

bool SpellEffectService::IsSpellEffectTarget(const ASpellTargetSelectorDefinition& selector, const SpellCastVO& cast,
                                             const QuintaraPlayer* player) const {
    core::PooledList<QuintaraPlayer*> targets;
    selector.SelectTargets(cast, targets);
    return std::ranges::find(targets, player) != targets.end();
}

const app::AssetReference& SpellEffectService::GetCastVisualizer(const SpellDefinition* spell,
                                                                 const QuintaraPlayer* player) const {
    const SpellSequenceDefinition& sequence = *spell->sequence;
    // Other players' casts use their own visuals only if these are set, and otherwise share the
    // local player's.
    const bool isOther = !player->IsLocalPlayer() && sequence.nonLocalCastVisuals.IsSet();
    return isOther ? sequence.nonLocalCastVisuals : sequence.castVisuals;
}

void SpellChainConsumerService::AddConsumer(std::shared_ptr<ISpellChainConsumer> consumer) {
    if (std::ranges::find(consumers, consumer) == consumers.end()) consumers.push_back(std::move(consumer));
}

void SpellChainConsumerService::RemoveConsumer(const std::shared_ptr<ISpellChainConsumer>& consumer) {
    std::erase(consumers, consumer);
}

void SpellChainConsumerService::ExecuteConsumers(const SpellChain& chain) const {
    // Iterates over a copy, since a consumer may add or remove consumers in Build. One removed
    // meanwhile is still called this time, and the copy keeps it alive.
    for (const auto& consumer : std::vector(consumers)) consumer->Build(chain);
}

void SpellEffectEntry::Describe(engine::Description<SpellEffectEntry>& d) {
    using D = SpellEffectEntry;
    d.Fields<&D::trigger, &D::effectDefinition, &D::targetSelector>();
}

void PreloadEntry::Describe(engine::Description<PreloadEntry>& d) {
    d.Field<&PreloadEntry::prefab>("Prefab").Field<&PreloadEntry::preloadAmount>("PreloadAmount");
}

void SpellSequenceDefinition::Describe(engine::Description<SpellSequenceDefinition>& d) {
    using D = SpellSequenceDefinition;
    d.Base<Asset>().Fields<&D::effectEntries, &D::castVisuals, &D::nonLocalCastVisuals, &D::preloads>();
}

}
