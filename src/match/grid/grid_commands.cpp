#include "match/grid/grid_commands.h"

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "core/pools/list_pool.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/grid/grid_slots.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void SetupGrids(GridModel& model) {
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        if (!model.AddGrid(MakeInMatch<GameGrid>(player, model.GridSize().x, model.GridSize().y))) {
            core::Logger<"SetupGridCommand">().LogWarning(
                "Tried to create grid for player {0} but the it already exists!", player->MatchPlayerId());
        }
    }
}

static void ClearAllGrids() {
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        GetSignal<ClearGridSignal>().Dispatch(player, {EDestructionSources::Clear, player});
    }
}

void RandomizeGrid(const GridModel& model, const QuintaraPlayer* player, const std::vector<GridCoordinates>& cells) {
    if (cells.empty()) return;
    GameGrid& grid = *model.GetGrid(player);
    const int tick = GetModel<MatchStateModel>()->currentTick;
    auto randomizer = GetModel<MatchRandomizeModel>()->GetRandomizer(player).CreateRandomizer(cells);
    GridCoordinates previous = randomizer.GetRandomAndRemove();
    while (randomizer.ItemCount() > 0) {
        const GridCoordinates next = randomizer.GetRandomAndRemove();
        grid.SwapEntries(previous, next);
        if (GridEntry* entry = grid.GetEntry(previous)) {
            entry->UpdateCoordinate({EMoveSources::Effect, tick, next, previous});
        }
        if (GridEntry* entry = grid.GetEntry(next)) {
            entry->UpdateCoordinate({EMoveSources::Effect, tick, previous, next});
        }
        previous = next;
    }
}

void UpdateGridCandidates() {
    QuintaraPlayer* const player = GetModel<PlayerModel>()->GetLocalPlayer();
    const GameGrid* const grid = player ? GetModel<GridModel>()->GetGrid(player) : nullptr;
    if (!grid) return;
    const SpellChain* chain = nullptr;
    core::PooledList<GridEntry*> candidates;
    if (GetModel<MatchPlayerInputModel>()->isInputRunning) {
        const auto input = GetService<MatchInputService>();
        chain = &input->GetCurrentPreviewSpellChain(player);
        if (chain->ChainLength() > 0) input->GetCandidates(*chain, *grid, candidates);
    }
    const auto stateOf = [&](GridEntry* entry) {
        if (!chain || chain->ChainLength() == 0 || chain->ContainsEntry(entry)) return ECandidateStates::None;
        const bool isCandidate = std::ranges::find(candidates, entry) != candidates.end();
        return isCandidate ? ECandidateStates::IsCandidate : ECandidateStates::IsNoCandidate;
    };
    for (GridEntry* entry : grid->GetEntries()) {
        entry->Attachment()->InteractionEventDispatcher.CandidateStateUpdatedSignal.Dispatch(stateOf(entry));
    }
}

void BindGrid(core::ContextBinder& binder, GridVector size) {
    BindGridRules(binder, size);
    core::BindSignal<SetupMatchSignal>(binder, [] { SetupGrids(*GetModel<GridModel>()); });
}

void BindGridRules(core::ContextBinder& binder, GridVector size) {
    const auto model = std::make_shared<GridModel>(size);
    const auto service = std::make_shared<GridService>(model);
    binder.BindModel(model);
    binder.BindService(service);
    binder.BindService(std::make_shared<GridSpawnService>());
    binder.BindService(std::make_shared<GridEntryService>());
    core::BindSignal<ClearGridSignal>(binder, [service](QuintaraPlayer* player, const GridEntryDestroyEventVO& event) {
        service->ClearGrid(player->MatchPlayerId(), event);
    });
    core::BindSignal<ClearAllGridsSignal>(binder, [] { ClearAllGrids(); });
    core::BindSignal<DestroyGridEntrySignal>(binder, [service](GridEntry* entry, const GridEntryDestroyEventVO& event) {
        service->DestroyGridEntry(entry, event);
    });
    core::BindSignal<SpawnGridEntrySignal>(binder,
                                           [model](const GridEntrySpawnVO& spawn) { SpawnGridEntry(*model, spawn); });
    core::BindSignal<RandomizeGridSignal>(binder,
                                          [model](QuintaraPlayer* player, const std::vector<GridCoordinates>& cells) {
                                              RandomizeGrid(*model, player, cells);
                                          });
    core::BindSignal<UpdateGridsSignal>(binder, [] { UpdateGridCandidates(); });
    core::BindSignal<MatchFinishedSignal>(binder, [](const MatchResultVO&) { ClearAllGrids(); });
    const auto clearing = std::make_shared<BlockedGridClearing>(model);
    GetModel<TurnPhaseModel>()->RegisterAction(ETurnPhases::PostTurnStart, [clearing] { clearing->Update(); });
    binder.BindModel(std::make_shared<GridSlotModel>());
}

void BindGridForces(core::ContextBinder& binder) {
    const auto model = std::make_shared<GridForceModel>();
    binder.BindModel(model);
    binder.BindService(std::make_shared<GridForceService>(model));
    const auto apply = [model] { ApplyGridForces(*model); };
    core::BindSignal<ApplyGridForcesSignal>(binder, apply);
    GetModel<TickPhaseModel>()->RegisterAction(ETickPhase::End, apply);
}

}
