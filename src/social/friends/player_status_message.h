#pragma once

#include "engine/bytes.h"
#include "player/shared/player_status.h"

namespace quintara::social {

// A status as it travels through the chat.
struct PlayerStatusMessage {
    static void Transfer(engine::ByteWriter& bytes, const PlayerStatusMessage& message);
    // An unknown status reads as offline.
    static void Transfer(engine::ByteReader& bytes, PlayerStatusMessage& message);

    player::SharedStatus status = player::OfflinePlayerStatus::Instance();
};

}
