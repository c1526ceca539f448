#pragma once

#include <exception>
#include <limits>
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

namespace quintara::player {

// The preference that holds the tutorial level reached, and its value after the last level.
constexpr const char* TUTORIAL_LEVEL_INDEX = "tutorial_level_index";
constexpr int tutorialFinished = std::numeric_limits<int>::max();

// One way from no identity to a loaded user. With a stored player id it logs in at once. Without one it offers the game
// that is linked to the platform account, and whatever goes wrong on that way leads to a new account. When the backend
// does not take the device for the player's any more, the linked platform account proves that it is.
//
// It ends in UserLoadedSignal or in an error popup.
class Login : public engine::Living {
public:
    Login(std::shared_ptr<GameState> gameState, std::string playerIdKey)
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
    void GoOnWithoutLinkedGame();
    void LogIn(const std::string& userId);
    void OnAnswer(const backend::BackendLoginResponse& answer);
    void OnFailure(const std::exception& failure);

    const std::shared_ptr<GameState> gameState;
    const std::string playerIdKey;
    app::TimerHandle signInTimer;                      // set while the sign-in has no outcome
    std::optional<backend::BackendException> refusal;  // of this device, by the account of the stored player id
};

// A reload starts a new login, and nothing of the one before it goes on.
class LoadLocalPlayerDataCommand : public core::ICommand<> {
public:
    LoadLocalPlayerDataCommand(std::shared_ptr<GameState> gameState, std::string playerIdKey)
        : gameState(std::move(gameState)),
          playerIdKey(std::move(playerIdKey)) {}

    void Execute() override;

private:
    const std::shared_ptr<GameState> gameState;
    const std::string playerIdKey;
    std::unique_ptr<Login> login;
};

}
