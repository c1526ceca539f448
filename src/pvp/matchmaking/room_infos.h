#pragma once

#include <climits>
#include <string>
#include <vector>

#include "match/modes/game_mode.h"
#include "pvp/connection/photon_property.h"
#include "sdk/rooms/room.h"

namespace quintara::pvp {

class MatchmakingDefinition;

const MatchmakingDefinition& LocalMatchmakingDefinition();  // that of the local player's area

// The room that one search wants: what its creator publishes, the filter with which a joiner looks for it, and how long
// the search may take. Filters see only the keys "C0" to "C8".
class AbstractRoomInfo {
public:
    virtual ~AbstractRoomInfo() = default;

    virtual void UpdateProperties(const sdk::Properties& properties) = 0;
    virtual sdk::Properties CreateProperties(bool forceUpdate) = 0;  // without force, only those that have changed
    virtual sdk::RoomOptions CreateRoomOptions() = 0;
    virtual std::string CreateSqlQuery(int attempt) const = 0;  // attempts count from 1

    // In seconds of game time. Until a budget is set, the search has all the time that it wants.
    void SetMatchmakingTimeLeft(float seconds);
    double GetMatchmakingTimeout() const { return matchmakingTimeOut; }
    float GetMatchmakingTimeLeft() const;  // negative once it is over
    float GetMatchmakingTimeLerp() const;  // the share that is used up

private:
    double matchmakingStartTime = -1, matchmakingTimeOut = -1;
};

// A ranked match, or one against a bot or a boss. The ratings that it accepts widen as the time passes.
class ArenaMatchRoomInfo : public AbstractRoomInfo {
public:
    explicit ArenaMatchRoomInfo(const match::GameMode& gameMode);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;

    sdk::Properties CreateExpectedProperties();
    bool ApplyToPhoton();  // only the master of a room can
    void UpdateFromPhoton();

    PhotonProperty<int> seed{"seed", INT_MIN};
    PhotonProperty<int> elo{"C0", INT_MIN};
    PhotonProperty<int> gameModeId{"C1", -1};
    PhotonProperty<std::uint8_t> requiredPlayerCount{"C2", 2};
    PhotonProperty<bool> spectatorsAllowed{"C3", true};
    PhotonProperty<int> characterAreaIndex{"C4", INT_MIN};  // the first area in which the hero can be played
    PhotonProperty<int> areaIndex{"C5", INT_MIN};
    PhotonProperty<float> powerLevel{"C6", 0};
    PhotonProperty<int> skillElo{"C7", 0};
    PhotonProperty<int> heroRank{"C8", 0};
    match::EMatchTypes matchType;
    int playerLifeTime = 0;  // milliseconds for which a seat is kept
};

// A room of one of the listed friends that challenges this player or nobody in particular.
class FriendlyMatchRoomInfo : public AbstractRoomInfo {
public:
    FriendlyMatchRoomInfo(const match::GameMode& gameMode, std::string ownTag, std::vector<std::string> friends);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;  // each attempt names the next ten friends

    PhotonProperty<int> gameModeId;
    PhotonProperty<std::string> hostTag, challengedTag;
    const std::vector<std::string> friends;
};

class ClanTrainingMatchRoomInfo : public AbstractRoomInfo {
public:
    ClanTrainingMatchRoomInfo(const match::GameMode& gameMode, std::string clanTag);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;

    PhotonProperty<int> gameModeId;
    PhotonProperty<std::string> clanTag;
};

// Two players meet when each one's level lies in the other's band, unless they are of the same clan.
class GameEventPvpRoomInfo : public AbstractRoomInfo {
public:
    GameEventPvpRoomInfo(const match::GameMode& gameMode, std::string eventId, int level, std::string clanTag);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;

    PhotonProperty<std::string> eventId;
    PhotonProperty<int> gameModeId, eventLevel, minEventLevel, maxEventLevel;
    PhotonProperty<std::string> clanTag;
    match::EMatchTypes matchType;
};

}
