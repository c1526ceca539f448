#pragma once

#include <deque>
#include <map>

#include "core/messaging/binding.h"
#include "match/engine/turn_handshake.h"
#include "sdk/rooms/room_client.h"

namespace quintara::pvp {

// The remote calls of a match: handshakes and emotes. A call that cannot be sent is dropped without a report.
class MatchRpcHandler : public core::IService, private sdk::IRoomListener {
public:
    // The ids of the receivers, which must be equal on all devices.
    static constexpr int handshakeViewId = 124, emoteViewId = 130;
    static constexpr char handshakeMethod[] = "TransmitHandshakeRPC", emoteMethod[] = "StartEmote_RPC";

    MatchRpcHandler();

    // Call this once the players exist. Until then, the room client stores the calls of faster devices.
    static void ListenIfBound();

    void TransmitHandshake(const match::TurnHandshakeVO& handshake);
    void TransmitEmote(int matchPlayerId, int emoteId);

private:
    void OnJoinedRoom() override;
    void TransmitHandshakeRPC(const sdk::RoomCall& call);
    void StartEmoteRPC(const sdk::RoomCall& call);

    std::deque<sdk::AnyValue> lastHandshakes;
    int sentEmotes = 0;
    std::map<int, int> receivedEmotes;  // the last serial number, by sender
};

}
