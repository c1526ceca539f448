/*
 * Effects that take entries off a grid and put something in their place, or give the same to the
 * caster. Each works in two stages: a selector picks the entries to destroy, and a follow-up,
 * built from the destroyed entries, spawns the new ones. The follow-up only returns steps that run
 * later with the cast, so they capture by value what they need, mostly the cells. The two thefts
 * switch the targets of the cast to the caster before they spawn, and the replacements leave the
 * targets alone.
 */
#include "core/logging/log_manager.h"
#include "match/effects/classes.h"
#include "match/effects/destruction.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/effects/spawning.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/spells/spell_database_service.h"
#include "match/spells/token_definition.h"

// Effects that replace cards, or move them to the caster's grid.
namespace quintara::match {

using namespace EntrySelectors;

using Entries = std::vector<GridEntry*>;
using ManaTypes = std::vector<const ManaDefinition*>;
using TokenTypes = std::vector<const TokenDefinition*>;

namespace {

// Moves tokens to the caster's grid. The effects after it target the caster.
class StealSpellEffectDefinition
    : public engine::WithoutFields<StealSpellEffectDefinition, ADestroyEntriesSpellEffectDefinition> {
public:
    ASpellEffect* GetFollowupSpellEffect(const Entries& destroyed) const override {
        std::vector<ASpellEffect*> thefts;
        for (const GridEntry* entry : destroyed) {
            // Null if the entry isn't a token. Such an entry is logged and skipped, and the others
            // are still stolen.
            const auto* token = entry->Attachment()->As<TokenEntryAttachment>();
            if (!token) {
                core::Logger<"ReplacingEffects">().LogError("StealSpellEffectDefinition: UNSUPPORTED TYPE");
                continue;
            }
            // Takes the definition out of the entry now, so the step doesn't depend on the entry
            // when it runs.
            thefts.push_back(Do([definition = token->Definition()](SpellCastVO& cast) {
                // Set in each step, so if no token was destroyed, the targets stay as they were.
                cast.SetTargets({cast.caster});
                SpawnTokens(cast, definition, 1, ESpawnSources::Effect);
            }));
        }
        return Sequence(std::move(thefts));
    }
};

class StealManaSpellEffectDefinition
    : public engine::WithoutFields<StealManaSpellEffectDefinition, DestroyManaSpellEffectDefinition> {
public:
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        // Copies the list of pointers, not the entries. The mana types are read only when the step
        // runs, so the entries and their attachments must still exist then.
        return Do([destroyed](SpellCastVO& cast) {
            // Happens even if nothing was destroyed, unlike in StealSpellEffectDefinition.
            cast.SetTargets({cast.caster});
            for (const GridEntry* entry : destroyed) {
                // One call for each entry, so the caster gets the same types in the same numbers:
                // two red cards and a blue one come back as just that.
                SpawnManaCards(cast, {entry->Attachment()->ManaType()}, 1, ESpawnSources::Effect);
            }
        });
    }
};

// What the replacements of mana and tokens have in common: how many entries to replace, and the
// sources reported for the destruction and for the spawning.
class AReplaceSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<AReplaceSpellEffectDefinition>& d) {
        using D = AReplaceSpellEffectDefinition;
        // The inherited field is called source, but the data knows it as destructionSource, to
        // tell it from spawnSource.
        d.Base<ADestructionSpellEffectDefinition>()
            .Field<&D::source>("destructionSource")
            .Fields<&D::spawnSource, &D::count>();
    }

    ESpawnSources spawnSource = ESpawnSources::Wave;
    int count;

protected:
    // The default for count is 0 unless a subclass passes another, as
    // ReplaceManaWithTokenSpellEffectDefinition does with 1.
    explicit AReplaceSpellEffectDefinition(int count = 0)
        : ADestructionSpellEffectDefinition(EDestructionSources::Cast),
          count(count) {}
};

// Replaces the first matching spells on the grid, which are not chosen randomly, by random ones.
class ReplaceSpellSpellEffectDefinition : public ADestructionSpellEffectDefinition {
public:
    static void Describe(engine::Description<ReplaceSpellSpellEffectDefinition>& d) {
        using D = ReplaceSpellSpellEffectDefinition;
        d.Base<ADestructionSpellEffectDefinition>()
            .Fields<&D::destructionManaTypes>()
            .Field<&D::source>("destructionSource")
            .Fields<&D::spellTrees, &D::manaFilter, &D::count>();
    }
    ReplaceSpellSpellEffectDefinition() : ADestructionSpellEffectDefinition(EDestructionSources::Cast) {}

