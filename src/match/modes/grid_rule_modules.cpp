/*
 * Lets a match mode change the players' grids when a spell is cast, a level is gained or a wave is
 * about to come, by turning forces or removing cards. Each module hooks itself in during Bind,
 * through a signal or as a consumer of spell chains, and acts when that event arrives. The
 * handlers refer back to their module for its authored fields and fetch services and models anew
 * for each event, because the module objects are shared by all matches. The clearing modules have
 * a common base that turns a finished chain into a clear and, if wanted, into mana.
 */
#include <algorithm>

#include "core/messaging/bind_signal.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/grid/grid_waves.h"
#include "match/modes/basic_modules.h"
#include "match/modes/classes.h"
#include "match/players/match_mana.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_signals.h"
#include "match/spells/spell_cast.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

class RotateGridForceOnCastModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<RotateGridForceOnCastModule>& d) {
        d.Base<AMatchRuleModule>()
            .Fields<&RotateGridForceOnCastModule::angle, &RotateGridForceOnCastModule::targetAllPlayers>();
    }
    // The handler relies on GridForceService at every cast, so a mode with this rule must also
    // have a module for the grid forces.
    std::vector<GameModuleRole> RequiredGameModules() const override { return {RoleOf<GridForceModule>()}; }
    void Bind(core::ContextBinder& binder) const override {
        core::BindSignal<AddSpellToCastQeueSignal>(binder, [this](const SpellCastVO& cast) {
            const auto forces = GetService<GridForceService>();
            // With angle = 90, a cast turns only the caster's force by 90 degrees, or the forces
            // of all players if targetAllPlayers is set.
            if (targetAllPlayers)
                forces->RotateForceOfAllPlayers(angle);
            else
                forces->RotateForce(cast.caster->MatchPlayerId(), angle);
        });
    }

private:
    float angle = 0;  // counter-clockwise, in degrees
    bool targetAllPlayers = false;
};

// One player's level-up turns the forces of all players; the handler ignores whose level-up it
// was.
class RotateGridForceOnLevelUpModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<RotateGridForceOnLevelUpModule>& d) {
        d.Base<AMatchRuleModule>().Fields<&RotateGridForceOnLevelUpModule::angle>();
    }
    std::vector<GameModuleRole> RequiredGameModules() const override { return {RoleOf<GridForceModule>()}; }
    void Bind(core::ContextBinder& binder) const override {
        core::BindSignal<PlayerLeveledUpSignal>(
            binder, [this](const auto&) { GetService<GridForceService>()->RotateForceOfAllPlayers(angle); });
    }

private:
    float angle = 0;
};

// Clears some of a player's cards after each of his chains has become a spell.
class ClearOnCastModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<ClearOnCastModule>& d) {
        d.Base<AMatchRuleModule>().Fields<&ClearOnCastModule::generateXp>();
    }
    std::vector<GameModuleRole> RequiredGameModules() const override {
        return {RoleOf<GameGridModule>(), RoleOf<QntMatchInputModule>()};
    }
    // The service is fetched during Bind, not at an event as in the signal handlers, so it must be
    // bound before this module is.
    void Bind(core::ContextBinder&) const override {
        GetService<SpellChainConsumerService>()->AddConsumer(std::make_shared<Consumer>(*this));
    }

protected:
    // Returns the cleared cards.
    virtual std::vector<GridEntry*> Clear(QuintaraPlayer* player, const GridEntryDestroyEventVO& event) const = 0;
    virtual bool ShowsMana() const = 0;  // whether mana flies from the cards to the player

private:
    class Consumer : public ISpellChainConsumer {
    public:
        explicit Consumer(const ClearOnCastModule& module) : module(module) {}
        void Build(const SpellChain& chain) override {
            QuintaraPlayer* const player = chain.owner;
            // The chain must have a first card: its mana type is used for the whole clear event,
            // whatever types the cleared cards have.
            const auto cleared =
                module.Clear(player, {EDestructionSources::Clear, player, chain.First()->Attachment()->ManaType()});
            // A clear that hits nothing ends here, so no mana change of 0 is requested.
            if (!module.generateXp || cleared.empty()) return;
            if (module.ShowsMana()) {
                for (const GridEntry* entry : cleared) GetSignal<DropManaSignal>().Dispatch({player, entry});
            }
            // One mana for each returned card: 5 cards give 5, whether or not their flight is
            // shown.
            GetService<MatchManaService>()->ModifyMana(player, static_cast<int>(cleared.size()));
        }

    private:
        // Not owned: the module must outlive the consumer, which reads its fields and calls its
        // Clear at each chain.
        const ClearOnCastModule& module;
    };

    // Whether the player gets mana for the cleared cards; if false, they are cleared without any
    // return.
    bool generateXp = false;
};

