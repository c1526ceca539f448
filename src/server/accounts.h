#pragma once

#include "server/call.h"

namespace quintara::server {

// Revokes the access of all devices to the caller's account, until one proves a linked platform account. Throws if none
// is linked.
void ForgetDevices(Call& call);

}