    GridEntrySelector GetSelector() const override {
        // Filters before it cuts. The other way round, spells of the wrong type would use up the
        // count: if the first, fourth and fifth spell match and count is 2, the first and the
        // fourth are taken.
        return MaximalAmount(Filtered(Spells(), EntryFilters::ManaType(destructionManaTypes)), count);
    }
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        // The cells are copied, because the step runs after this method has returned.
        return Do([this, cells = CellsOf(destroyed)](SpellCastVO& cast) {
            // Looked up once for each cast. All cells draw from the same list, which doesn't
            // shrink, so a spell may appear more than once.
            const auto candidates = core::GlobalContext::GetService<SpellDatabaseService>()->GetFilteredSpellList(
                {}, spellTrees, {manaFilter});
            for (const GridCoordinates cell : cells) {
                SpawnSpell(cast, candidates, {.source = ESpawnSources::Cast, .cell = cell});
            }
        });
    }

    ManaTypes destructionManaTypes;  // empty: any
    std::vector<const SpellTreeDefinition*> spellTrees;
    const ManaDefinition* manaFilter = nullptr;  // the mana type of the new spells
    int count = 0;
};

// Replaces mana cards by the token that has the same mana type.
class ReplaceManaWithTokenSpellEffectDefinition : public AReplaceSpellEffectDefinition {
public:
    static void Describe(engine::Description<ReplaceManaWithTokenSpellEffectDefinition>& d) {
        d.Base<AReplaceSpellEffectDefinition>().Fields<&ReplaceManaWithTokenSpellEffectDefinition::tokens>();
    }
    ReplaceManaWithTokenSpellEffectDefinition() : AReplaceSpellEffectDefinition(1) {}

    GridEntrySelector GetSelector() const override {
        ManaTypes manaTypes;
        for (const TokenDefinition* token : tokens) {
            // A token without a mana type can't stand for any card, so it is left out here and
            // skipped again in GetFollowup.
            if (token->manaType) manaTypes.push_back(token->manaType);
        }
        // The order matters: filter, shuffle, then cut. Cutting before the shuffle would pick the
        // same leading cards each time.
        return MaximalAmount(Randomized(Filtered(Manas(), EntryFilters::ManaType(std::move(manaTypes)))), count);
    }
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        std::vector<ASpellEffect*> replacements;
        for (const GridEntry* entry : destroyed) {
            for (const TokenDefinition* token : tokens) {
                // Compares the definitions themselves, not their addresses.
                if (!token->manaType || *token->manaType != *entry->Attachment()->ManaType()) continue;
                // One step for each match. The cell is read now, and the new token appears exactly
                // where the card was.
                replacements.push_back(Do([this, token, cell = entry->Coordinates()](SpellCastVO& cast) {
                    SpawnTokens(cast, token, 1, spawnSource, cell);
                }));
            }
        }
        return Sequence(std::move(replacements));
    }

    TokenTypes tokens;
};

class ReplaceTokenWithManaSpellEffectDefinition : public AReplaceSpellEffectDefinition {
public:
    static void Describe(engine::Description<ReplaceTokenWithManaSpellEffectDefinition>& d) {
        d.Base<AReplaceSpellEffectDefinition>()
            .Fields<&ReplaceTokenWithManaSpellEffectDefinition::replacementManaDefinitions>();
    }
    // Any token may be chosen, since no types are given.
    GridEntrySelector GetSelector() const override { return MaximalAmount(Randomized(Tokens()), count); }
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        return Do([this, cells = CellsOf(destroyed)](SpellCastVO& cast) {
            // A single call for all cells. The number comes from the cells, not from count,
            // because the grid may hold fewer tokens: with a count of 5 and three tokens, three
            // cards appear.
            SpawnManaCards(cast, replacementManaDefinitions, static_cast<int>(cells.size()), spawnSource, cells);
        });
    }

    ManaTypes replacementManaDefinitions;
};

class ReplaceTokenWithTokenSpellEffectDefinition : public AReplaceSpellEffectDefinition {
public:
    static void Describe(engine::Description<ReplaceTokenWithTokenSpellEffectDefinition>& d) {
        d.Base<AReplaceSpellEffectDefinition>()
            .Fields<&ReplaceTokenWithTokenSpellEffectDefinition::sourceTokens,
                    &ReplaceTokenWithTokenSpellEffectDefinition::targetToken>();
    }
    // Narrowed to sourceTokens first, so that other tokens don't use up the count.
    GridEntrySelector GetSelector() const override { return MaximalAmount(Randomized(Tokens(sourceTokens)), count); }
    ASpellEffect* GetFollowup(const Entries& destroyed) const override {
        return Do([this, cells = CellsOf(destroyed)](SpellCastVO& cast) {
            // One token for each cell, so the number of tokens on the grid stays the same.
            for (const GridCoordinates cell : cells) SpawnTokens(cast, targetToken, 1, spawnSource, cell);
        });
    }

    TokenTypes sourceTokens;  // empty: any
    const TokenDefinition* targetToken = nullptr;
};

}

// AReplaceSpellEffectDefinition isn't in the list, because it only serves as a base. The classes
// are local to this file, so a new one must be added here to be known to the engine.
void RegisterReplacingEffects() {
    engine::Classes::Register<StealSpellEffectDefinition, StealManaSpellEffectDefinition,
                              ReplaceSpellSpellEffectDefinition, ReplaceManaWithTokenSpellEffectDefinition,
                              ReplaceTokenWithManaSpellEffectDefinition, ReplaceTokenWithTokenSpellEffectDefinition>();
}

}
