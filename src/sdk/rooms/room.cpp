/*
 * Checks the size of property sets, merges changes into them and looks up a room's players by
 * number.
 */
#include "sdk/rooms/room.h"

#include <algorithm>
#include <utility>

#include "sdk/rooms/wire.h"

namespace quintara::sdk {

bool FitsLimits(const Properties& properties) {
    return properties.size() <= 32 && Encode(properties).size() <= 8 * 1024;
}

// For example, {a: 1, b: 2} merged with {a: null, c: 3} gives {b: 2, c: 3}.
Properties Merged(Properties properties, const Properties& changed) {
    for (const auto& [key, value] : changed) {
        if (std::holds_alternative<std::monostate>(value))
            properties.erase(key);
        else
            properties[key] = value;
    }
    return properties;
}

// The pointer leads into `players`, so adding or removing a player can invalidate it.
const RoomPlayer* Room::FindPlayer(int actorNumber) const {
    const auto player = std::ranges::find(players, actorNumber, &RoomPlayer::actorNumber);
    return player == players.end() ? nullptr : &*player;
}

RoomPlayer* Room::FindPlayer(int actorNumber) {
    return const_cast<RoomPlayer*>(std::as_const(*this).FindPlayer(actorNumber));
}

}
