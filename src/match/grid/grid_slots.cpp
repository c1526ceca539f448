/*
 * Queues bookings per player and cell as raw pointers, which a booking's destructor takes out
 * again through `Cancel`; when the holder leaves, the next user in line is told through
 * `OnSlotClaimed`.
 */
#include "match/grid/grid_slots.h"

#include <algorithm>

namespace quintara::match {

void GridSlotBooking::Cancel() {
    // Read before the erase: a booking that was only waiting, or was replaced in `BookSlot`, must
    // not notify the front again.
    const bool wasClaimed = IsSlotClaimed();
    std::erase(*line, this);
    if (!wasClaimed || line->empty()) return;
    GridSlotBooking& next = *line->front();
    next.user.OnSlotClaimed(next.shared_from_this());
}

std::shared_ptr<GridSlotBooking> GridSlotModel::BookSlot(const QuintaraPlayer* player, GridCoordinates cell,
                                                         ISlotUser& user) {
    auto& playerSlots = slots[player];
    auto slot = std::ranges::find(playerSlots, cell, &Slot::cell);
    if (slot == playerSlots.end()) slot = playerSlots.insert(slot, {cell});
    auto& line = *slot->line;
    const auto booking = std::make_shared<GridSlotBooking>(user, slot->line);
    if (!line.empty() && &line.front()->user == &user)
        line.front() = booking.get();  // replaces the earlier booking of the same user
    else
        line.push_back(booking.get());
    if (booking->IsSlotClaimed()) user.OnSlotClaimed(booking);
    return booking;
}

}
