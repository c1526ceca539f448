/*
 * Plays what happens to a grid entry as animations, one after another. Events of the entry enter a
 * queue ordered by priority, and `PlayQueue` takes them out and waits for the matching `Play`
 * routine. An important event drops or interrupts lesser ones. Spawns and moves first book their
 * cell and wait until the booking is claimed, and a destruction ends by returning the view to its
 * pool. `SetData` has to come before the first event, because the routines read `entry`.
 */
#include "match/view/grid/entry_actions.h"

#include <algorithm>

#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/quintara_player.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/grid/entry_visualizer.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::RoutineHandle;
using engine::Vector3;

namespace {

int PriorityOf(const GridEntryEvent& event) {
    return std::visit([](const auto& each) { return each.EventPriority; }, event);
}

// Among moves, just those forced by the grid are animated here. Events of other kinds all pass.
bool IsShown(const GridEntryEvent& event) {
    const auto* const move = std::get_if<GridEntryMoveEventVO>(&event);
    return !move || move->source == EMoveSources::GridForce;
}

engine::Until Time(double time) {
    // The time is captured by value, because the condition is checked long after this function has
    // returned.
    return engine::Until([time] { return engine::The<engine::Clock>().GameTime() >= time; });
}

// Cards fly in from the hero who sends them, or from his active spell.
Vector3 StartOfFlight(const QuintaraPlayer* player, bool isFromActiveSpell) {
    const auto& hero = core::GlobalContext::GetService<MatchArenaService>()->GetCharacterProjector(player);
    return (isFromActiveSpell ? hero.ActiveSpellAnchor() : hero.EntrySpawnAnchor()).GetAnchorPosition();
}

// Counts the cells that the card can move through. Cells with cards of the same wave count as free, and so does the
// first cell if its card is moving away.
int CountCellsAhead(const GridEntry& entry, GridVector step) {
    // Without a step the loop below would stay on one cell and never end.
    if (step == GridVector()) return 0;
    constexpr int sameTime = 4;  // ticks
    // For a card created at tick 100, tick 96 is recent and tick 95 is not. Later ticks give a
    // negative difference and count as recent too.
    const auto isRecent = [&](int tick) { return entry.CreationTick() - tick <= sameTime; };
    const GameGrid& grid = *entry.Grid();
    int count = 0;
    for (GridCoordinates cell = entry.Coordinates() + step; grid.IsValidCoordinate(cell); cell = cell + step) {
        const GridEntry* const other = grid.GetEntry(cell);
        const bool isFree = !other || isRecent(other->CreationTick());
        // A recent move helps just the first cell, while `count` is still 0.
        if (!isFree && (count > 0 || !isRecent(other->MovementTick()))) break;
        ++count;
    }
    return count;
}

}

// Finds the cell outside the grid from which a card slides in. In a row of width 5 with step 1, a
// card for x = 4 has no cell ahead and starts at -1 - 1 = -2. Its neighbour of the same wave for x
// = 3 has one cell ahead and starts at -1 - 2 = -3. Both travel six cells, so they keep their
// distance. With step 0 the coordinate stays as it is.
GridCoordinates GetVisualSpawnCoordinate(const GridEntry& entry, GridVector direction) {
    const auto along = [](int place, int step, int size, int ahead) {
        return std::clamp(place - size * step, -1, size) - step * (ahead + 1);
    };
    const GridCoordinates cell = entry.Coordinates();
    return {along(cell.x, direction.x, entry.Grid()->Width(), CountCellsAhead(entry, {direction.x, 0})),
            along(cell.y, direction.y, entry.Grid()->Height(), CountCellsAhead(entry, {0, direction.y}))};
}

void GridEntryActionHandler::Describe(engine::Description<GridEntryActionHandler>& d) {
    using D = GridEntryActionHandler;
    d.Base<ARendererComponent>().Fields<&D::mover, &D::moveSpeed, &D::destroyVisuals>();
}

void GridEntryActionHandler::OnCreated() {
    view = Object().Get<AGridEntryVisualizer>();
    destroyVisuals->SetActive(false);
}

void GridEntryActionHandler::OnEnabled() {
    // Events that arrive while the component is inactive wait in the queue until this point.
    if (!queue.empty()) playing = StartRoutine(PlayQueue());
}

// The entry must not be null, because its signal is used at once. Events left over from the
// previous entry are dropped.
void GridEntryActionHandler::SetData(GridEntry* const& newEntry) {
    entry = newEntry;
    queue.clear();
    entry->EventSignal.AddListener(Guarded(this, &GridEntryActionHandler::OnEntryEvent));
}

void GridEntryActionHandler::OnEntryEvent(const GridEntryEvent& event) {
    if (!IsShown(event)) return;
    const int priority = PriorityOf(event);
    // What remains has a higher priority than the new event, which goes to the end, so priorities
    // strictly fall along the queue. With 5 and 3 waiting, a new 4 leaves 5 and 4.
    std::erase_if(queue, [&](const auto& each) { return PriorityOf(each) <= priority; });
    queue.push_back(event);
    // An equal priority interrupts as well, so a second move replaces the one in progress.
    if (playing && runningPriority <= priority) CancelRunning();
    if (!playing && IsActiveAndEnabled()) playing = StartRoutine(PlayQueue());
}

void GridEntryActionHandler::CancelRunning() {
    // The routines stop before `LeaveCell` resets `nextCell`, because one that waits in
    // `CellIsFree` reads it. The lines below undo what an interrupted routine can no longer undo
    // itself.
    StopAllRoutines();
    mover->StopMove();
    view->Animator().SetIsMoving(false);
    destroyVisuals->SetActive(false);
    LeaveCell();
}

