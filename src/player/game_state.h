#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "player/user.h"

namespace quintara::player {

enum class EGameStates { Loading, MainMenu, Match };

// The local player, and what the game is doing. The user is never null; before the first login, it has the values of a
// new player.
class IGameState : public core::IModel {
public:
    explicit IGameState(std::shared_ptr<player::User> user = std::make_shared<player::User>())
        : user(std::move(user)) {}

    player::User* User() const { return user.get(); }
    const match::PlayerId& PlayerId() const { return user->playerId; }
    const std::string& PlayerName() const { return user->PlayerName(); }
    EGameStates State() const { return state; }
    bool IsProfileLoaded() const { return isProfileLoaded; }  // true after a login has been applied
    bool IsInOfflineMode() const { return false; }            // always false, because the game needs its backend

protected:
    const std::shared_ptr<player::User> user;
    EGameStates state = EGameStates::Loading;
    bool isProfileLoaded = false;
};

// The writable part, for the commands of this feature.
class GameState : public IGameState {
public:
    using IGameState::IGameState;

    void SetState(EGameStates newState) { state = newState; }
    void SetProfileLoaded() { isProfileLoaded = true; }
};

User& LocalUser();  // from the installed `IGameState`

class UpdateGameStateSignal : public engine::Signal<EGameStates> {};
class UserLoadedSignal : public engine::Signal<const User&> {};   // after each login
class UserUpdatedSignal : public engine::Signal<const User&> {};  // after each change

}
