#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/signal.h"
#include "match/players/player_id.h"

namespace quintara::player {

struct Reward;

class Hero;

// The login. It ends with `UserLoadedSignal`.
class LoadLocalPlayerDataSignal : public engine::Signal<> {};
class UpdateLoadingProgressSignal : public engine::Signal<int> {};  // in percent
class RestoreUserSignal : public engine::Signal<> {};               // the player has returned to a stored game
class UserModificationReceivedSignal : public engine::Signal<std::shared_ptr<Reward>> {};

// Requests.
class SavePlayerIdSignal : public engine::Signal<match::PlayerId> {};  // the next start will log in with it
class SaveLocalPlayerDataSignal : public engine::Signal<> {};
class SetLocalPlayerCharacterSignal : public engine::Signal<Hero*> {};  // null selects the first unlocked hero
class SetLocalPlayerDeckSignal : public engine::Signal<std::vector<std::int64_t>> {};
class SetPlayerNameSignal : public engine::Signal<std::string, bool> {};  // true if the player has typed the name
class UpdateDefaultPlayerNameSignal : public engine::Signal<> {};
class UpdateGameServicesIdSignal : public engine::Signal<> {};

// Notifications.
class ActiveHeroChangedSignal : public engine::Signal<> {};
class SpellDeckUpdatedSignal : public engine::Signal<const Hero&> {};
// Whether the player has typed it, old name, new name.
class PlayerNameUpdatedSignal : public engine::Signal<bool, std::string, std::string> {};

}