engine::Routine GridEntryActionHandler::PlayQueue() {
    while (!queue.empty()) {
        const GridEntryEvent event = queue.front();
        // Removed before it is played, because `OnEntryEvent` can change the queue during the wait
        // below.
        queue.erase(queue.begin());
        runningPriority = PriorityOf(event);
        const RoutineHandle action = StartRoutine(std::visit([this](const auto& each) { return Play(each); }, event));
        co_await engine::Finished(action);
    }
}

engine::Routine GridEntryActionHandler::Play(GridEntrySpawnEventVO spawn) {
    return spawn.source == ESpawnSources::Wave ? SlideIn(spawn) : FlyIn(spawn);
}

engine::Routine GridEntryActionHandler::SlideIn(GridEntrySpawnEventVO spawn) {
    const GridVector direction = GetModel<GridModel>()->GetSpawnDirection(entry->Grid()->Owner()->MatchPlayerId());
    // Placed outside the grid before the waits, so the card isn't seen at an old place meanwhile.
    GetTransform().SetLocalPosition(view->Grid().GetLocalPosition(GetVisualSpawnCoordinate(*entry, direction)));
    const double time = view->Grid().OccupyNextSpawnTime(spawn.source);
    if (engine::The<engine::Clock>().GameTime() < time) co_await Time(time);
    if (!BookCell()) co_await CellIsFree();
    // Sent before the card slides in, whereas `FlyIn` sends it at the end.
    GetSignal<AddedGridEntryVisualSignal>().Dispatch(entry);
    view->Animator().Spawn(spawn.source);
    const RoutineHandle move = MoveToCell();
    co_await engine::Finished(move);
    FinishMove();
}

engine::Routine GridEntryActionHandler::FlyIn(GridEntrySpawnEventVO spawn) {
    const double time = view->Grid().OccupyNextSpawnTime(spawn.source);
    if (engine::The<engine::Clock>().GameTime() < time) co_await Time(time);
    if (!BookCell()) co_await CellIsFree();
    // This comes before the flight, because the flight ends at the world position that results
    // from it.
    GetTransform().SetLocalPosition(view->Grid().GetLocalPosition(entry->Coordinates()));
    const Vector3 from = StartOfFlight(spawn.spawner, spawn.source != ESpawnSources::Effect);
    const RoutineHandle flight = GetModel<GridModel>()->gridProjector->Spawner().Get()->Visualize(
        entry->Attachment()->ManaType(), from, GetTransform().Position(), IsOnMiniGrid());
    co_await engine::Finished(flight);
    view->Animator().Spawn(spawn.source);
    FinishMove();
    GetSignal<AddedGridEntryVisualSignal>().Dispatch(entry);
}

// The event itself isn't read: the target is the cell that the entry has by now.
engine::Routine GridEntryActionHandler::Play(GridEntryMoveEventVO) {
    if (!BookCell()) co_await CellIsFree();
    const RoutineHandle move = MoveToCell();
    co_await engine::Finished(move);
    FinishMove();
}

engine::Routine GridEntryActionHandler::Play(GridEntryDestroyEventVO destroy) {
    const bool isFromActiveSpell = destroy.source == EDestructionSources::ActiveSpell;
    if (isFromActiveSpell || destroy.source == EDestructionSources::Effect) {
        // Without a mana type, or without a destruction effect for it, the card just disappears.
        auto* const visual = GetModel<GridModel>()->gridProjector->Destroyer().Get(destroy.manaType);
        if (visual) {
            const Vector3 from = StartOfFlight(destroy.sourcePlayer, isFromActiveSpell);
            const RoutineHandle flight = visual->Visualize(from, GetTransform().Position(), IsOnMiniGrid());
            co_await engine::Finished(flight);
        }
    }
    // A card that is destroyed by being cast goes without these visuals.
    destroyVisuals->SetActive(destroy.source != EDestructionSources::Cast);
    view->Animator().Destroy();
    const auto isHidden = [this] { return view->Animator().IsHidden(); };
    co_await engine::Until(isHidden);
    destroyVisuals->SetActive(false);
    // The booking is kept until the card is hidden. `Pool` comes last, since it gives the view
    // back and the cleanup has to be done by then.
    LeaveCell();
    view->Pool();
}

bool GridEntryActionHandler::IsOnMiniGrid() const { return !entry->Grid()->Owner()->IsLocalPlayer(); }

// Returns whether the cell can be entered at once. If not, the caller has to wait for
// `CellIsFree`, which needs the booking stored here.
bool GridEntryActionHandler::BookCell() {
    const QuintaraPlayer* const owner = entry->Grid()->Owner();
    nextCell = GetModel<GridSlotModel>()->BookSlot(owner, entry->Coordinates(), *this);
    return nextCell->IsSlotClaimed();
}

engine::Until GridEntryActionHandler::CellIsFree() const {
    return engine::Until([this] { return nextCell->IsSlotClaimed(); });
}

void GridEntryActionHandler::LeaveCell() {
    nextCell.reset();
    cell.reset();
}

RoutineHandle GridEntryActionHandler::MoveToCell() {
    view->Animator().SetIsMoving(true);
    const Vector3 from = GetTransform().LocalPosition();
    const Vector3 to = view->Grid().GetLocalPosition(entry->Coordinates());
    // The duration follows from the distance, so cards move at the same speed however far they go:
    // a length of 5 at speed 10 takes 0.5. `moveSpeed` must be above zero.
    return mover->StartMove(&GetTransform(), from, to, (to - from).Length() / moveSpeed);
}

// Also ends `FlyIn`, so the signal follows each completed spawn or move. An interrupted one
// doesn't send it.
void GridEntryActionHandler::FinishMove() {
    view->Animator().SetIsMoving(false);
    entry->Attachment()->InteractionEventDispatcher.EntryReachedPositionSignal.Dispatch();
}

}
