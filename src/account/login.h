#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <string>

#include "app/services/timer_service.h"
#include "backend/exceptions.h"
#include "core/messaging/command.h"
#include "player/game_state.h"

namespace quintara::backend {
struct BackendLoginResponse;
}

namespace quintara::account {

// Logs the player in. With a stored player id it does so at once. Otherwise it offers the game that is linked to the
// platform account; if there is none, it creates a new account. If the backend no longer accepts the device, the linked
// platform account proves the player's identity, and without a proof the device starts like a new one.
//
// The login ends with `UserLoadedSignal` or an error popup.
class Login : public engine::Living {
public:
    Login(std::shared_ptr<player::GameState> gameState, std::string playerIdKey)
        : gameState(std::move(gameState)),
          playerIdKey(std::move(playerIdKey)) {}

    void Start();

private:
    void SignInToGameServices();
    bool EndSignIn();
    void OnSignInTimeout();
    void OnSignInFailed(const std::exception& failure);
    void OnSignedIn();
    void RegainAccess(const std::string& proof);
    void BeginAnew();
    void GoOnWithoutLinkedGame();
    void LogIn(const std::string& userId);
    void OnAnswer(const backend::BackendLoginResponse& answer);
    void OnFailure(const std::exception& failure);

    const std::shared_ptr<player::GameState> gameState;
    const std::string playerIdKey;
    app::TimerHandle signInTimer;  // set until the sign-in has ended
    // Set if the account of the stored player id has refused this device.
    std::optional<backend::BackendException> refusal;
};

// The next login to the current server is to this account, or to a new one if the id is empty.
void SavePlayerId(const std::string& key, const match::PlayerId& playerId);

// Starts a new login, for instance after a reload, and cancels the previous one.
class LoadLocalPlayerDataCommand : public core::ICommand<> {
public:
    LoadLocalPlayerDataCommand(std::shared_ptr<player::GameState> gameState, std::string playerIdKey)
        : gameState(std::move(gameState)),
          playerIdKey(std::move(playerIdKey)) {}

    void Execute() override;

private:
    const std::shared_ptr<player::GameState> gameState;
    const std::string playerIdKey;
    std::unique_ptr<Login> login;
};

}
