/*
 * Destroys cards on players' grids as spell effects, with an optional second effect afterwards. A
 * definition's GetEffect creates an effect that asks it for a selector, runs that on each target's
 * grid through DestroyEntries, and gathers the hits in one list. GetFollowup receives that list;
 * if it is empty, GetFailure is asked instead. The concrete definitions differ in how they stack
 * filters, orders and limits into a selector and in what follows. Effects refer back to their
 * definition, so it has to outlive the casts that use it.
 */
#include "match/effects/classes.h"
#include "match/effects/destruction.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/effects/power_providers.h"
#include "match/effects/spawning.h"
#include "match/engine/match_stage.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/players/match_mana.h"
#include "match/players/player_model.h"
#include "match/spells/target_selectors.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using namespace EntrySelectors;

using Entries = std::vector<GridEntry*>;
using ManaTypes = std::vector<const ManaDefinition*>;

// The selector fills the list before the first signal goes out, so a reaction that changes the
// grid midway cannot disturb the loop or add cards to it.
Entries DestroyEntries(QuintaraPlayer* target, const GridEntrySelector& selector,
                       const GridEntryDestroyEventVO& event) {
    Entries entries;
    selector(GridOf(target), {}, entries);
    for (GridEntry* entry : entries) GetSignal<DestroyGridEntrySignal>().Dispatch(entry, event);
    return entries;  // may include cards that were already destroyed by a reaction to an earlier one
}

namespace {

class DestroyGridEntriesSpellEffect : public ASpellEffect {
public:
    explicit DestroyGridEntriesSpellEffect(const ADestructionSpellEffectDefinition& definition)
        : definition(definition) {}

protected:
    // The selector is built once but run for each target, so a limit inside it counts per grid: an
    // amount of 2 with three targets can destroy up to 6 cards.
    void OnExecute(SpellCastVO& cast) override {
        GetService<IMatchStage>()->Play(definition.destroyAudio);
        const GridEntrySelector selector = definition.GetSelector();
        Entries destroyed;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            std::ranges::copy(
                DestroyEntries(target.player, selector, {definition.source, cast.effectProxy, definition.manaType}),
                std::back_inserter(destroyed));
        });
        // One destroyed card on one target's grid makes the whole execution a success, even if the
        // other targets lost nothing.
        const bool wasSuccessful = !destroyed.empty();
        ASpellEffect* followup = wasSuccessful ? definition.GetFollowup(destroyed) : definition.GetFailure();
        // Null is allowed from both methods and means that nothing more happens, so the effect has
        // to finish itself here.
        if (!followup) return FinishExecution(wasSuccessful);
        // The follow-up may take several ticks. FinishExecution is handed over as its callback,
        // which is why this effect must not finish itself on this path as well.
        followup->Execute(cast, engine::Bind<&DestroyGridEntriesSpellEffect::FinishExecution>(this));
    }

private:
    const ADestructionSpellEffectDefinition& definition;
};

}

ASpellEffect* ADestructionSpellEffectDefinition::GetEffect() const {
    return MakeInMatch<DestroyGridEntriesSpellEffect>(*this);
}

void ADestroyEntriesSpellEffectDefinition::Describe(engine::Description<ADestroyEntriesSpellEffectDefinition>& d) {
    using D = ADestroyEntriesSpellEffectDefinition;
    d.Base<ADestructionSpellEffectDefinition>()
        .Fields<&D::amount>()
        .Field<&D::source>("destructionSource")
        .Fields<&D::effectDelayTicks, &D::filterTokens, &D::spellMetaInformation, &D::spellCategories, &D::manaFilter,
                &D::successEffect, &D::failEffect>();
}

// Wraps a random selection in filters and applies the limit last. With an amount of 2 and three
// tokens among ten cards, `filterTokens` yields two of those tokens, while limiting first could
// pick two other cards and leave nothing.
GridEntrySelector ADestroyEntriesSpellEffectDefinition::GetSelector() const {
    GridEntrySelector selector = Filtered(Random(), EntryFilters::ManaType(manaFilter));
    if (filterTokens) selector = Filtered(std::move(selector), EntryFilters::Token());
    if (!spellMetaInformation.empty()) {
        selector = Filtered(std::move(selector), EntryFilters::SpellMeta(spellMetaInformation));
    }
    if (!spellCategories.empty())
        selector = Filtered(std::move(selector), EntryFilters::SpellCategory(spellCategories));
    return MaximalAmount(std::move(selector), amount);
}

