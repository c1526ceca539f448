#pragma once

#include "pvp/matchmaking/matchmaking_controller.h"

// Controllers without a connection. They finish before `StartMatchmaking` returns; the local player has actor number 1.
namespace quintara::pvp {

class BotMatchmakingController : public IMatchmakingController {
public:
    explicit BotMatchmakingController(std::shared_ptr<match::BotConfig> botConfig);
    void StartMatchmaking(Callbacks callbacks) override;

private:
    const std::shared_ptr<match::BotConfig> botConfig;
};

// Plays against the opponent of the player's current tutorial level.
class TutorialMatchmakingController : public IMatchmakingController {
public:
    TutorialMatchmakingController();
    void StartMatchmaking(Callbacks callbacks) override;
};

MatchPlayers LocalPlayerAlone();
// The match of the current tutorial level.
void LoadTutorialMatch(const std::shared_ptr<const match::GameMode>& gameMode);

}
