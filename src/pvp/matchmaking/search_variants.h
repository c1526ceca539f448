#pragma once

#include <string>
#include <vector>

#include "player/match_data.h"
#include "pvp/matchmaking/search_controller.h"

namespace quintara::player {
class IPlayerStatus;
}

namespace quintara::pvp {

class GameEventPvpRoomInfo;

class AreaBossMatchmakingController : public AQntMatchmakingController {
public:
    AreaBossMatchmakingController() : AQntMatchmakingController(match::EMatchTypes::BossMatch) {}
};

// The base controller, with a copy of the player's record from the time of its construction.
class ManualMatchmakingController : public AQntMatchmakingController {
public:
    ManualMatchmakingController();

    Role selectedRole = Role::NONE;
    const player::MatchPlayerData localMatchPlayerProfile;
};

// Searches for particular players, and shows them that it does. It alternates between joining and creating rooms until
// one of them comes or the player cancels. It never uses a bot.
class ATargetUserMatchmakingController : public AQntMatchmakingController {
public:
    // A single tag challenges that player.
    void Configure(std::vector<std::string> tags) { userTags = std::move(tags); }
    void StartMatchmaking(Callbacks newCallbacks) override;

protected:
    ATargetUserMatchmakingController(match::EMatchTypes matchType, std::vector<std::string> userTags)
        : AQntMatchmakingController(matchType),
          userTags(std::move(userTags)) {}

    virtual std::shared_ptr<const player::IPlayerStatus> GetPlayerStatus(std::string targetTag) const = 0;

    int GetPhotonViewId() const override { return 128; }
    void OnConnected() override;
    void OnEnteredRoom() override;
    void OnTaskFailed(EMatchmakingFailedReason reason) override;

    std::vector<std::string> userTags;
};

class FriendMatchmakingController : public ATargetUserMatchmakingController {
public:
    explicit FriendMatchmakingController(std::vector<std::string> userTags = {})
        : ATargetUserMatchmakingController(match::EMatchTypes::FriendMatch, std::move(userTags)) {}

protected:
    std::shared_ptr<const player::IPlayerStatus> GetPlayerStatus(std::string targetTag) const override;
    Role ChooseMatchmakingRole() override;
    std::shared_ptr<AbstractRoomInfo> GetRoomInfo() override;
};

class ClanMatchmakingController : public ATargetUserMatchmakingController {
public:
    explicit ClanMatchmakingController(std::vector<std::string> userTags = {})
        : ATargetUserMatchmakingController(match::EMatchTypes::ClanTrainingMatch, std::move(userTags)) {}

protected:
    std::shared_ptr<const player::IPlayerStatus> GetPlayerStatus(std::string targetTag) const override;
    Role ChooseMatchmakingRole() override;
    std::shared_ptr<AbstractRoomInfo> GetRoomInfo() override;
    void OnTaskFailed(EMatchmakingFailedReason reason) override;
};

// Searches for a player at a similar level of a live event. Each round widens the range by one level on both sides. It
// never uses a bot and never reconnects.
class GameEventPvpMatchmakingController : public AQntMatchmakingController {
public:
    GameEventPvpMatchmakingController(int gameEventLevel, std::string gameEventId)
        : AQntMatchmakingController(match::EMatchTypes::EventMatch),
          gameEventLevel(gameEventLevel),
          gameEventId(std::move(gameEventId)) {}

    void StartMatchmaking(Callbacks newCallbacks) override;

protected:
    std::shared_ptr<AbstractRoomInfo> GetRoomInfo() override;
    void OnTaskFailed(EMatchmakingFailedReason reason) override;

private:
    void StartNextRound();

    const int gameEventLevel;
    const std::string gameEventId;
    std::shared_ptr<GameEventPvpRoomInfo> eventRoomInfo;
};

}
