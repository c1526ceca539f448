/*
 * Looks up the local user anew on each call instead of caching it.
 */
#include "player/game_state.h"

#include "core/messaging/global_context.h"

namespace quintara::player {

User& LocalUser() { return *core::GlobalContext::GetModel<IGameState>()->User(); }

}
