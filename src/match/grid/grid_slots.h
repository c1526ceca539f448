#pragma once

#include <deque>
#include <memory>

#include "core/messaging/binding.h"
#include "match/grid/grid_coordinates.h"
#include "match/players/player_map.h"

namespace quintara::match {

class GridSlotBooking;

// A view that wants to show its card in a cell.
class ISlotUser {
public:
    virtual ~ISlotUser() = default;
    // It has the cell now, and keeps the booking as long as it stands there.
    virtual void OnSlotClaimed(std::shared_ptr<GridSlotBooking> booking) = 0;
};

// A place in the line for a cell. Who is first has the cell.
class GridSlotBooking : public std::enable_shared_from_this<GridSlotBooking> {
public:
    using Line = std::deque<GridSlotBooking*>;

    GridSlotBooking(ISlotUser& user, std::shared_ptr<Line> line) : user(user), line(std::move(line)) {}
    ~GridSlotBooking() { Cancel(); }

    bool IsSlotClaimed() const { return !line->empty() && line->front() == this; }
    void Cancel();  // leaves the cell, or the line

private:
    friend class GridSlotModel;

    ISlotUser& user;
    const std::shared_ptr<Line> line;
};

// Lets views take turns in a cell, so that no two cards ever move into one at the same time.
class GridSlotModel : public core::IModel {
public:
    // If the cell is free or `user` holds it, the booking has it at once. Otherwise it waits in line.
    std::shared_ptr<GridSlotBooking> BookSlot(const QuintaraPlayer* player, GridCoordinates cell, ISlotUser& user);

private:
    struct Slot {
        GridCoordinates cell;
        std::shared_ptr<GridSlotBooking::Line> line = std::make_shared<GridSlotBooking::Line>();
    };
    PlayerMap<std::vector<Slot>> slots;
};

}
