/*
 * Keeps a player's small settings in one JSON text in the local preferences. `Load` fills the
 * memory copy once, getters read only that copy, and each change writes the whole text again
 * through `Save`.
 */
#include "player/user_storage_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::player {

using core::GlobalContext::GetService;

// The player tag keeps accounts on one device apart, so it must be known before loading or saving.
static std::string StorageKey() { return "userStorage_" + LocalUser().playerTag; }

void UserStorageService::Load() {
    if (isLoaded) return;
    // Set before reading, so damaged data also counts as loaded and isn't tried again.
    isLoaded = true;
    storage = {};
    const std::string text = GetService<toolbox::ILocalStorageReader>()->GetString(StorageKey(), "");
    if (text.empty()) return core::Logger<UserStorageService>().LogDebug("Nothing stored yet.");
    try {
        engine::FromJson(storage, text);
        core::Logger<UserStorageService>().LogDebug("Values loaded.");
    } catch (const engine::DataError& error) {  // the damaged data stays stored until the next change
        // Parsing may have filled some values before it failed; this drops them.
        storage = {};
        core::Logger<UserStorageService>().LogError("The stored values are damaged and start anew: {0}", error.what());
    }
}

bool UserStorageService::DeleteValue(std::string_view key) {
    const bool wasThere = storage.DeleteOption(key);
    // Deleting a missing key changes nothing, so it causes no write.
    if (wasThere) Save();
    return wasThere;
}

void UserStorageService::Save() const {
    // Before the profile is loaded, a change stays in memory only. Without this check it could be
    // written under a key with the wrong tag.
    if (!core::GlobalContext::GetModel<IGameState>()->IsProfileLoaded()) return;
    GetService<toolbox::ILocalStorageWriter>()->SetString(StorageKey(), engine::ToJson(storage));
}

}
