#pragma once

#include "pvp/matchmaking/matchmaking_controller.h"

// Controllers that need no connection: they finish inside StartMatchmaking, with the local player as number 1.
namespace quintara::pvp {

class BotMatchmakingController : public IMatchmakingController {
public:
    explicit BotMatchmakingController(std::shared_ptr<match::BotConfig> botConfig);
    void StartMatchmaking(Callbacks callbacks) override;

private:
    const std::shared_ptr<match::BotConfig> botConfig;
};

// Against the opponent of the tutorial level that the player has reached.
class TutorialMatchmakingController : public IMatchmakingController {
public:
    TutorialMatchmakingController();
    void StartMatchmaking(Callbacks callbacks) override;
};

MatchPlayers LocalPlayerAlone();
void LoadTutorialMatch(const std::shared_ptr<const match::GameMode>& gameMode);  // of that level

}
