#include "core/pools/list_pool.h"
#include "match/effects/classes.h"
#include "match/effects/destruction.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/spells/spell_entity.h"
#include "match/spells/token_model.h"

// Effects that change cards in place: the level of spells and the lifetime of tokens.
namespace quintara::match {

using core::GlobalContext::GetSignal;
using namespace EntrySelectors;

namespace {

// Raises the level of random spell cards of each target, `levelUps` times. With a `levelCap` of 1 they reach at most
// the level of the cast, and one more for each further step.
void LevelUpSpells(const SpellCastVO& cast, int levelUps, int levelCap) {
    const int highest = cast.SpellLevel() + levelCap - 1;
    const auto selector = MaximalAmount(Randomized(Level(Spells(), std::nullopt, highest - 1)), 1);
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        core::PooledList<GridEntry*> entries;
        for (int i = 0; i < levelUps; ++i) {
            entries.clear();
            selector(GridOf(target.player), GridCoordinates::Undefined, entries);
            if (entries.empty()) return;
            AGridEntryAttachment& card = *entries[0]->Attachment();
            const int level = card.Level();
            card.SetLevel(level + 1);
            GetSignal<GridEntryLevelChangedSignal>().Dispatch(entries[0], level, level + 1);
        }
    });
}

class LevelUpSpellSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<LevelUpSpellSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&LevelUpSpellSpellEffectDefinition::count, &LevelUpSpellSpellEffectDefinition::levelCap>();
    }
    bool Execute(SpellCastVO& cast) const override {
        LevelUpSpells(cast, count, levelCap);
        return true;
    }

    int count = 1;
    int levelCap = 1;
};

// Raises spells by one level for each mana card that it destroys.
class LevelUpSpellsForManaSpellEffectDefinition : public DestroyManaSpellEffectDefinition {
public:
    static void Describe(engine::Description<LevelUpSpellsForManaSpellEffectDefinition>& d) {
        d.Base<DestroyManaSpellEffectDefinition>()
            .Fields<&LevelUpSpellsForManaSpellEffectDefinition::levelCap,
                    &LevelUpSpellsForManaSpellEffectDefinition::delay>();
    }
    ASpellEffect* GetFollowup(const std::vector<GridEntry*>& destroyed) const override {
        const int levelUps = static_cast<int>(destroyed.size());
        return Sequence(
            {Delay(delay), Do([this, levelUps](SpellCastVO& cast) { LevelUpSpells(cast, levelUps, levelCap); })});
    }

    int levelCap = 1;
    int delay = 0;  // in ticks
};

// Takes the first `count` cards that pass its filters, and changes those of them that are tokens.
class ATokenTimerSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ATokenTimerSpellEffectDefinition>& d) {
        using D = ATokenTimerSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::count, &D::manaType, &D::metaInformation>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto selector = MaximalAmount(Filtered(Filtered(Random(), EntryFilters::ManaType(manaType)),
                                                     EntryFilters::MetaInformation(metaInformation)),
                                            count);
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            core::PooledList<GridEntry*> entries;
            selector(GridOf(target.player), {}, entries);
            for (const GridEntry* entry : entries) {
                if (auto* token = entry->Attachment()->As<TokenEntryAttachment>()) ChangeTimer(*token, cast);
            }
        });
        return true;
    }
    virtual void ChangeTimer(TokenEntryAttachment& token, const SpellCastVO& cast) const = 0;

    int count = 1;                             // how many cards are taken, whatever their type
    const ManaDefinition* manaType = nullptr;  // null: any
    MetaInformation metaInformation;
};

class ResetTokenTimerSpellEffectDefinition
    : public engine::WithoutFields<ResetTokenTimerSpellEffectDefinition, ATokenTimerSpellEffectDefinition> {
public:
    void ChangeTimer(TokenEntryAttachment& token, const SpellCastVO&) const override {
        if (token.RemainingLifeTimeTicks < token.TotalLifeTimeTicks()) {
            GetSignal<ResetTokenTimerSignal>().Dispatch(&token);
        }
    }
};

// The spell itself is the anchor: only the spell that has stopped a token's timer can resume it.
class SetTokenTimerSpellEffectDefinition : public ATokenTimerSpellEffectDefinition {
public:
    static void Describe(engine::Description<SetTokenTimerSpellEffectDefinition>& d) {
        d.Base<ATokenTimerSpellEffectDefinition>().Fields<&SetTokenTimerSpellEffectDefinition::setTimerEnabled>();
    }
    void ChangeTimer(TokenEntryAttachment& token, const SpellCastVO& cast) const override {
        if (setTimerEnabled)
            token.EnableUpdate(*cast.spellEntity);
        else
            token.DisableUpdate(*cast.spellEntity);
    }

    bool setTimerEnabled = false;
};

}

void RegisterCardChangeEffects() {
    engine::Classes::Register<LevelUpSpellSpellEffectDefinition, LevelUpSpellsForManaSpellEffectDefinition,
                              ResetTokenTimerSpellEffectDefinition, SetTokenTimerSpellEffectDefinition>();
}

}
