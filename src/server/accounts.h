#pragma once

#include "server/call.h"

namespace quintara::server {

// No device may log in to the caller's account any more, until the secret of a linked platform account allows it again.
// Throws when none is linked.
void ForgetDevices(Call& call);

}
