/*
 * Puts new mana, spell and token cards on the grids of a cast's targets. Three shared functions
 * loop over the targets and hand the cards to `SpawnCard` or `SpawnToken`; some definitions only
 * turn their authored fields into a call of one of these, while others build the cards themselves.
 * Effects at random coordinates run in two stages: `ClearGridCoordinateSpellEffect` draws cells
 * and destroys the cards there, then asks its definition for a follow-up effect, gives it the
 * cells and the number of hits, and finishes when it does.
 */
#include "match/effects/classes.h"
#include "match/effects/destruction.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/effects/spawning.h"
#include "match/engine/match_stage.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/players/match_randomize_model.h"
#include "match/spells/spell_database_service.h"
#include "match/spells/token_definition.h"
#include "player/character_definition.h"
#include "player/player_profile.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

using ManaTypes = std::vector<const ManaDefinition*>;
using SpellList = std::vector<const SpellDefinition*>;
using Categories = std::vector<const SpellCategoryDefinition*>;

// Callers pass the player of the target, not the caster, so a draw for a target comes from the
// generator that belongs to that target.
static app::RandomGenerator& RandomOf(const QuintaraPlayer* player) {
    return GetModel<MatchRandomizeModel>()->GetRandomizer(player);
}

// Keeps order and length: element i is the cell of `entries[i]`. The pointers are dereferenced, so
// none may be null. The result holds coordinates, not entries, so it remains usable after the
// cards are gone.
Cells CellsOf(const std::vector<GridEntry*>& entries) {
    Cells cells;
    for (const GridEntry* entry : entries) cells.push_back(entry->Coordinates());
    return cells;
}

void SpawnManaCards(const SpellCastVO& cast, const ManaTypes& manaTypes, int count, ESpawnSources source,
                    const Cells& cells) {
    // `GetRandom` needs at least one element to choose from.
    if (manaTypes.empty()) return;
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        // Drawn outside the card loop; inside it, one target could get a mix of types.
        const ManaDefinition* manaType = RandomOf(target.player).GetRandom(manaTypes);
        for (int i = 0; i < count; ++i) {
            // Card i goes to `cells[i]`. With a count of 3 and two cells, cards 0 and 1 get these
            // cells and card 2 gets `Undefined`. `std::ssize` is signed, so the comparison with
            // the int `i` is too.
            SpawnCard(target.player, MakeInMatch<ManaEntryAttachment>(manaType, 1, false),
                      {source, cast.effectProxy, i < std::ssize(cells) ? cells[i] : GridCoordinates::Undefined});
        }
    });
}

void SpawnSpell(const SpellCastVO& cast, const SpellList& spells, const SpellSpawn& how) {
    if (spells.empty()) return;
    // The level never falls below 1: a cast of level 2 with a delta of -3 gives max(-1, 1) = 1.
    const int level = std::max(cast.SpellLevel() + how.levelDelta, 1);
    // Compares the level after the limit above. A cast of level 1 with a delta of -1 stays at 1,
    // so this delta alone does not make the level visible.
    const bool showLevel = how.forceLevelDisplay || level != cast.SpellLevel() || cast.hasModifiedLevel;
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        // Only the spell is drawn per target; level and display were settled once for the whole
        // cast.
        const SpellDefinition* spell = RandomOf(target.player).GetRandom(spells);
        SpawnCard(target.player, MakeInMatch<SpellEntryAttachment>(spell, level, showLevel),
                  {how.source, cast.effectProxy, how.cell});
    });
}

void SpawnTokens(const SpellCastVO& cast, const TokenDefinition* token, int count, ESpawnSources source,
                 GridCoordinates cell) {
    // Without a token nothing is spawned, and the callers are not told.
    if (!token) return;
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        for (int i = 0; i < count; ++i) {
            // There is one cell for the whole call, not one per token as for mana cards, so every
            // token is passed the same `cell`.
            SpawnToken(target.player, {token, cast.caster, cast.effectProxy, cast.SpellLevel(), source, cell});
        }
    });
}

