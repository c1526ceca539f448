#pragma once

#include "server/call.h"

namespace quintara::server {

// Closes the account to all devices and linked platform accounts, and returns the secret of a new one that opens it.
std::string ForgetDevices(Call& call);

}
