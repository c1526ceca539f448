#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/clan_records.h"
#include "backend/shared/hero_records.h"

namespace quintara::backend {

struct BackendMatchPlayer {
    static void Describe(engine::Description<BackendMatchPlayer>& d);

    std::vector<BackendSpellCard> spellDeck;
    std::vector<int> emoteDeckIds;
    int areaDefinitionId = 0;
    int seed = 0;
    std::string playerName;
    std::string playerTag;
    std::string clanName;
    std::optional<BackendClanIcon> clanIcon;
    int heroDefinitionId = 0;
    int skinDefinitionId = 0;
    int heroLevel = 0;
    int heroElo = 0;
};

struct BackendMatch {
    static void Describe(engine::Description<BackendMatch>& d);

    std::string id;
    std::string version;
    std::int64_t timeSince = 0;  // milliseconds
    BackendMatchPlayer playerOne;
    BackendMatchPlayer playerTwo;
    std::string matchType;    // the name of an EMatchTypes
    std::string matchResult;  // "Draw", "PlayerOne", "PlayerTwo" or "Cancelled"
    std::string replay;
    int viewCount = 0;
};

using BackendMatchList = BackendGenericValue<std::vector<BackendMatch>>;

// The opponent of an offline match.
struct BackendMatchBotInfo {
    static void Describe(engine::Description<BackendMatchBotInfo>& d);

    std::string playerName;
    int heroDefinitionId = 0;
    int skinDefinitionId = 0;
    int heroLevel = 0;
    int areaDefinitionId = 0;
    int heroElo = 0;
};

struct BackendMatchResult {
    static void Describe(engine::Description<BackendMatchResult>& d);

    std::string matchId;
    std::string winnerId;    // the user's id, "Bot", or empty for a draw
    float winnerHp = 0;      // as a fraction of the maximum
    bool isRunning = false;  // there is no result yet, but the match went on without a room
    std::string replay;
    std::int64_t endedAt = 0;  // in seconds since 1970, by the device's clock; missing in reports of earlier versions
};

// Contains the result of the match if the game could not report it to the room.
struct BackendMatchRewardRequestData {
    static void Describe(engine::Description<BackendMatchRewardRequestData>& d);

    std::string value;  // the match's id
    std::optional<BackendMatchResult> result;
};

struct BackendOfflineMatchResult {
    static void Describe(engine::Description<BackendOfflineMatchResult>& d);

    std::string opponentType;
    int gameModeId = 0;
    BackendMatchBotInfo opponentInfo;
    BackendMatchResult matchResult;
    int heroDefinitionId = 0;  // the player's hero; missing in reports that older versions have stored
};

using BackendIntMatchPlayerPair = BackendGenericPair<int, BackendMatchPlayer>;

// The room sends this as plain JSON when a match begins. Players are keyed by their actor numbers.
struct BackendMatchUserData {
    static void Describe(engine::Description<BackendMatchUserData>& d);

    std::string matchId;
    std::vector<BackendIntMatchPlayerPair> matchPlayerList;
};

using BackendActorSpellDeck = BackendGenericPair<int, std::vector<BackendSpellCard>>;

using BackendMatchDecks = BackendGenericValue<std::vector<BackendActorSpellDeck>>;

}
