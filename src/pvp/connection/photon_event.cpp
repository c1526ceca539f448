/*
 * Ties an event object to the room client: construction registers it as a listener, Raise sends
 * under its key, and incoming events with another key are ignored before Receive is called.
 */
#include "pvp/connection/photon_event.h"

#include "backend/links.h"

namespace quintara::pvp {

APhotonEvent::APhotonEvent(std::uint8_t eventKey) : eventKey(eventKey) { backend::GetRoomClient().AddListener(*this); }

bool APhotonEvent::Raise(sdk::AnyValue content) const {
    return backend::GetRoomClient().RaiseEvent(eventKey, std::move(content));
}

void APhotonEvent::OnEvent(const sdk::RoomEvent& event) {
    if (event.code == eventKey) Receive(event.content, event.sender);
}

PhotonEvent<>& PhotonEvents::StartMatchEvent() {
    struct StartMatch {
        PhotonEvent<> event{18};
    };
    return engine::The<StartMatch>().event;
}

}