namespace {

// Spawns one authored spell by passing `SpawnSpell` a list of one, so the draw has a single
// outcome. No cell is given, so the grid places the card. The effect reports success whatever
// happens on the grid.
class SpawnSpellSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnSpellSpellEffectDefinition>& d) {
        using D = SpawnSpellSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::source, &D::spell, &D::levelDelta, &D::forceLevelDisplay>();
    }
    bool Execute(SpellCastVO& cast) const override {
        SpawnSpell(cast, {spell}, {.source = source, .forceLevelDisplay = forceLevelDisplay, .levelDelta = levelDelta});
        return true;
    }

    ESpawnSources source = ESpawnSources::Effect;
    const SpellDefinition* spell = nullptr;
    int levelDelta = 0;
    // False here but true in `SpellSpawn`. `Execute` always passes it on, so the default of
    // `SpellSpawn` has no influence.
    bool forceLevelDisplay = false;
};

// If several spells match, only those in the caster's spell tree are drawn from.
class SpawnRandomSpellSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnRandomSpellSpellEffectDefinition>& d) {
        using D = SpawnRandomSpellSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::source, &D::spells, &D::spellTree, &D::manaFilter, &D::categoryFilter, &D::metaFilter>();
    }
    bool Execute(SpellCastVO& cast) const override {
        SpellList candidates = GetService<SpellDatabaseService>()->GetFilteredSpellList(
            spells, spellTree, {manaFilter, categoryFilter, metaFilter});
        // The spell tree only narrows down a choice. A single match is spawned even if the
        // caster's tree lacks it, but if three match and the tree has none of them, the list
        // becomes empty, `SpawnSpell` does nothing and the effect still succeeds.
        if (candidates.size() > 1) {
            const SpellTreeDefinition& tree = *cast.caster->TheCharacterDefinition().spellTree;
            std::erase_if(candidates, [&](const SpellDefinition* spell) { return !tree.HasSpell(*spell); });
        }
        // The list is built once from the caster's tree, and each target then draws its own spell
        // from it. The other fields of `SpellSpawn` keep their defaults, so the level is shown.
        SpawnSpell(cast, candidates, {.source = source});
        return true;
    }

    ESpawnSources source = ESpawnSources::Effect;
    SpellList spells;
    std::vector<const SpellTreeDefinition*> spellTree;
    const ManaDefinition* manaFilter = nullptr;
    Categories categoryFilter;
    MetaInformation metaFilter;
};

// Spawns copies of spells from the decks of the targets.
class SpawnSpellCopySpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnSpellCopySpellEffectDefinition>& d) {
        using D = SpawnSpellCopySpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::categories, &D::manaTypes, &D::meta, &D::count, &D::source>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // One card for any target is enough for success. If no deck has a matching spell, or
        // `count` is 0, the effect fails.
        bool hasSpawned = false;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            SpellList candidates;
            // Candidates are listed per card, not per spell. A deck with two matching cards of one
            // spell and one of another gives three entries, two of them the same spell.
            for (const auto& card : target.player->PlayerProfile().Deck()) {
                if (IsSupported(*card->SpellDefinition())) candidates.push_back(card->SpellDefinition());
            }
            // Leaves only the function for this target; the other targets still get their turn.
            if (candidates.empty()) return;
            for (int i = 0; i < count; ++i) {
                // Drawn anew for each card and never removed from the list, so a spell can come up
                // repeatedly and `count` may exceed the number of candidates.
                const SpellDefinition* spell = RandomOf(target.player).GetRandom(candidates);
                // The copy has the level of the cast, not that of the card in the deck.
                SpawnCard(target.player, MakeInMatch<SpellEntryAttachment>(spell, cast.SpellLevel(), true),
                          {source, cast.effectProxy});
                hasSpawned = true;
            }
        });
        return hasSpawned;
    }

    Categories categories;  // these two: empty means any
    ManaTypes manaTypes;
    MetaInformation meta;
    int count = 0;
    ESpawnSources source = ESpawnSources::Wave;

private:
    // A spell must pass all three tests. The lists are checked for being empty first, because
    // `any_of` is false for an empty list and would reject every spell.
    bool IsSupported(const SpellDefinition& spell) const {
        // Categories are compared by level, so different definitions with the same level count as
        // the same category.
        const auto isItsCategory = [&](const auto* category) { return category->level == spell.category->level; };
        // Compares the mana types themselves, not their addresses.
        const auto isItsManaType = [&](const auto* manaType) { return *manaType == *spell.manaType; };
        return (categories.empty() || std::ranges::any_of(categories, isItsCategory)) &&
               (manaTypes.empty() || std::ranges::any_of(manaTypes, isItsManaType)) && spell.HasMeta(meta);
    }
};

