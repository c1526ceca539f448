#pragma once

#include <memory>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "player/user.h"

namespace quintara::player {

enum class EGameStates { Loading, MainMenu, Match };

// Who plays, and what the game is doing. There is always a user; before the first login he has the values of a new one.
class IGameState : public core::IModel {
public:
    explicit IGameState(std::shared_ptr<player::User> user = std::make_shared<player::User>())
        : user(std::move(user)) {}

    player::User* User() const { return user.get(); }
    const match::PlayerId& PlayerId() const { return user->playerId; }
    const std::string& PlayerName() const { return user->PlayerName(); }
    EGameStates State() const { return state; }
    bool IsProfileLoaded() const { return isProfileLoaded; }  // the answer to a login has been applied
    bool IsInOfflineMode() const { return false; }            // there is none: the game needs its backend

protected:
    const std::shared_ptr<player::User> user;
    EGameStates state = EGameStates::Loading;
    bool isProfileLoaded = false;
};

// What the feature's own commands change.
class GameState : public IGameState {
public:
    using IGameState::IGameState;

    void SetState(EGameStates newState) { state = newState; }
    void SetProfileLoaded() { isProfileLoaded = true; }
};

User& LocalUser();  // that of the installed IGameState

class UpdateGameStateSignal : public engine::Signal<EGameStates> {};
class UserLoadedSignal : public engine::Signal<const User&> {};   // after each login
class UserUpdatedSignal : public engine::Signal<const User&> {};  // after each change

}
