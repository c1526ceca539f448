#pragma once

#include <functional>
#include "engine/callback.h"
#include "engine/routine.h"

namespace quintara::core {

// Calls back at once if the check says so, and otherwise in the next frame without asking again.
engine::Routine DelegateRoutine(engine::Callback<> callback, std::function<bool()> checkAction);

}
