#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/backend_config.h"
#include "backend/shared/event_records.h"
#include "backend/shared/reward_records.h"

namespace quintara::backend {

struct BackendLoginRequestData {
    static void Describe(engine::Description<BackendLoginRequestData>& d);

    std::string userId;    // empty: requests a new account
    std::string lanugage;  // this misspelling is part of the format
    std::string store;
    std::int64_t sessionId = 0;
    std::vector<BackendStringPair> remoteConfig;
    std::optional<BackendMatchResult> lastMatch;  // used if the server does not know the result yet
};

struct BackendDynamicLocalisation {
    static void Describe(engine::Description<BackendDynamicLocalisation>& d);

    std::string key;
    std::string version;
    std::string language;
    std::string text;
};

// Changes that the backend made while the player was away.
struct BackendUserModificationResult {
    static void Describe(engine::Description<BackendUserModificationResult>& d);

    BackendRewardResult rewards;
    std::vector<BackendIAPReward> iapRewards;
};

struct BackendUserMessage {
    static void Describe(engine::Description<BackendUserMessage>& d);

    std::string messageId;
    std::string messageType;
    std::string receiveDate;
    bool read = false;
    std::vector<BackendStringPair> customParams;
};

struct BackendMessages {
    static void Describe(engine::Description<BackendMessages>& d);

    std::vector<BackendUserMessage> userMessages;
};

struct BackendLoginResponse {
    static void Describe(engine::Description<BackendLoginResponse>& d);

    BackendUser user;
    BackendClan clan;  // has an empty tag if the player has no clan
    std::vector<BackendEvent> eventList;
    std::optional<BackendClanList> clanList;
    std::optional<BackendUserModificationResult> userModificationResult;
    std::vector<BackendDynamicLocalisation> dynamicLocalisations;
    std::vector<BackendConfig> clientConfigs;
    BackendMessages messages;
    std::vector<BackendMatch> recentMatches;
    std::vector<BackendMatch> popularMatches;
    std::vector<BackendMatch> friendMatches;
};

// The account that is linked to a platform account.
struct BackendCloudData {
    static void Describe(engine::Description<BackendCloudData>& d);

    std::string id;  // empty if there is no such account
    std::string name;
    std::int64_t createdAt = 0;  // milliseconds since 1970
    int areaDefinitionId = 0;
    int hardCurrency = 0;
};

struct BackendAccount {
    static void Describe(engine::Description<BackendAccount>& d);

    std::string facebookEmail;
    std::string gameCenterId;
    std::string googleId;
    std::string accountLevel;
    std::string accountStatus;
};

struct BackendUserDeviceInfo {
    static void Describe(engine::Description<BackendUserDeviceInfo>& d);

    std::string adjustId;
    std::string idfa;
    std::string idfv;
    std::string android_id;
    std::string gps_adid;
};

struct BackendCheatData {
    static void Describe(engine::Description<BackendCheatData>& d);

    std::string cheat;
    std::vector<std::string> parameters;
};

// The body of an answer with status 400.
struct BackendErrorResponse {
    static void Describe(engine::Description<BackendErrorResponse>& d);

    std::string errorCode;  // the name of an EBackendErrorCode
};

}
