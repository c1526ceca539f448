#pragma once

#include <deque>
#include <map>
#include <string>

#include "core/messaging/binding.h"
#include "pvp/match/turn_handshake.h"
#include "sdk/rooms/room_client.h"

namespace quintara::pvp {

// The remote calls of a match: handshakes and emotes. A call that cannot be sent is dropped without a report.
class MatchRpcHandler : public core::IService, private sdk::IRoomListener {
public:
    static constexpr int handshakeViewId = 124, emoteViewId = 130;  // the receivers, alike on all devices
    static constexpr char handshakeMethod[] = "TransmitHandshakeRPC", emoteMethod[] = "StartEmote_RPC";

    MatchRpcHandler();

    // Call this once the players exist. Until then the room client holds the calls of a faster device.
    static void ListenIfBound();

    void TransmitHandshake(const TurnHandshakeVO& handshake);
    void TransmitEmote(int matchPlayerId, int emoteId);

private:
    void OnJoinedRoom() override;
    void TransmitHandshakeRPC(const sdk::RoomCall& call);
    void StartEmoteRPC(const sdk::RoomCall& call);

    std::deque<sdk::AnyValue> lastHandshakes;
    int sentEmotes = 0;
    std::map<int, int> receivedEmotes;  // the last serial number of each sender
};

}
