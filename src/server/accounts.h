#pragma once

#include "server/call.h"

namespace quintara::server {

// Revokes the access of all devices to the caller's account, until one proves a linked platform account. Throws if none
// is linked.
// Closes the account to all devices and linked platform accounts, and returns the secret of a new one that opens it.
std::string ForgetDevices(Call& call);

}
