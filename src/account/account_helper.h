#pragma once

#include <string>

#include "engine/promise.h"
#include "player/player_stores.h"

namespace quintara::account {

enum class ECloudServices { GooglePlay, GameCenter, Facebook };

// Secrets that prove the player's platform accounts to the backend. Empty for accounts that he doesn't use.
struct PlatformProofs {
    std::string google, apple, facebook;
};

// Restores a game that is linked to a platform account.
namespace AccountHelper {

ECloudServices GetCloudService(const PlatformProofs& proofs);

// Searches for the linked game and offers it. The promise is rejected if it finds nobody or only the current player, if
// the player declines, or with a `BackendException` if the search fails, which also opens the usual error popup.
// Nothing on the device changes.
engine::Promise<player::CloudData> ShowAccountRestore(const PlatformProofs& proofs);

// Does the same for a player who is already logged in. If he accepts, the next start logs in to that game.
void ShowDefaultAccountRestore(const PlatformProofs& proofs, bool forceQuit);

// The next login is to this account, or to a new one if the id is empty.
void SwitchAccount(const std::string& userId);

void ShowRestartPopup(const char* header = "label_header_restore_restart",
                      const char* message = "label_message_restore_restart");

}

}
