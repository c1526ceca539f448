#include "match/grid/grid_forces.h"

#include <array>
#include <cmath>

#include "core/messaging/global_context.h"
#include "core/pools/list_pool.h"
#include "engine/math.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_commands.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

GridVector GridForceModel::GetGridForce(int matchPlayerId) const {
    const GridVector* const force = forces.Find(matchPlayerId);
    return force ? *force : GridVector();
}

static GridVector DirectionOf(GridVector force) { return {std::clamp(force.x, -1, 1), std::clamp(force.y, -1, 1)}; }

void GridForceService::SetForce(int matchPlayerId, GridVector force) const {
    if (force == model->GetGridForce(matchPlayerId)) return;
    model->SetGridForce(matchPlayerId, force);
    GetModel<GridModel>()->SetSpawnDirection(matchPlayerId, DirectionOf(force));
    GetService<MatchLogger>()->Log(GridForceChangedEvent(force), GetModel<PlayerModel>()->GetPlayer(matchPlayerId));
    GetSignal<GridForceChangedSignal>().Dispatch();
}

void GridForceService::SetForceForAllPlayers(GridVector force) const {
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) SetForce(player->MatchPlayerId(), force);
}

void GridForceService::InvertForceOfAllPlayers() const {
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        const GridVector force = model->GetGridForce(player->MatchPlayerId());
        SetForce(player->MatchPlayerId(), {-force.x, -force.y});
    }
}

void GridForceService::RotateForce(int matchPlayerId, float angle) const {
    const GridVector force = model->GetGridForce(matchPlayerId);
    if (force == GridVector()) return;
    constexpr float degrees = 180 / engine::pi;
    const float fromUp = std::atan2(static_cast<float>(-force.x), static_cast<float>(force.y)) * degrees;
    const float turned = std::fmod(fromUp + angle, 360.0f) / degrees;
    // sin(210°) is slightly more than 0.5 in single precision. Rounding to five digits first makes it 0.5, which then
    // rounds to 0.
    const auto nearest = [](float part) {
        return static_cast<int>(std::nearbyint(std::nearbyint(part * 1e5f) / 1e5f));
    };
    SetForce(matchPlayerId, {nearest(-std::sin(turned)), nearest(std::cos(turned))});
}

void GridForceService::RotateForceOfAllPlayers(float angle) const {
    for (const QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        RotateForce(player->MatchPlayerId(), angle);
    }
}

// The steps that the force allows, in the order in which an entry tries them.
using Steps = std::array<GridVector, 3>;
static Steps StepsOf(GridVector force) {
    const GridVector step = DirectionOf(force), horizontal{step.x, 0}, vertical{0, step.y};
    const bool isVerticalFirst = std::abs(force.y) > std::abs(force.x);
    return {step, isVerticalFirst ? vertical : horizontal, isVerticalFirst ? horizontal : vertical};
}
static GridCoordinates FindTarget(const GameGrid& grid, GridCoordinates cell, const Steps& steps) {
    for (const GridVector candidate : steps) {
        const GridCoordinates target = cell + candidate;
        if (grid.IsValidCoordinate(target) && !grid.GetEntry(target)) return target;
    }
    return cell;
}

// Moves each entry by at most one cell, and returns whether any has moved. Each entry sees the new positions of earlier
// ones.
static bool MoveOnce(const GameGrid& grid, const Steps& steps, const SpellChain& heldEntries) {
    const core::PooledList<GridEntry*> entries(grid.GetEntries());
    bool hasMoved = false;
    for (const GridEntry* entry : entries) {
        if (!entry->IsOnGrid()) continue;
        const GridCoordinates from = entry->Coordinates(), to = FindTarget(grid, from, steps);
        if (to == from || heldEntries.ContainsEntry(entry)) continue;
        GetService<GridService>()->SwapGridEntries(grid.Owner()->MatchPlayerId(), EMoveSources::GridForce, from, to);
        GetService<MatchLogger>()->Log(GridForceLogEvent(from, to), grid.Owner());
        hasMoved = true;
    }
    return hasMoved;
}

void ApplyGridForces(const GridForceModel& forces) {
    const auto grids = GetModel<GridModel>();
    const auto input = GetModel<MatchPlayerInputModel>();
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        const GridVector force = forces.GetGridForce(player->MatchPlayerId());
        if (force == GridVector()) continue;
        const GameGrid& grid = *grids->GetGrid(player);
        if (grid.IsFull()) continue;
        const PlayerInputState& state = input->GetPlayerInputState(player);
        while (MoveOnce(grid, StepsOf(force), state.CurrentSpellChain())) {}
    }
}

}
