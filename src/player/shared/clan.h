#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/signal.h"
#include "engine/time.h"
#include "player/cooldowns.h"
#include "player/shared/clan_icon.h"
#include "player/shared/clan_icon_database.h"
#include "player/shared/player_score.h"
#include "player/shared/player_status.h"

namespace quintara::backend {
struct BackendClan;
struct BackendClanFilter;
struct BackendClanMember;
struct BackendClanModifyData;
struct BackendSpellPointRequest;
}
namespace quintara::match {
class SpellVO;
}

namespace quintara::player {

namespace ClanConstants {
constexpr int DefaultMaxMemberCount = 30;
constexpr int ChatMessageCharLimit = 200;
constexpr int ClanDescriptionCharLimit = 400;
}

// Who may join: anybody, those who know the token, nobody.
enum class EClanStatus { Public, Private, Closed };

// The values that a clan's `requiredScore` and the search's minimum can have. They are scores per member.
const std::vector<int>& ClanScoreSteps();

// A member's open request for spell points.
struct SpellPointRequest {
    bool HasFinished() const { return !timer.HasCooldown() || receivedPoints >= requestedPoints; }
    float Progress() const;
    backend::BackendSpellPointRequest ToBackend() const;

    Cooldown timer{"SpellPointRequest-Cooldown"};
    std::shared_ptr<match::SpellVO> spell;  // the local player's copy of the spell that is asked for
    int requestedPoints = 0;
    int receivedPoints = 0;
    engine::DateTime creationDate;
};

class ClanMember : public engine::Living {
public:
    const std::string& Name() const { return score.name.Value(); }
    bool IsLocalPlayer() const;

    void Update(const backend::BackendClanMember& record);
    // Without a record, removes the request.
    void UpdateRequest(const std::optional<backend::BackendSpellPointRequest>& record);
    backend::BackendClanMember ToBackend() const;

    std::string tag;
    PlayerScore score{"ClanMember"};
    int level = -1;                                        // from 0 for a plain member to 3 for the leader
    std::shared_ptr<SpellPointRequest> spellPointRequest;  // null also if the local player does not have that spell
    FriendOnlineStatus status;
};

class ClanMemberStorage {
public:
    const std::vector<std::shared_ptr<ClanMember>>& GetMembers() const { return members; }
    std::shared_ptr<ClanMember> GetClanMember(std::string_view tag) const;  // or null
    bool IsFull() const { return memberCount >= maxMemberCount; }

    void AddMember(const backend::BackendClanMember& record);  // ignores a known member
    void RemoveMember(std::string_view tag);
    void UpdateMembers(const std::vector<backend::BackendClanMember>& records);  // reuses the objects of known members

    int memberCount = 0;  // also set for a clan whose record does not list its members
    int maxMemberCount = 0;

private:
    std::vector<std::shared_ptr<ClanMember>> members;
};

class Clan {
public:
    void Update(const backend::BackendClan& record);
    void ApplyModification(const backend::BackendClanModifyData& settings);
    bool IsPlayerClan() const;

    std::string tag;
    std::string token;  // lets a player join a private clan
    std::string name;
    std::string description;
    EClanStatus status = EClanStatus::Closed;
    engine::DateTime creationDate;
    int score = 0;  // average per member
    std::string regionCode;
    ClanIcon icon;
    int requiredScore = 0;
    ClanMemberStorage memberStorage;
    ClanIconStorage iconStorage;  // the parts that its banner can have
    int memberVersion = 0;        // version of the member list that was received last
};

// The settings of a clan that its leaders can edit.
struct ClanModificationData {
    backend::BackendClanModifyData ToBackend() const;

    EClanStatus status = EClanStatus::Public;
    std::string description;
    std::optional<ClanIcon> icon;
    std::string regionCode;
    int requiredScore = 0;
};

// The criteria of a clan search. The defaults match every clan.
struct ClanFilter {
    backend::BackendClanFilter ToBackend() const;

    std::string name;
    std::string regionCode;
    int minScore = 0;  // summed over the members
    int minMemberCount = 0;
    int maxMemberCount = ClanConstants::DefaultMaxMemberCount;
    bool isJoinable = false;
};

class ClanUpdatedSignal : public engine::Signal<> {};  // the player's own clan has changed
class SpellPointRequestFinishedSignal : public engine::Signal<const ClanMember&> {};  // the request has expired
class ClanMemberStatusUpdatedSignal : public engine::Signal<const ClanMember&> {};

}
