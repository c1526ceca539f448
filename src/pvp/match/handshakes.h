#pragma once

#include <memory>

#include "core/messaging/command.h"
#include "sdk/rooms/room.h"

namespace quintara::core {
class ContextBinder;
}
namespace quintara::match {
class HandshakeModel;
}

// Both devices run the whole match and exchange only input, in one handshake per player and turn:
//
// - Input of turn T-1 rides in the handshake for turn T, which is sent as that turn begins. It runs on both devices
//   with the first tick of turn T+1.
// - No device begins turn T+1 before it has the other's handshake for turn T (see match_conditions.h). So it always has
//   the input in time, and is at most one turn ahead.
// - A handshake carries the hash of the state at the start of its turn. Whichever of the two handshakes comes second
//   has the hashes compared; docs/desync.md tells what follows a difference.
// - A handshake that breaks these rules is dropped whole. The match then waits as for a silent peer, until a bot takes
//   over.
namespace quintara::pvp {

class MatchRpcHandler;

void BindHandshakes(core::ContextBinder& binder, std::shared_ptr<match::HandshakeModel> model,
                    std::shared_ptr<MatchRpcHandler> handler);

// Removes the bot of a player who has returned to the room. The game's own modes don't bind this, because their matches
// never return to a human opponent.
class PlayerReconnectedToMatchCommand : public core::ICommand<const sdk::RoomPlayer&> {
public:
    void Execute(const sdk::RoomPlayer& roomPlayer) override;
};

}
