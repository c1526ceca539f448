#pragma once

#include <climits>
#include <string>
#include <vector>

#include "match/modes/game_mode.h"
#include "pvp/connection/photon_property.h"
#include "sdk/rooms/room.h"

namespace quintara::player {
class MatchmakingDefinition;
}

namespace quintara::pvp {

const player::MatchmakingDefinition& LocalMatchmakingDefinition();  // for the local player's area

// Describes the room for a search: the properties that its creator publishes, the filter of players who look for it,
// and the time limit of the search. Filters can only use the keys "C0" to "C8".
class AbstractRoomInfo {
public:
    virtual ~AbstractRoomInfo() = default;

    virtual void UpdateProperties(const sdk::Properties& properties) = 0;
    virtual sdk::Properties CreateProperties(bool forceUpdate) = 0;  // only changed ones, unless forced
    virtual sdk::RoomOptions CreateRoomOptions() = 0;
    virtual std::string CreateSqlQuery(int attempt) const = 0;  // the first attempt is 1

    // In seconds of game time. Until it is set, the search has no time limit.
    void SetMatchmakingTimeLeft(float seconds);
    double GetMatchmakingTimeout() const { return matchmakingTimeOut; }
    float GetMatchmakingTimeLeft() const;  // negative after the time limit
    float GetMatchmakingTimeLerp() const;  // the elapsed share of the time limit

private:
    double matchmakingStartTime = -1, matchmakingTimeOut = -1;
};

// The room of a ranked match, or of a match against a bot or boss. The accepted ratings widen over time.
class ArenaMatchRoomInfo : public AbstractRoomInfo {
public:
    explicit ArenaMatchRoomInfo(const match::GameMode& gameMode);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;

    sdk::Properties CreateExpectedProperties();
    bool ApplyToPhoton();  // only possible for the master of the room
    void UpdateFromPhoton();

    PhotonProperty<int> seed{"seed", INT_MIN};
    PhotonProperty<int> elo{"C0", INT_MIN};
    PhotonProperty<int> gameModeId{"C1", -1};
    PhotonProperty<std::uint8_t> requiredPlayerCount{"C2", 2};
    PhotonProperty<bool> spectatorsAllowed{"C3", true};
    // The index of the first area in which the hero is available.
    PhotonProperty<int> characterAreaIndex{"C4", INT_MIN};
    PhotonProperty<int> areaIndex{"C5", INT_MIN};
    PhotonProperty<float> powerLevel{"C6", 0};
    PhotonProperty<int> skillElo{"C7", 0};
    PhotonProperty<int> heroRank{"C8", 0};
    match::EMatchTypes matchType;
    int playerLifeTime = 0;  // how long a disconnected player's seat is kept, in milliseconds
};

// Finds rooms of the listed friends (or, if none are listed, of all that the player has by then) that are open to any
// friend or challenge this player.
class FriendlyMatchRoomInfo : public AbstractRoomInfo {
public:
    FriendlyMatchRoomInfo(const match::GameMode& gameMode, std::string ownTag, std::vector<std::string> friends);

    void UpdateProperties(const sdk::Properties& properties) override;
    sdk::Properties CreateProperties(bool forceUpdate) override;
    sdk::RoomOptions CreateRoomOptions() override;
    std::string CreateSqlQuery(int attempt) const override;  // each attempt searches for the next ten friends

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

// Two players match if each one's level is within the other's limits, unless they are in the same clan.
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
