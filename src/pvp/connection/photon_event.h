#pragma once

#include "engine/signal.h"
#include "sdk/rooms/room_client.h"

namespace quintara::pvp {

// An event between the players of a room, without content and without the wrapper's envelope. It is heard for as long
// as this object lives.
class PhotonEvent : private sdk::IRoomListener {
public:
    explicit PhotonEvent(std::uint8_t eventKey);

    bool Send() const;  // to the others; false outside a room

    const std::uint8_t eventKey;
    engine::Signal<int> EventSignal;  // with the sender's actor number

private:
    void OnEvent(const sdk::RoomEvent& event) override;
};

}
