#pragma once

#include "app/startup/game_load_parameters.h"
#include "engine/callback.h"

namespace quintara::social::UrlManager {

// Calls back when the link that started the game has been handled. No link can start this game, so that is at once.
inline void LoadGameStartUrl(const engine::Callback<>& finishedCallback, const app::GameLoadParameters&) {
    finishedCallback();
}

}
