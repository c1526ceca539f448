#pragma once

#include <memory>
#include <vector>

#include "match/grid/grid_entry.h"
#include "match/grid/grid_slots.h"
#include "toolbox/layout/collection_renderer.h"
#include "toolbox/views/transform_movers.h"

namespace quintara::match {

class AGridEntryVisualizer;

// Plays what happens to a card, one event after the other: it slides or flies in, falls, and goes.
//
// The match changes its grids at once, and this takes its time. So a new event takes the place of all that wait and are
// no more important, and cuts the running one short if that is no more important either. Where the card goes is read
// when it begins to move. It enters a cell only after the card before it has left.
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
    bool BookCell();  // that of the card; says whether it is free
    engine::Until CellIsFree() const;
    void LeaveCell();
    engine::RoutineHandle MoveToCell();
    void FinishMove();

    engine::Ref<toolbox::ATransformMover> mover;
    float moveSpeed = 1;
    engine::Ref<engine::SceneObject> destroyVisuals;  // of a card that is not cast

    AGridEntryVisualizer* view = nullptr;  // on the same object
    GridEntry* entry = nullptr;
    std::vector<GridEntryEvent> queue;
    engine::RoutineHandle playing;  // the queue
    int runningPriority = 0;
    std::shared_ptr<GridSlotBooking> cell, nextCell;
};

// Where a card of a wave begins to slide in: beyond the edge, and as far behind the cards that come with it as it ends.
GridCoordinates GetVisualSpawnCoordinate(const GridEntry& entry, GridVector direction);

}
