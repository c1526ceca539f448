#pragma once

#include "core/messaging/binding.h"

namespace quintara::app {
struct PhotonConfig;
}

namespace quintara::pvp {

// The one connection to the service that carries matches between players.
class PhotonPlugin : public core::IService {
public:
    virtual void UpdateConfig(const app::PhotonConfig& config) = 0;
    virtual bool IsConnected() const = 0;
    virtual int LocalActorNumber() const = 0;  // of this player in his room
    virtual void Disconnect() = 0;
};

}
