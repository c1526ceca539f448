#pragma once

#include <string>

#include "app/services/timer_service.h"
#include "core/messaging/command.h"
#include "engine/promise.h"

// What changes the local player outside the login. Each command changes the user at once where it can, and tells the
// backend.
namespace quintara::player {

class GameState;
class Hero;
enum class EGameStates;

// Choices in quick succession end in one request, with the last of them. It is sent at once when the game goes to the
// background, from which it may not come back, and before a reload, which brings the backend's hero.
class SetLocalPlayerCharacterCommand : public core::ICommand<Hero*> {
public:
    static constexpr float SAVE_INTERVAL = 3;  // in seconds

    SetLocalPlayerCharacterCommand();
    void Execute(Hero* hero) override;

private:
    void ReportActiveHero();
    void SendActiveHero(engine::FailureHandler onFailure);

    app::TimerHandle reportTimer;  // set while the backend does not know the choice
};

// Only a name that the player has typed is checked, and only its failure is shown.
class SetPlayerNameCommand : public core::ICommand<std::string, bool> {
public:
    void Execute(const std::string& newPlayerName, bool isUserRequest) override;
};

// Gives a player who is still called "You" the name of the platform account, or else a made-up one.
class UpdateDefaultPlayerNameCommand : public core::ICommand<> {
public:
    void Execute() override;
};

// These link the platform account to a player who has no such link yet. A platform binds one of them.
class UpdateGooglePlayGamesIdCommand : public core::ICommand<> {
public:
    void Execute() override;
};
class UpdateGameCenterIdCommand : public core::ICommand<> {
public:
    void Execute() override;
};

class UpdateGameStateCommand : public core::ICommand<EGameStates> {
public:
    explicit UpdateGameStateCommand(std::shared_ptr<GameState> gameState) : gameState(std::move(gameState)) {}
    void Execute(EGameStates newState) override;

private:
    const std::shared_ptr<GameState> gameState;
};

// Listens to the user's area. Neither the area of the first login nor the first area of the world is news.
void CheckAreaUnlock(int previousAreaId, int newAreaId);

}