// Spawns the spell that the shield of this cast has just blocked.
class SpawnDynamicSpellSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnDynamicSpellSpellEffectDefinition>& d) {
        using D = SpawnDynamicSpellSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::source, &D::parameter, &D::forceLevelDisplay>();
    }
    bool Execute(SpellCastVO& cast) const override {
        if (parameter != ESpellCastParameters::HAS_BLOCKED) return true;
        // Both the block and its source spell can be null. Either case ends without a card, but as
        // a success.
        const auto* block = cast.GetSpellCastParameter<const DamageBlockVO*>(parameter);
        const ISpellCard* blocked = block ? block->damageVo.source.spell : nullptr;
        if (!blocked) return true;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // Uses the level of the blocked spell, not of this cast, and therefore does not go
            // through `SpawnSpell`, which starts from the cast's level.
            SpawnCard(target.player,
                      MakeInMatch<SpellEntryAttachment>(blocked->SpellDefinition(), blocked->Level(), true),
                      {source, cast.effectProxy});
        });
        return true;
    }

    ESpawnSources source = ESpawnSources::Wave;
    ESpellCastParameters parameter{};  // only HAS_BLOCKED provides a spell
    bool forceLevelDisplay = false;    // the level is always shown, whatever this says
};

// Passes no cells on, so the grid places all the cards.
class SpawnManaCardSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnManaCardSpellEffectDefinition>& d) {
        using D = SpawnManaCardSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::manaDefinitions, &D::count, &D::spawnSource>();
    }
    bool Execute(SpellCastVO& cast) const override {
        SpawnManaCards(cast, manaDefinitions, count, spawnSource);
        return true;
    }

    ManaTypes manaDefinitions;
    // A definition that leaves this at 0 spawns nothing, yet succeeds.
    int count = 0;
    ESpawnSources spawnSource = ESpawnSources::Wave;
};

// Passes its fields to `SpawnTokens` without a cell. It succeeds even if `tokenToSpawn` is null.
class SpawnTokenSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnTokenSpellEffectDefinition>& d) {
        using D = SpawnTokenSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::source, &D::tokenToSpawn, &D::count>();
    }
    bool Execute(SpellCastVO& cast) const override {
        SpawnTokens(cast, tokenToSpawn, count, source);
        return true;
    }

    ESpawnSources source = ESpawnSources::Effect;
    const TokenDefinition* tokenToSpawn = nullptr;
    int count = 1;
};

// Destroys the cards in `count` random cells on each target's grid. Derived classes then get all these cells, target by
// target, including those that were already empty.
class ASpawnAtRandomCoordinateSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<ASpawnAtRandomCoordinateSpellEffectDefinition>& d) {
        using D = ASpawnAtRandomCoordinateSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>().Fields<&D::manaType, &D::count, &D::spawnSource, &D::destructionSource>();
    }
    ASpellEffect* GetEffect() const override;
    // Called once per execution, after the loop over all targets. The result is executed at once,
    // so it must not be null. `triedCells` refers to a local list of the caller, so an effect that
    // uses it later must keep a copy.
    virtual ASpellEffect* GetSpawnSpellEffect(const Cells& triedCells, int clearedCount) const = 0;

    const ManaDefinition* manaType = nullptr;  // for the look of the destruction
    // Cells to draw per target. Derived classes decide whether it also sets the number of new
    // cards.
    int count = 1;
    ESpawnSources spawnSource = ESpawnSources::Wave;
    EDestructionSources destructionSource = EDestructionSources::Cast;
};

// The first stage for all definitions derived from the class above. It holds the results of one
// execution in local variables, and the definition supplies only settings and the second stage.
class ClearGridCoordinateSpellEffect : public ASpellEffect {
public:
    explicit ClearGridCoordinateSpellEffect(const ASpawnAtRandomCoordinateSpellEffectDefinition& definition)
        : definition(definition) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        Cells cells;
        int clearedCount = 0;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            const GameGrid& grid = GridOf(target.player);
            app::RandomGenerator& random = RandomOf(target.player);
            for (int i = 0; i < definition.count; ++i) {
                // Cells are drawn independently of each other, so the same cell can be in the list
                // twice.
                const int x = random.Range(0, grid.Width());
                const int y = random.Range(0, grid.Height());
                // Added before the check for a card. With a count of 3 and one hit, the list grows
                // by 3 and `clearedCount` by 1.
                cells.push_back({x, y});
                GridEntry* entry = grid.GetEntry({x, y});
                if (!entry) continue;
                ++clearedCount;
                GetSignal<DestroyGridEntrySignal>().Dispatch(
                    entry, {definition.destructionSource, cast.caster, definition.manaType});
            }
        });
        // The follow-up starts only after the loop, when cells and hits of all targets are known.
        // Its result becomes the result of this effect, and if it never finishes, neither does
        // this one.
        definition.GetSpawnSpellEffect(cells, clearedCount)
            ->Execute(cast, engine::Bind<&ClearGridCoordinateSpellEffect::FinishExecution>(this));
    }

