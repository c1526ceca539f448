#pragma once

#include "engine/promise.h"

// Changes that the player sees at once, while the backend only learns of them by a request whose answer holds no user.
// Until that request is answered, the users in the answers to older requests still have the old values.
namespace quintara::backend::OpenChanges {

// `part` is the object that was changed. It is only compared, and must exist until the request is answered.
engine::Promise<> Await(const void* part, const engine::Promise<>& request);

// Whether answers must leave the part as it is.
bool Contain(const void* part);

}
