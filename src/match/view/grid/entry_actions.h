#pragma once

#include <memory>
#include <vector>

#include "match/grid/grid_entry.h"
#include "match/grid/grid_slots.h"
#include "toolbox/layout/collection_renderer.h"
#include "toolbox/views/transform_movers.h"

namespace quintara::match {

class AGridEntryVisualizer;

// Animates the events of a card one after the other: it slides or flies in, falls, and disappears.
//
// The match changes its grids at once, but animations take time. So a new event replaces all waiting events of the same
// or lower priority, and interrupts the running one if that has no higher priority either. The destination of a move is
// read when the move begins. A card enters a cell only after the previous card has left it.
class GridEntryActionHandler : public toolbox::ARendererComponent<GridEntry*>, public ISlotUser {
public:
    static void Describe(engine::Description<GridEntryActionHandler>& d);
    void SetData(GridEntry* const& newEntry) override;
    void OnSlotClaimed(std::shared_ptr<GridSlotBooking> booking) override { cell = std::move(booking); }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnEntryEvent(const GridEntryEvent& event);
    void CancelRunning();
    engine::Routine PlayQueue();

    engine::Routine Play(GridEntrySpawnEventVO spawn);
    engine::Routine Play(GridEntryMoveEventVO move);
    engine::Routine Play(GridEntryDestroyEventVO destroy);
    engine::Routine SlideIn(GridEntrySpawnEventVO spawn);
    engine::Routine FlyIn(GridEntrySpawnEventVO spawn);

    bool IsOnMiniGrid() const;
    bool BookCell();  // books the card's current cell; returns whether it is free
    engine::Until CellIsFree() const;
    void LeaveCell();
    engine::RoutineHandle MoveToCell();
    void FinishMove();

    engine::Ref<toolbox::ATransformMover> mover;
    float moveSpeed = 1;
    engine::Ref<engine::SceneObject> destroyVisuals;  // for cards that are destroyed without being cast

    AGridEntryVisualizer* view = nullptr;  // on the same object
    GridEntry* entry = nullptr;
    std::vector<GridEntryEvent> queue;
    engine::RoutineHandle playing;  // the queue
    int runningPriority = 0;
    std::shared_ptr<GridSlotBooking> cell, nextCell;
};

// Where a card of a wave begins to slide in: beyond the edge of the grid, in the same order as the final cells.
GridCoordinates GetVisualSpawnCoordinate(const GridEntry& entry, GridVector direction);

}