// GetFollowupSpellEffect is called while the sequence is built, before the delay has run, so work
// that must wait belongs inside the effect it returns. Its result enters the sequence unchecked
// and must not be null.
ASpellEffect* ADestroyEntriesSpellEffectDefinition::GetFollowup(const Entries& destroyed) const {
    std::vector effects{Delay(effectDelayTicks), GetFollowupSpellEffect(destroyed)};
    if (successEffect) effects.push_back(successEffect->GetEffect());
    return Sequence(std::move(effects));
}

// Without a fail effect this returns an empty step and not null, so OnExecute takes the follow-up
// path and the result comes from that step.
ASpellEffect* ADestroyEntriesSpellEffectDefinition::GetFailure() const {
    return failEffect ? failEffect->GetEffect() : Do([](SpellCastVO&) {});
}

void DestroyManaSpellEffectDefinition::Describe(engine::Description<DestroyManaSpellEffectDefinition>& d) {
    d.Base<ADestructionSpellEffectDefinition>()
        .Fields<&DestroyManaSpellEffectDefinition::amount, &DestroyManaSpellEffectDefinition::targetManaTypes>();
}

// Shuffling has to happen inside the limit; the other way round, the first cards of the unshuffled
// selection would be taken and merely reordered.
GridEntrySelector DestroyManaSpellEffectDefinition::GetSelector() const {
    return MaximalAmount(Randomized(Filtered(Manas(), EntryFilters::ManaType(targetManaTypes))), amount);
}

namespace {

class DestroyAndDealDamageSpellEffectDefinition : public ADestroyEntriesSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyAndDealDamageSpellEffectDefinition>& d) {
        d.Base<ADestroyEntriesSpellEffectDefinition>()
            .Fields<&DestroyAndDealDamageSpellEffectDefinition::scaledDamage,
                    &DestroyAndDealDamageSpellEffectDefinition::isDamageBlockable>();
    }
    // Each target pays for the cards lost from his own grid. With a `scaledDamage` of 3 and four
    // destroyed cards, three of them his, he takes 9 and the owner of the fourth takes 3, before
    // Leveled adjusts the amounts.
    ASpellEffect* GetFollowupSpellEffect(const Entries& destroyed) const override {
        // The list is captured by value because this step runs after the delay, when the list in
        // OnExecute is already gone.
        return Do([this, destroyed](SpellCastVO& cast) {
            const auto damageOf = [&](const SpellCastTargetVO& target) {
                // Relies on a destroyed entry still knowing the grid it came from.
                const auto isHis = [&](const GridEntry* entry) { return entry->Grid()->Owner() == target.player; };
                return Leveled(cast, scaledDamage * static_cast<int>(std::ranges::count_if(destroyed, isHis)));
            };
            return DamageTargets(cast, damageOf, {.isBlockable = isDamageBlockable});
        });
    }

    int scaledDamage = 0;  // for each destroyed card of the target
    bool isDamageBlockable = true;
};

class DestroyGridEntriesSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyGridEntriesSpellEffectDefinition>& d) {
        using D = DestroyGridEntriesSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>().Fields<&D::amount, &D::targetManaTypes, &D::chargeAmount>();
    }
    GridEntrySelector GetSelector() const override {
        return MaximalAmount(Filtered(Random(), EntryFilters::ManaType(targetManaTypes)), amount);
    }
    // A `chargeAmount` below 1 gives no follow-up, so the effect finishes at once as a success.
    // Otherwise the cards of all targets count together: three cards at a `chargeAmount` of 2 add
    // 6.
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        if (chargeAmount < 1) return nullptr;
        return Do([this, destroyed](SpellCastVO& cast) {
            for (const GridEntry* entry : destroyed) GetSignal<DropManaSignal>().Dispatch({cast.caster, entry});
            GetService<MatchManaService>()->ModifyMana(cast.caster, static_cast<int>(destroyed.size()) * chargeAmount);
        });
    }

    int amount = 0;
    ManaTypes targetManaTypes;
    int chargeAmount = 0;  // the experience that the caster gains for each card
};

class DestroyGridColumnSpellEffectDefinition
    : public engine::WithoutFields<DestroyGridColumnSpellEffectDefinition, ADestructionSpellEffectDefinition> {
public:
    GridEntrySelector GetSelector() const override { return RandomColumn(); }
};

class DestroyGridRowSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyGridRowSpellEffectDefinition>& d) {
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&DestroyGridRowSpellEffectDefinition::row, &DestroyGridRowSpellEffectDefinition::source>();
    }
    // The same row index is used for each target's grid, so it has to be valid on all of them.
    GridEntrySelector GetSelector() const override { return Row(row); }

    int row = 0;
};

class DestroyTopGridEntryEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyTopGridEntryEffectDefinition>& d) {
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&DestroyTopGridEntryEffectDefinition::count, &DestroyTopGridEntryEffectDefinition::source>();
    }
    // The limit wraps the order, so `count` is filled from the top. Limiting first would give
    // random cards that are merely sorted afterwards.
    GridEntrySelector GetSelector() const override { return MaximalAmount(TopToBottomOrder(Random()), count); }

    int count = 0;
};

class DestroyConnectedEntriesSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyConnectedEntriesSpellEffectDefinition>& d) {
        d.Base<ADestructionSpellEffectDefinition>().Fields<&DestroyConnectedEntriesSpellEffectDefinition::source>();
    }
    // Here the limit sits on the inside: it restricts the random starting card to one, while the
    // connected group found from it has no limit.
    GridEntrySelector GetSelector() const override { return ConnectedEntries(MaximalAmount(Random(), 1)); }
};

class DestroySpellSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroySpellSpellEffectDefinition>& d) {
        using D = DestroySpellSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::amount, &D::targetManaTypes, &D::meta, &D::categories, &D::source, &D::doSortByCategory>();
    }
    // Starts from shuffled spells, narrows them down, optionally sorts them, and limits last.
    // Sorting has to come before the limit, or it would not influence which spells are chosen.
    GridEntrySelector GetSelector() const override {
        GridEntrySelector selector = Filtered(Randomized(Spells()), EntryFilters::ManaType(targetManaTypes));
        selector = Filtered(std::move(selector), EntryFilters::MetaInformation(meta));
        if (!categories.empty()) selector = Filtered(std::move(selector), EntryFilters::SpellCategory(categories));
        if (doSortByCategory) selector = CategoryLevel(std::move(selector));
        return MaximalAmount(std::move(selector), amount);
    }

    int amount = 0;
    ManaTypes targetManaTypes;
    MetaInformation meta;
    std::vector<const SpellCategoryDefinition*> categories;
    bool doSortByCategory = false;  // if true, spells of the highest category are destroyed first
};

class DestroyNewestSpellSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyNewestSpellSpellEffectDefinition>& d) {
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&DestroyNewestSpellSpellEffectDefinition::count,
                    &DestroyNewestSpellSpellEffectDefinition::source>();
    }
    // Nothing is shuffled here: the order decides which spells fall within `count`, and a shuffle
    // around it would undo that.
    GridEntrySelector GetSelector() const override { return MaximalAmount(CreateOrder(Spells()), count); }

    int count = 0;
};

class DestroyTokensSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyTokensSpellEffectDefinition>& d) {
        using D = DestroyTokensSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::amount, &D::targetManaType, &D::targetManaTypes, &D::metaFilter>();
    }
    GridEntrySelector GetSelector() const override {
        // Works on a local copy, because adding the single type to the member would make the
        // definition's list longer with each cast.
        ManaTypes manaTypes = targetManaTypes;
        // Null must stay out of the list. If neither field is set, the list remains empty, which
        // admits any mana type; a null element would end that.
        if (targetManaType) manaTypes.push_back(targetManaType);
        return MaximalAmount(Randomized(Filtered(Filtered(Tokens(), EntryFilters::ManaType(std::move(manaTypes))),
                                                 EntryFilters::MetaInformation(metaFilter))),
                             amount);
    }

    int amount = 0;
    const ManaDefinition* targetManaType = nullptr;  // added to `targetManaTypes`
    ManaTypes targetManaTypes;
    MetaInformation metaFilter;
};

class DestroyAndSpawnManaSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyAndSpawnManaSpellEffectDefinition>& d) {
        using D = DestroyAndSpawnManaSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::destroyCount, &D::spawnCount, &D::destroyManaTypes, &D::spawnManaTypes, &D::spawnSource>()
            .Field<&D::source>("destructionSource")
            .Fields<&D::destroyAudio, &D::spawnAudio, &D::spawnTarget, &D::doIgnoreCoordinates>();
    }
    DestroyAndSpawnManaSpellEffectDefinition() : ADestructionSpellEffectDefinition(EDestructionSources::Cast) {}

    GridEntrySelector GetSelector() const override {
        return MaximalAmount(Randomized(Filtered(Manas(), EntryFilters::ManaType(destroyManaTypes))), destroyCount);
    }
    // Reached only if a card was destroyed, so without a loss nothing is spawned. The cells are
    // worked out now, while the destroyed list is at hand, and stored in the step by value.
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        return Do([this, cells = doIgnoreCoordinates ? Cells() : CellsOf(destroyed)](SpellCastVO& cast) {
            GetService<IMatchStage>()->Play(spawnAudio);
            // The targets must change before the spawn, which works on the cast. The change stays
            // in the cast, so steps that run later see the new targets too.
            if (spawnTarget) ChangeTargets(cast, *spawnTarget);
            SpawnManaCards(cast, spawnManaTypes, spawnCount, spawnSource, cells);
        });
    }

    int destroyCount = 1;
    int spawnCount = 1;
    ManaTypes destroyManaTypes, spawnManaTypes;
    ESpawnSources spawnSource = ESpawnSources::Wave;
    SpellAudioDefinition spawnAudio;
    const ASpellTargetSelectorDefinition* spawnTarget = nullptr;  // null: the players who lost the cards
    bool doIgnoreCoordinates = false;  // if false, the new cards appear in the cells of the old ones
};

class DestroyCardAndHealSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<DestroyCardAndHealSpellEffectDefinition>& d) {
        using D = DestroyCardAndHealSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::count, &D::targetManaType, &D::source, &D::destroyAudio>();
    }
    DestroyCardAndHealSpellEffectDefinition() : ADestructionSpellEffectDefinition(EDestructionSources::Cast) {}

    GridEntrySelector GetSelector() const override {
        return MaximalAmount(Filtered(Random(), EntryFilters::ManaType(targetManaType)), count);
    }
    // The heal follows the cast power and is the same for one destroyed card or five. The targets
    // are unchanged, so one who lost no card is healed too if another did.
    ASpellEffect* GetFollowup(const Entries&) const override {
        return Do([](SpellCastVO& cast) { HealTargets(cast, CastPowerProvider()); });
    }

    int count = 1;
    const ManaDefinition* targetManaType = nullptr;  // null: any
};

// Destroys cards, and puts copies of them on the grids of all players except the caster.
class RespawnGridEntrySpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<RespawnGridEntrySpellEffectDefinition>& d) {
        using D = RespawnGridEntrySpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::count, &D::includeMana, &D::includeSpells, &D::includeTokens, &D::meta, &D::targetManaTypes>();
    }
    RespawnGridEntrySpellEffectDefinition() : ADestructionSpellEffectDefinition(EDestructionSources::Cast) {}

    GridEntrySelector GetSelector() const override {
        GridEntrySelector selector = Filtered(Random(), EntryFilters::MetaInformation(meta));
        selector = Filtered(std::move(selector), [this](const GridEntry& entry) {
            const EAttachmentTypes type = entry.Attachment()->Type();
            // Whatever is neither mana nor spell is treated as a token. With the three flags left
            // at false nothing passes, so no card is destroyed.
            return type == EAttachmentTypes::Mana    ? includeMana
                   : type == EAttachmentTypes::Spell ? includeSpells
                                                     : includeTokens;
        });
        return MaximalAmount(Filtered(std::move(selector), EntryFilters::ManaType(targetManaTypes)), count);
    }
    // One target, three destroyed cards and two opponents make six spawns. A fresh copy per spawn
    // keeps two grids from sharing an attachment. The originals are read after their destruction,
    // which works because attachments stay valid.
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        return Do([destroyed](SpellCastVO& cast) {
            ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
                for (QuintaraPlayer* opponent : GetService<PlayerService>()->GetOpponents(cast.caster)) {
                    for (const GridEntry* entry : destroyed) {
                        SpawnCard(opponent, CopyCard(*entry->Attachment(), cast.caster),
                                  {ESpawnSources::ActiveSpell, target.player});
                    }
                }
            });
        });
    }

    int count = 0;
    bool includeMana = false, includeSpells = false, includeTokens = false;
    MetaInformation meta;
    ManaTypes targetManaTypes;
};

}

// The definitions in the unnamed namespace cannot be named outside this file, so a new one has to
// be added to a list here. The two abstract bases are absent because they cannot be instantiated.
void RegisterDestroyingEffects() {
    engine::Classes::Register<DestroyAndDealDamageSpellEffectDefinition, DestroyGridEntriesSpellEffectDefinition,
                              DestroyGridColumnSpellEffectDefinition, DestroyGridRowSpellEffectDefinition,
                              DestroyTopGridEntryEffectDefinition, DestroyConnectedEntriesSpellEffectDefinition,
                              DestroyManaSpellEffectDefinition>();
    engine::Classes::Register<DestroySpellSpellEffectDefinition, DestroyNewestSpellSpellEffectDefinition,
                              DestroyTokensSpellEffectDefinition, DestroyAndSpawnManaSpellEffectDefinition,
                              DestroyCardAndHealSpellEffectDefinition, RespawnGridEntrySpellEffectDefinition>();
}

}
