#include "pvp/connection/photon_event.h"

#include "backend/links.h"

namespace quintara::pvp {

PhotonEvent::PhotonEvent(std::uint8_t eventKey) : eventKey(eventKey) { backend::GetRoomClient().AddListener(*this); }

bool PhotonEvent::Send() const { return backend::GetRoomClient().RaiseEvent(eventKey, {}); }

void PhotonEvent::OnEvent(const sdk::RoomEvent& event) {
    if (event.code == eventKey) EventSignal.Dispatch(event.sender);
}

}