private:
    // Only a reference, so the definition must outlive the effect.
    const ASpawnAtRandomCoordinateSpellEffectDefinition& definition;
};

// Defined down here because `MakeInMatch` needs the complete class of the effect.
ASpellEffect* ASpawnAtRandomCoordinateSpellEffectDefinition::GetEffect() const {
    return MakeInMatch<ClearGridCoordinateSpellEffect>(*this);
}

// Clears cells and then runs one of two authored effects. The hits of all targets are added up:
// with two targets and a hit on only one grid, `successSpellEffect` runs, once for the whole cast.
class ClearRandomCoordinateSpellEffectDefinition : public ASpawnAtRandomCoordinateSpellEffectDefinition {
public:
    static void Describe(engine::Description<ClearRandomCoordinateSpellEffectDefinition>& d) {
        d.Base<ASpawnAtRandomCoordinateSpellEffectDefinition>()
            .Fields<&ClearRandomCoordinateSpellEffectDefinition::successSpellEffect,
                    &ClearRandomCoordinateSpellEffectDefinition::failSpellEffect>();
    }
    ASpellEffect* GetSpawnSpellEffect(const Cells&, int clearedCount) const override {
        const auto* effect = clearedCount > 0 ? successSpellEffect : failSpellEffect;
        // An effect that is not set is replaced by one that does nothing and succeeds. The
        // clearing effect thus has something to execute, and it finishes.
        return effect ? effect->GetEffect() : Do([](SpellCastVO&) {});
    }

    const ASpellEffectDefinition* successSpellEffect = nullptr;  // runs if any card was destroyed
    const ASpellEffectDefinition* failSpellEffect = nullptr;
};

class SpawnManaAtRandomCoordinateSpellEffectDefinition : public ASpawnAtRandomCoordinateSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnManaAtRandomCoordinateSpellEffectDefinition>& d) {
        d.Base<ASpawnAtRandomCoordinateSpellEffectDefinition>()
            .Fields<&SpawnManaAtRandomCoordinateSpellEffectDefinition::spawnManaTypes>();
    }
    ASpellEffect* GetSpawnSpellEffect(const Cells& triedCells, int) const override {
        // Copies the cells, since the parameter refers to a list that belongs to the caller. The
        // definition is captured by pointer and must still exist when the effect runs.
        return Do([this, triedCells](SpellCastVO& cast) {
            // The inherited `count` serves twice: for one target, a count of 3 draws three cells
            // and spawns three cards, one for each cell.
            SpawnManaCards(cast, spawnManaTypes, count, spawnSource, triedCells);
        });
    }

    ManaTypes spawnManaTypes;
};

// Spawns one card in the first of the cells. Without targets there are no cells, and no card.
class SpawnSpellAtRandomCoordinateSpellEffectDefinition : public ASpawnAtRandomCoordinateSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnSpellAtRandomCoordinateSpellEffectDefinition>& d) {
        d.Base<ASpawnAtRandomCoordinateSpellEffectDefinition>()
            .Fields<&SpawnSpellAtRandomCoordinateSpellEffectDefinition::spell>();
    }
    ASpellEffect* GetSpawnSpellEffect(const Cells& triedCells, int) const override {
        return Do([this, triedCells](SpellCastVO& cast) {
            // The list is also empty if `count` is 0, and reading its first element would then be
            // invalid.
            if (!triedCells.empty()) SpawnSpell(cast, {spell}, {.source = spawnSource, .cell = triedCells[0]});
        });
    }

    const SpellDefinition* spell = nullptr;
};

// Here `count` sets only how many cells are cleared. With a count of 3, three cells per target are
// tried, but each target gets a single token, which is passed the first cell of the list.
class SpawnTokenAtRandomCoordinateSpellEffectDefinition : public ASpawnAtRandomCoordinateSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpawnTokenAtRandomCoordinateSpellEffectDefinition>& d) {
        d.Base<ASpawnAtRandomCoordinateSpellEffectDefinition>()
            .Fields<&SpawnTokenAtRandomCoordinateSpellEffectDefinition::token>();
    }
    ASpellEffect* GetSpawnSpellEffect(const Cells& triedCells, int) const override {
        return Do([this, triedCells](SpellCastVO& cast) {
            if (!triedCells.empty()) SpawnTokens(cast, token, 1, spawnSource, triedCells[0]);
        });
    }

    const TokenDefinition* token = nullptr;
};

