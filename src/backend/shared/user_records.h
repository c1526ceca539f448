#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/match_records.h"

namespace quintara::backend {

struct BackendMapReward {
    static void Describe(engine::Description<BackendMapReward>& d);
    bool IsNull() const { return rewardDefinitionId < 1; }

    int rewardDefinitionId = 0;
    int areaDefinitionId = 0;
    int bonusCounter = 0;
    int timeLeft = 0;                 // of a quest; -1 until it starts
    std::vector<int> heroSlotList;    // mana definition ids
    std::vector<int> assignedHeroes;  // hero definition ids
    std::string seasonId;
};

struct BackendMapSlot {
    static void Describe(engine::Description<BackendMapSlot>& d);

    std::string id;
    int mapSlotDefinitionId = 0;
    BackendMapReward mapSlotReward;
};

struct BackendAdOfferDataPair {
    static void Describe(engine::Description<BackendAdOfferDataPair>& d);

    int rewardDefinitionId = 0;
    int timeLeft = 0;
};

struct BackendPlayerStat {
    static void Describe(engine::Description<BackendPlayerStat>& d);

    std::string key;  // the name of an EPlayerStatTypes
    int counter = 0;
    int rewardCollected = 0;
};

struct BackendPublicProfile {
    static void Describe(engine::Description<BackendPublicProfile>& d);

    std::string tag;
    std::string clanTag;
    std::int64_t createdAtTimestamp = 0;
    std::vector<BackendPlayerStat> playerStatList;
    std::vector<BackendMatch> matchList;
};

struct BackendPublicProfileResponse {
    static void Describe(engine::Description<BackendPublicProfileResponse>& d);

    BackendPublicProfile publicProfile;
    BackendPlayerScore score;
    BackendPlayerClanInfo clan;
};

// All data of a player. It is part of the answer to the login and to every request that changes it.
struct BackendUser {
    static void Describe(engine::Description<BackendUser>& d);

    std::string id;
    std::string hash;
    std::string facebookId;
    std::string appleId;
    std::string googleId;
    std::string accountLevel;  // the name of an EAccountLevels; if empty, the game keeps its value
    int logLevel = 0;
    bool papertrailEnabled = false;
    std::string accountStatus;  // the name of an EAccountStatus
    BackendPlayerScore scoreObject;
    BackendFriend friendObject;  // the user's entry in the friend lists of others
    BackendPublicProfile publicProfile;
    std::string tag;
    std::string friendToken;
    int softCurrency = 0;
    int hardCurrency = 0;
    int credits = 0;
    int unlockTokens = 0;
    int premiumScore = 0;
    float teamBonus = 0;  // victory points are multiplied by 1 + teamBonus
    int tutorialProgress = 0;
    std::vector<int> asynchronousTutorialProgress;
    int areaDefinitionId = 0;
    int stageDefinitionId = 0;
    int stagePoints = 0;
    int winCountRewardVictoryCount = 0;
    int winCountRewardTimePassed = 0;
    int nextIdleRewardTimeLeft = 0;
    int currentIdleRewardStacks = 0;
    int questBonusTimeLeft = 0;
    int nextHeroKeysTimeLeft = 0;  // negative while free keys can be collected
    int nextAdChestTimeLeft = 0;
    std::vector<BackendAdOfferDataPair> adOffers;
    BackendFriendList friendList;
    std::vector<BackendHero> heroList;
    std::vector<BackendMapSlot> mapSlotList;
    std::optional<std::vector<int>> boughtNonConsumableProducts;
    int areaBossAttackCount = 0;
    float areaBossDamage = 0;
    int offlineMatchTickets = 0;
    int daysSinceLastOfflineMatch = 0;
    int lastMatchState = 0;  // flags of how the last match ended
    bool processedRefunds = false;
    std::optional<BackendSpellSharingData> spellSharingData;
    int renamingTokens = 0;
    std::optional<std::vector<int>> unlockedEmotes;  // if null, the game keeps its value; an empty list replaces it
    std::vector<int> unlockedFeatures;
    int eventPassTimeLeft = 0;
};

}
