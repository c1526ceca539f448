/*
 * Declares what a grant contains and what a purchase sends and returns, as plain data with default
 * values. BackendRewardResult gathers the kinds of goods that one grant can bring. Match rewards
 * hold two of them and payment results one, by value, which is why it is declared before them. The
 * answer to a payment is a list of results, so it can report several products with separate
 * rewards.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "backend/shared/user_records.h"

namespace quintara::backend {

struct BackendSpellSlotReward {
    static void Describe(engine::Description<BackendSpellSlotReward>& d);

    int heroDefinitionId = 0;
    int spellSlotDefinitionId = 0;
    int spellPoints = 0;
    bool convertible = false;
};

struct BackendSkinFragmentReward {
    static void Describe(engine::Description<BackendSkinFragmentReward>& d);

    // A number, unlike BackendHero::id, which is a text.
    int heroId = 0;
    int skinId = 0;
    int amount = 0;
};

// The content of one granted reward.
struct BackendRewardResult {
    static void Describe(engine::Description<BackendRewardResult>& d);

    int definitionId = 0;
    std::optional<BackendUser> user;  // the state after this grant
    bool wasExtendedMatchReward = false;
    int hardCurrency = 0;
    int softCurrency = 0;
    int credits = 0;
    int unlockTokens = 0;
    int stagePoints = 0;
    int eventPassDuration = 0;
    // Pairs in a list: the type allows a repeated key and keeps the order.
    std::vector<IntPair> heroDefinitionIdToRunesList;
    std::vector<BackendSpellSlotReward> spellSlotRewardsList;
    std::vector<IntPair> mapSlotIdToMapRewardDefinitionIdList;
    std::vector<IntPair> heroDefinitionIdToKeyAmount;
    std::vector<BackendSkinFragmentReward> skinFragments;
    std::vector<int> emotes;
};

struct BackendMatchReward {
    static void Describe(engine::Description<BackendMatchReward>& d);

    BackendRewardResult rewards;
    float consumedTeamBonus = 0;
    bool newHighestRankReached = false;
    // Not optional, so it exists even without an opponent reward; opponentRewardDefinitionId tells
    // the two cases apart.
    BackendRewardResult opponentReward;
    // The default 0 does not mean absence: whoever fills the record without an opponent reward has
    // to set -1.
    int opponentRewardDefinitionId = 0;  // -1 without an opponent reward
    bool consumedKey = false;
};

struct BackendKeyAmountPair {
    static void Describe(engine::Description<BackendKeyAmountPair>& d);

    std::string key;
    int amount = 0;
};

struct BackendIAPData {
    static void Describe(engine::Description<BackendIAPData>& d);

    std::string store;
    std::string currencyCode;
    // Stored as the nearest float, so 4.99 does not compare equal to the double 4.99.
    float currencyAmount = 0;
    std::string payload;
    std::string promotionId;
};

struct BackendIAPResult {
    static void Describe(engine::Description<BackendIAPResult>& d);

    std::string productId;
    std::string transactionId;
    float trackingPrice = 0;
    BackendRewardResult reward;
    bool isTestPayment = false;
    // A flag without a reason. The reward member exists in both cases, so look at this first.
    bool error = false;
};

struct BackendIAPResponse {
    static void Describe(engine::Description<BackendIAPResponse>& d);

    bool isTestPayment = false;
    std::vector<BackendIAPResult> resultList;
};

struct BackendIAPReward {
    static void Describe(engine::Description<BackendIAPReward>& d);

    std::string definitionId;
    BackendRewardResult reward;
};

struct BackendReplaceOfferData {
    static void Describe(engine::Description<BackendReplaceOfferData>& d);

    std::string shopitemid;
    std::string replaces;
};

using BackendReplaceOfferDataList = BackendGenericValue<std::vector<BackendReplaceOfferData>>;

}