// One alternative in a list of tag sets; a card needs to match only one of them.
struct EffectMetaInformationGroup {
    static void Describe(engine::Description<EffectMetaInformationGroup>& d) {
        d.Fields<&EffectMetaInformationGroup::meta>();
    }
    MetaInformation meta;
};

// Copies cards of the included types, or cards that have all tags of one of the `metaGroups`.
class CloneEntrySpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<CloneEntrySpellEffectDefinition>& d) {
        using D = CloneEntrySpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::count, &D::includeSpells, &D::includeMana, &D::includeTokens, &D::manaType, &D::targetManaType,
                    &D::sortByCategoryLevel, &D::metaGroups, &D::source, &D::spawnAudio>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Played once per cast, before any card is selected, so it is heard even if nothing gets
        // copied.
        GetService<IMatchStage>()->Play(spawnAudio);
        const GridEntrySelector selector = GetSelector();
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // The selection is complete before the first copy is spawned, so the copies cannot be
            // selected themselves.
            std::vector<GridEntry*> entries;
            selector(GridOf(target.player), GridCoordinates::Undefined, entries);
            for (const GridEntry* entry : entries) {
                SpawnCard(target.player, CopyCard(*entry->Attachment(), cast.caster, cast.SpellLevel(), true),
                          {source, cast.effectProxy});
            }
        });
        return true;
    }

    // The upper limit for each target, as the selector runs separately on each grid.
    int count = 0;
    bool includeSpells = false, includeMana = false, includeTokens = false;
    const ManaDefinition* manaType = nullptr;        // unused
    const ManaDefinition* targetManaType = nullptr;  // null: any
    bool sortByCategoryLevel = false;                // whether spells of the highest category come first
    std::vector<EffectMetaInformationGroup> metaGroups;
    ESpawnSources source = ESpawnSources::Wave;
    SpellAudioDefinition spawnAudio;

private:
    // Builds the selector from the inside out: order first, then the two filters, then the limit.
    // The limit must stay outermost. For the order mana, spell, spell with only spells included
    // and a count of 2, it yields both spells; applied before the filters, it would leave only
    // one.
    GridEntrySelector GetSelector() const {
        using namespace EntrySelectors;
        GridEntrySelector selector = sortByCategoryLevel ? CategoryLevel(Random()) : Random();
        selector = Filtered(std::move(selector), [this](const GridEntry& entry) { return IsIncluded(entry); });
        return MaximalAmount(Filtered(std::move(selector), EntryFilters::ManaType(targetManaType)), count);
    }
    // Type and tags are alternatives. A token with matching tags is copied even if `includeTokens`
    // is false. With all three flags false and no groups, nothing is included.
    bool IsIncluded(const GridEntry& entry) const {
        const EAttachmentTypes type = entry.Attachment()->Type();
        const bool isIncludedKind = (includeSpells && type == EAttachmentTypes::Spell) ||
                                    (includeMana && type == EAttachmentTypes::Mana) ||
                                    (includeTokens && type == EAttachmentTypes::Token);
        return isIncludedKind || std::ranges::any_of(metaGroups, [&](const EffectMetaInformationGroup& group) {
                   return EntryFilters::MetaInformation(group.meta)(entry);
               });
    }
};

}

// The definitions are in an unnamed namespace, so they can be named only here, and a new one must
// be added to these lists. The abstract base class and the running effect are not registered.
void RegisterSpawningEffects() {
    engine::Classes::Register<SpawnSpellSpellEffectDefinition, SpawnRandomSpellSpellEffectDefinition,
                              SpawnSpellCopySpellEffectDefinition, SpawnDynamicSpellSpellEffectDefinition,
                              SpawnManaCardSpellEffectDefinition, SpawnTokenSpellEffectDefinition,
                              CloneEntrySpellEffectDefinition>();
    engine::Classes::Register<
        ClearRandomCoordinateSpellEffectDefinition, SpawnManaAtRandomCoordinateSpellEffectDefinition,
        SpawnSpellAtRandomCoordinateSpellEffectDefinition, SpawnTokenAtRandomCoordinateSpellEffectDefinition>();
}

}
