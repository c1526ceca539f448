#pragma once

#include <string>

#include "app/services/timer_service.h"
#include "core/messaging/command.h"
#include "engine/promise.h"

// Commands that change the local player after the login. Where possible, each command changes the user at once, and
// then informs the backend.

namespace quintara::player {
class GameState;
class Hero;
enum class EGameStates;
}

namespace quintara::account {

// Several choices in quick succession cause only one request, with the last choice. It is sent at once when the game
// goes to the background, which may end it. If the request fails, it is repeated
// as soon as the backend answers again.
class SetLocalPlayerCharacterCommand : public core::ICommand<player::Hero*> {
public:
    static constexpr float SAVE_INTERVAL = 3;  // in seconds

    SetLocalPlayerCharacterCommand();
    void Execute(player::Hero* hero) override;

private:
    void ReportSoon();
    void ReportActiveHero();

    app::TimerHandle reportTimer;  // set until the request is sent
};

// Names that the player has typed are checked, and only their errors are shown.
class SetPlayerNameCommand : public core::ICommand<std::string, bool> {
public:
    void Execute(const std::string& newPlayerName, bool isUserRequest) override;
};

// If the player still has the default name "You", gives him the name of his platform account, or else a generated one.
class UpdateDefaultPlayerNameCommand : public core::ICommand<> {
public:
    void Execute() override;
};

// Link the platform account to a player who has no such link yet. Each platform binds one of these commands.
class UpdateGooglePlayGamesIdCommand : public core::ICommand<> {
public:
    void Execute() override;
};
class UpdateGameCenterIdCommand : public core::ICommand<> {
public:
    void Execute() override;
};

class UpdateGameStateCommand : public core::ICommand<player::EGameStates> {
public:
    explicit UpdateGameStateCommand(std::shared_ptr<player::GameState> gameState) : gameState(std::move(gameState)) {}
    void Execute(player::EGameStates newState) override;

private:
    const std::shared_ptr<player::GameState> gameState;
};

// Called when the user's area changes, except by a login. Ignores the first area of the world.
void CheckAreaUnlock(int previousAreaId, int newAreaId);

}
