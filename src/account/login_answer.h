#pragma once

#include "backend/shared/account_records.h"
#include "player/game_state.h"

namespace quintara::account {

// Updates the user, passes the other parts of the answer to their features, and dispatches `UserLoadedSignal`. If this
// game can't show the user, it throws and changes nothing.
void ApplyLoginAnswer(const backend::BackendLoginResponse& answer, player::GameState& gameState);

}
