#pragma once

#include <string>

#include "engine/promise.h"
#include "player/player_stores.h"

namespace quintara::player {

enum class ECloudServices { GooglePlay, GameCenter, Facebook };

// The secrets that prove platform accounts to the backend; empty for those that the player does not use.
struct PlatformProofs {
    std::string google, apple, facebook;
};

// Brings back the game that is linked to a platform account.
namespace AccountHelper {

ECloudServices GetCloudService(const PlatformProofs& proofs);

// Looks the game up and offers it. The promise is rejected when the look-up fails, finds nobody or only the current
// player, or when the player declines. Nothing on the device changes.
engine::Promise<CloudData> ShowAccountRestore(const PlatformProofs& proofs);

// For a player who is logged in already. After an accepted offer the next start logs in to that game.
void ShowDefaultAccountRestore(const PlatformProofs& proofs, bool forceQuit);

void ShowRestartPopup();

}

}
