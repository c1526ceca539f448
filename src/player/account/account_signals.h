#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/signal.h"
#include "match/players/player_id.h"

namespace quintara::meta {
struct Reward;
}

namespace quintara::player {

class Hero;

// The login. UserLoadedSignal tells of its end.
class LoadLocalPlayerDataSignal : public engine::Signal<> {};
class UpdateLoadingProgressSignal : public engine::Signal<int> {};  // in percent
class RestoreUserSignal : public engine::Signal<> {};               // the player has gone back to a stored game
class UserModificationReceivedSignal : public engine::Signal<std::shared_ptr<meta::Reward>> {};

// Requests.
class SavePlayerIdSignal : public engine::Signal<match::PlayerId> {};  // the next start logs in with it
class SaveLocalPlayerDataSignal : public engine::Signal<> {};
class SetLocalPlayerCharacterSignal : public engine::Signal<Hero*> {};  // null: the first unlocked one
class SetLocalPlayerDeckSignal : public engine::Signal<std::vector<std::int64_t>> {};
class SetPlayerNameSignal : public engine::Signal<std::string, bool> {};  // true: the player has typed it
class UpdateDefaultPlayerNameSignal : public engine::Signal<> {};
class UpdateGameServicesIdSignal : public engine::Signal<> {};

// News.
class ActiveHeroChangedSignal : public engine::Signal<> {};
class SpellDeckUpdatedSignal : public engine::Signal<const Hero&> {};
class PlayerNameUpdatedSignal : public engine::Signal<bool, std::string, std::string> {};  // typed, old name, new name

}
