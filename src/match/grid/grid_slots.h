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
    // The cell is now reserved for this user, until it releases the booking.
    virtual void OnSlotClaimed(std::shared_ptr<GridSlotBooking> booking) = 0;
};

// A position in the queue for a cell. The first in the queue has the cell.
class GridSlotBooking : public std::enable_shared_from_this<GridSlotBooking> {
public:
    using Line = std::deque<GridSlotBooking*>;

    GridSlotBooking(ISlotUser& user, std::shared_ptr<Line> line) : user(user), line(std::move(line)) {}
    ~GridSlotBooking() { Cancel(); }

    bool IsSlotClaimed() const { return !line->empty() && line->front() == this; }
    void Cancel();  // leaves the cell or the queue

private:
    friend class GridSlotModel;

    ISlotUser& user;
    const std::shared_ptr<Line> line;
};

// Reserves cells for views, so that two cards never move into the same cell at once.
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