class ClearCoordinatesOnCastModule : public ClearOnCastModule {
public:
    static void Describe(engine::Description<ClearCoordinatesOnCastModule>& d) {
        d.Base<ClearOnCastModule>().Fields<&ClearCoordinatesOnCastModule::coordinateList>();
    }

protected:
    // Asks for the cards in the authored cells first and destroys them by signal afterwards. All
    // cards found are returned, and so count for mana.
    std::vector<GridEntry*> Clear(QuintaraPlayer* player, const GridEntryDestroyEventVO& event) const override {
        std::vector<GridCoordinates> cells;
        for (const GridVector cell : coordinateList) cells.push_back({cell.x, cell.y});
        auto entries = GetService<GridService>()->GetEntries(player, cells);
        for (GridEntry* entry : entries) GetSignal<DestroyGridEntrySignal>().Dispatch(entry, event);
        return entries;
    }
    bool ShowsMana() const override { return false; }

private:
    std::vector<GridVector> coordinateList;
};

class ClearGridOnCastModule : public ClearOnCastModule {
public:
    static void Describe(engine::Description<ClearGridOnCastModule>& d) {
        d.Base<ClearOnCastModule>().Fields<&ClearGridOnCastModule::clearTokens>();
    }

protected:
    std::vector<GridEntry*> Clear(QuintaraPlayer* player, const GridEntryDestroyEventVO& event) const override {
        auto entries = GetModel<GridModel>()->GetGrid(player)->GetEntries();
        // The list is a copy, so destroying cards doesn't disturb the loop. erase_if calls the
        // condition once per card, which matters because the condition itself destroys the card.
        std::erase_if(entries, [&](GridEntry* entry) {
            // Spared tokens never reach DestroyGridEntry. Cards that it refuses leave the list,
            // too: of 10 cards with 2 spared tokens and 1 refusal, 7 are returned.
            const bool isSpared = !clearTokens && entry->Attachment()->Type() == EAttachmentTypes::Token;
            return isSpared || !GetService<GridService>()->DestroyGridEntry(entry, event);
        });
        return entries;
    }
    bool ShowsMana() const override { return true; }

private:
    bool clearTokens = false;
};

// Before each wave of a player, deletes the cards in some of his cells. The cells are chosen anew each time.
class DeleteEntryOnWaveSpawnModule : public AMatchRuleModule {
public:
    static void Describe(engine::Description<DeleteEntryOnWaveSpawnModule>& d) {
        using D = DeleteEntryOnWaveSpawnModule;
        d.Base<AMatchRuleModule>().Fields<&D::amount, &D::allowedColumns, &D::allowedRows>();
    }
    std::vector<GameModuleRole> RequiredGameModules() const override {
        return {RoleOf<GameGridModule>(), RoleOf<WaveSpawnerModule>(), RoleOf<QntMatchInputModule>()};
    }
    void Bind(core::ContextBinder& binder) const override {
        core::BindSignal<BeforeSpawningWaveSignal>(binder, [this](QuintaraPlayer* player) { MakeRoom(player); });
    }

private:
    // Narrows the player's cards down to candidates, draws up to `amount` of them at random, and
    // lets the grid forces act once at the end.
    void MakeRoom(QuintaraPlayer* player) const {
        const SpellChain& chain = GetModel<MatchPlayerInputModel>()->GetPlayerInputState(player).CurrentSpellChain();
        std::vector<GridEntry*> candidates = GetModel<GridModel>()->GetGrid(player)->GetEntries();
        // A card must match both lists and must not be in the chain that the player is building.
        // With columns {0, 1} and row {5}, the card at (1, 5) qualifies and the one at (1, 4)
        // doesn't. If either list is empty, no card qualifies.
        std::erase_if(candidates, [&](const GridEntry* entry) {
            const auto [x, y] = entry->Coordinates();
            return !std::ranges::count(allowedColumns, x) || !std::ranges::count(allowedRows, y) ||
                   chain.ContainsEntry(entry);
        });
        auto choice = GetModel<MatchRandomizeModel>()->GetRandomizer(player).CreateRandomizer(std::move(candidates));
        bool hasChanged = false;
        // Drawn cards are not put back, so amount = 3 with 2 candidates ends after 2 draws. A
        // refused destruction uses up a draw as well.
        for (int i = 0; i < amount && choice.ItemCount() > 0; ++i) {
            GridEntry* const entry = choice.GetRandomAndRemove();
            // `|=` always evaluates the call; `hasChanged || ...` would stop destroying cards
            // after the first success.
            hasChanged |= GetService<GridService>()->DestroyGridEntry(
                entry, {EDestructionSources::Clear, player, entry->Attachment()->ManaType()});
        }
        // Dispatched after the loop, so the forces act on all gaps together, and not at all if no
        // card was removed.
        if (hasChanged) GetSignal<ApplyGridForcesSignal>().Dispatch();
    }

    int amount = 0;
    std::vector<int> allowedColumns, allowedRows;
};

}

// The modules above are local to this source, so they can be registered only here.
// ClearOnCastModule is left out because it is abstract.
void RegisterGridRuleModules() {
    engine::Classes::Register<RotateGridForceOnCastModule, RotateGridForceOnLevelUpModule, ClearCoordinatesOnCastModule,
                              ClearGridOnCastModule, DeleteEntryOnWaveSpawnModule>();
}

}
