#pragma once

#include "backend/shared/account_records.h"
#include "player/game_state.h"

namespace quintara::player {

// Fills the user, hands the rest of the answer to the features that it is for, and dispatches UserLoadedSignal.
// An answer without a user whom this game can show throws, and changes nothing.
void ApplyLoginAnswer(const backend::BackendLoginResponse& answer, GameState& gameState);

}
