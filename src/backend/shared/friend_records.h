/*
 * Holds players' scores, season results and friend data as plain records whose defaults are zero,
 * false or empty. BackendPlayerScore is the shared piece: the friend list uses it here, and clan
 * members embed it. A friend and his score are two records tied by position, not by a pointer.
 */
#pragma once

#include <string>
#include <vector>

#include "backend/shared/wire_holders.h"

namespace quintara::backend {

struct BackendSeasonResult {
    static void Describe(engine::Description<BackendSeasonResult>& d);

    std::string seasonId;
    int rank = 0;
    int score = 0;
    float topXPercent = 0;
    bool rewardGenerated = false;
    int month = 0;
};

struct BackendPlayerScore {
    static void Describe(engine::Description<BackendPlayerScore>& d);

    std::string tag;
    std::string clanTag;
    std::string name;
    std::string board;
    std::string country;
    int skinId = 0;
    int heroId = 0;
    int score = 0;
    int hallOfFameScore = 0;
    // Nested by value, so copying a score copies its results too.
    std::vector<BackendSeasonResult> seasonResults;
};

using BackendPlayerScoreList = BackendGenericValue<std::vector<BackendPlayerScore>>;

struct BackendLeaderboardSettings {
    static void Describe(engine::Description<BackendLeaderboardSettings>& d);

    int limit = 0;
    // Text, unlike BackendPlayerScore::score, so it can also be empty.
    std::string min;
    std::string max;
    std::string board;
};

struct BackendFriend {
    static void Describe(engine::Description<BackendFriend>& d);

    std::string userVersion;
    std::string tag;
    std::string facebookId;
    // BackendPlayerScore has a score too, and nothing in the types keeps the two equal.
    int score = 0;
    int friendBonusScore = 0;
    int friendBonusTimeLeft = 0;
    bool friendBonusCollected = false;
};

struct BackendFriendList {
    static void Describe(engine::Description<BackendFriendList>& d);

    std::vector<BackendFriend> friendList;
    std::vector<BackendPlayerScore> scoreList;  // entry i belongs to friend i
};

struct BackendFriendRequest {
    static void Describe(engine::Description<BackendFriendRequest>& d);

    std::string targetUserTag;
    std::string targetUserToken;
};

}
