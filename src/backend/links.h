#pragma once

#include <string>

#include "sdk/rooms/room_client.h"

namespace quintara::backend {

// Dials the current world's server (see transport.h) for the account that is logged in at the moment of dialling. The
// path names the service: "/rooms" or "/chat".
sdk::Dialer MakeDialer(std::string path);

// The one room client of the current world.
sdk::IRoomClient& GetRoomClient();

}
