/*
 * Holds the clan data as plain records with default values, from the whole clan down to the small
 * records for changing, finding and joining one. BackendClan is the largest: its members reuse
 * BackendPlayerScore of the friend records, and its icon type also serves the records for changes
 * and for a player's clan. Optional members keep "absent" apart from a record with default
 * numbers.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/friend_records.h"

namespace quintara::backend {

// An id of -1 means that the icon does not have this part.
struct BackendClanIcon {
    static void Describe(engine::Description<BackendClanIcon>& d);

    int emblemId = -1;
    int gemId = -1;
    int iconId = -1;
    int gradientId = -1;
};

struct BackendClanIconStorage {
    static void Describe(engine::Description<BackendClanIconStorage>& d);

    std::vector<int> gradients;
    std::vector<int> emblems;
    std::vector<int> icons;
    std::vector<int> gems;
};

struct BackendSpellPointRequest {
    static void Describe(engine::Description<BackendSpellPointRequest>& d);

    int heroId = 0;
    int spellSlotId = 0;
    int requestedSpellPoints = 0;
    int receivedSpellPoints = 0;
    int timeLeft = 0;
    std::int64_t creationDate = 0;
};

struct BackendSpellSharingData {
    static void Describe(engine::Description<BackendSpellSharingData>& d);

    int requestCooldown = 0;
    int sharingResetCooldown = 0;
    int receivedIncome = 0;
};

struct BackendClanMember {
    static void Describe(engine::Description<BackendClanMember>& d);

    std::string tag;
    BackendPlayerScore scoreObject;
    int level = 0;
    // No value means no request, which differs from a request whose numbers are all 0.
    std::optional<BackendSpellPointRequest> spellPointRequest;
};

struct BackendClan {
    static void Describe(engine::Description<BackendClan>& d);

    std::string tag;
    std::string token;
    std::string clanDisplayName;
    std::string description;
    std::int64_t createdAtTimestamp = 0;  // milliseconds since 1970
    int clanStatus = 0;                   // the number of an EClanStatus
    std::string clanRegion;
    int requiredScore = 0;
    // Can be absent as a whole, or present with single parts of -1.
    std::optional<BackendClanIcon> icon;
    int score = 0;
    std::vector<BackendClanMember> memberList;
    // Changing memberList does not change this number.
    int memberCount = 0;
    int maxMemberCount = 0;
    int memberVersion = 0;
    std::optional<BackendClanIconStorage> iconStorage;  // what the clan has earned for its banner
};

using BackendClanList = BackendGenericValue<std::vector<BackendClan>>;

struct BackendClanModifyData {
    static void Describe(engine::Description<BackendClanModifyData>& d);

    // Starts at -1 where BackendClan::clanStatus starts at 0, so an untouched record can be told
    // from one that names status 0.
    int status = -1;
    std::optional<BackendClanIcon> icon;
    std::string description;
    std::string region;
    // Starts at 0, so an untouched record looks the same as one that names a score of 0.
    int requiredScore = 0;
};

// The numbers are sent as decimal text. Empty: not set.
struct BackendClanFilter {
    static void Describe(engine::Description<BackendClanFilter>& d);

    std::string name;
    std::string region;
    std::string minScore;
    std::string minMember;
    std::string maxMember;
    // Has no "not set" state as the text members have: false is also the default.
    bool joinable = false;
};

struct BackendJoinClanData {
    static void Describe(engine::Description<BackendJoinClanData>& d);

    std::string clanTag;
    std::string token;
};

struct BackendPlayerClanInfo {
    static void Describe(engine::Description<BackendPlayerClanInfo>& d);

    std::string name;  // empty if the player has no clan
    int memberLevel = 0;
    std::optional<BackendClanIcon> icon;
};

}
