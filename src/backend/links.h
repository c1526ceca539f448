#pragma once

#include <string>

#include "sdk/rooms/room_client.h"

namespace quintara::backend {

// Returns a function that opens links to the current world's server (see transport.h), for the account that is logged
// in at that time. `path` names the service: "/rooms" or "/chat".
sdk::Dialer MakeDialer(std::string path);

// The one room client of the current world.
sdk::IRoomClient& GetRoomClient();

}
