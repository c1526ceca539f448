#pragma once

#include <vector>

#include "match/effects/spell_effect.h"
#include "match/grid/entry_selectors.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_audio_definition.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

// Destroys the cards that the selector finds on the target's grid, and returns them. Their attachments stay valid.
std::vector<GridEntry*> DestroyEntries(QuintaraPlayer* target, const GridEntrySelector& selector,
                                       const GridEntryDestroyEventVO& event);

// Destroys cards on the grids of its targets. Derived classes choose the cards and a follow-up effect. The result is
// that of the follow-up effect, or, without one, whether any card was destroyed.
class ADestructionSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<ADestructionSpellEffectDefinition>& d) {
        d.Base<ASpellEffectDefinition>().Fields<&ADestructionSpellEffectDefinition::manaType>();
    }
    ASpellEffect* GetEffect() const override;

    virtual GridEntrySelector GetSelector() const = 0;
    virtual ASpellEffect* GetFollowup(const std::vector<GridEntry*>& /*destroyed*/) const { return nullptr; }
    virtual ASpellEffect* GetFailure() const { return nullptr; }

    const ManaDefinition* manaType = nullptr;  // for the look of the destruction
    EDestructionSources source;
    SpellAudioDefinition destroyAudio;

protected:
    explicit ADestructionSpellEffectDefinition(EDestructionSources source = EDestructionSources::Effect)
        : source(source) {}
};

// Destroys cards of any type that pass all filters. An empty filter accepts everything.
class ADestroyEntriesSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<ADestroyEntriesSpellEffectDefinition>& d);
    GridEntrySelector GetSelector() const override;
    ASpellEffect* GetFollowup(const std::vector<GridEntry*>& destroyed) const final;
    ASpellEffect* GetFailure() const override;
    virtual ASpellEffect* GetFollowupSpellEffect(const std::vector<GridEntry*>& destroyed) const = 0;

    int amount = 0;
    int effectDelayTicks = 0;
    bool filterTokens = false;  // only tokens
    MetaInformation spellMetaInformation;
    std::vector<const SpellCategoryDefinition*> spellCategories;
    std::vector<const ManaDefinition*> manaFilter;
    const ASpellEffectDefinition *successEffect = nullptr, *failEffect = nullptr;

protected:
    ADestroyEntriesSpellEffectDefinition() : ADestructionSpellEffectDefinition(EDestructionSources::Cast) {}
};

class DestroyManaSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyManaSpellEffectDefinition>& d);
    GridEntrySelector GetSelector() const override;

    int amount = 0;
    std::vector<const ManaDefinition*> targetManaTypes;  // empty: any
};

}
