#pragma once

#include <functional>
#include "engine/callback.h"
#include "engine/routine.h"

namespace quintara::core {

// Calls back at once if the check returns true, otherwise in the next frame without checking again.
engine::Routine DelegateRoutine(engine::Callback<> callback, std::function<bool()> checkAction);

}
