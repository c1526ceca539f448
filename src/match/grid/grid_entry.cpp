#include "match/grid/grid_entry.h"

#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "match/effects/spell_power_modifiers.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_details.h"
#include "match/spells/token_match_definition.h"
#include "match/spells/token_model.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

static DefaultSpellPowerModifier defaultPower;  // stateless, so all cards share it

void GridEntry::Spawn(const GridEntrySpawnEventVO& event) {
    isOnGrid = true;
    coordinates = event.coordinates;
    attachment->AttachTo(this);
    EventSignal.Dispatch(event);
}

void GridEntry::UpdateCoordinate(const GridEntryMoveEventVO& event) {
    coordinates = event.newCoordinate;
    movementTick = event.tick;
    EventSignal.Dispatch(event);
}

void GridEntry::Destroy(const GridEntryDestroyEventVO& event) {
    isOnGrid = false;
    EventSignal.Dispatch(event);
    attachment->DetachFrom(this);
    EventSignal.ClearListeners();
}

void AGridEntryAttachment::DetachFrom(GridEntry*) {
    entry = nullptr;
    InteractionEventDispatcher.ClearListeners();
}

void AGridEntryAttachment::SetLevel(int newLevel) {
    if (newLevel == level) return;
    const int oldLevel = std::exchange(level, newLevel);
    InteractionEventDispatcher.LevelChangedSignal.Dispatch(oldLevel, newLevel);
}

SpellEntryAttachment::SpellEntryAttachment(const SpellDefinition* spell, int level, bool forceLevelDisplay)
    : AGridEntryAttachment(type, spell->manaType, level, forceLevelDisplay),
      spell(spell) {
    SpellPowerModifiers.reserve(1 + spell->spellPowerModifiers.size());
    SpellPowerModifiers.push_back(&defaultPower);
    for (const auto* modifier : spell->spellPowerModifiers) SpellPowerModifiers.push_back(modifier->GetModifier(*this));
}

int SpellEntryAttachment::DefinitionId() const { return spell->Id(); }
int SpellEntryAttachment::BasePower() const { return spell->GetCalculatedPower(Level()); }
bool SpellEntryAttachment::HasMetaInformation(EEffectMetaInformation tag) const { return spell->HasMeta(tag); }
std::string SpellEntryAttachment::ToString() const {
    return engine::Format("[SpellEntry - {0}]", spell->description ? spell->description->name : spell->Path());
}

ManaEntryAttachment::ManaEntryAttachment(const ManaDefinition* manaType, int level, bool forceLevelDisplay)
    : AGridEntryAttachment(type, manaType, level, forceLevelDisplay) {
    SpellPowerModifiers.push_back(&defaultPower);
}

int ManaEntryAttachment::DefinitionId() const { return ManaType()->Id(); }
std::string ManaEntryAttachment::ToString() const { return engine::Format("[ManaEntry - {0}]", ManaType()->name); }

TokenEntryAttachment::TokenEntryAttachment(QuintaraPlayer* creator, const TokenDefinition* definition, int level,
                                           bool forceLevelDisplay)
    : AGridEntryAttachment(type, definition->manaType, level, forceLevelDisplay),
      definition(definition),
      creator(creator) {
    if (definition->lifeTime == ETokenLifeTimes::None)
        DisableUpdate(*this);
    else
        totalLifeTimeTicks =
            core::GlobalContext::GetService<SpellDurationService>()->GetTokenLifeTimeTicks(definition->lifeTime);
    ResetTimer();
}

int TokenEntryAttachment::DefinitionId() const { return definition->Id(); }
bool TokenEntryAttachment::HasMetaInformation(EEffectMetaInformation tag) const { return definition->HasMeta(tag); }
std::string TokenEntryAttachment::ToString() const { return engine::Format("[TokenEntry - {0}]", definition->Path()); }

bool TokenEntryAttachment::IsConsumable() const { return definition->isConsumable; }
bool TokenEntryAttachment::HasLifeTime() const {
    return definition->lifeTime != ETokenLifeTimes::None && UpdateLifeTime();
}

void TokenEntryAttachment::ResetTimer() {
    RemainingLifeTimeTicks = totalLifeTimeTicks;
    OnTimerResetSignal.Dispatch();
}

void TokenEntryAttachment::AttachTo(GridEntry* newEntry) {
    AGridEntryAttachment::AttachTo(newEntry);
    owner = newEntry->Grid()->Owner();
    tokenEffect = definition->matchDefinition->InstantiateEffect(*this);
    // Added after the listeners of the entry's views, so that they show the token before its effect begins.
    newEntry->EventSignal.AddListener(engine::Bind<&TokenEntryAttachment::OnEntryEvent>(this));
}

void TokenEntryAttachment::OnEntryEvent(const GridEntryEvent& event) {
    if (!std::holds_alternative<GridEntrySpawnEventVO>(event)) return;
    tokenEffect->AttachTo(this);
    GetSignal<RegisterTokenSignal>().Dispatch(this);
}

void TokenEntryAttachment::DetachFrom(GridEntry* oldEntry) {
    tokenEffect->Detach(false);
    oldEntry->EventSignal.RemoveListener(engine::Bind<&TokenEntryAttachment::OnEntryEvent>(this));
    GetSignal<UnregisterTokenSignal>().Dispatch(this);
    AGridEntryAttachment::DetachFrom(oldEntry);
}

}
