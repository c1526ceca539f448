#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/signal.h"
#include "engine/time.h"
#include "player/cooldowns.h"
#include "social/clan_icon.h"
#include "social/player_score.h"
#include "social/player_status.h"

namespace quintara::backend {
struct BackendClan;
struct BackendClanFilter;
struct BackendClanMember;
struct BackendClanModifyData;
}
namespace quintara::match {
class SpellVO;
}

namespace quintara::social {

namespace ClanConstants {
constexpr int DefaultMaxMemberCount = 30;
}

// Who may join: anybody, those who know the token, nobody.
enum class EClanStatus { Public, Private, Closed };

// A member's open request for spell points.
struct SpellPointRequest {
    bool HasFinished() const { return !timer.HasCooldown() || receivedPoints >= requestedPoints; }

    player::Cooldown timer{"SpellPointRequest-Cooldown"};
    std::shared_ptr<match::SpellVO> spell;  // the local player's copy of the spell that is asked for
    int requestedPoints = 0;
    int receivedPoints = 0;
    engine::DateTime creationDate;
};

class ClanMember {
public:
    const std::string& Name() const { return score.name.Value(); }
    void Update(const backend::BackendClanMember& record);

    std::string tag;
    PlayerScore score{"ClanMember"};
    int level = -1;                                        // from 0 for a plain member to 3 for the leader
    std::shared_ptr<SpellPointRequest> spellPointRequest;  // null also when the local player lacks that spell
    FriendOnlineStatus status;
};

class ClanMemberStorage {
public:
    const std::vector<std::shared_ptr<ClanMember>>& GetMembers() const { return members; }
    std::shared_ptr<ClanMember> GetClanMember(std::string_view tag) const;  // or null
    bool IsFull() const { return memberCount >= maxMemberCount; }

    void RemoveMember(std::string_view tag);
    void UpdateMembers(const std::vector<backend::BackendClanMember>& records);  // members keep their identity

    int memberCount = 0;  // also of a clan whose record did not list its members
    int maxMemberCount = 0;

private:
    std::vector<std::shared_ptr<ClanMember>> members;
};

// The ids of the banner parts that a clan has earned.
struct ClanIconStorage {
    std::vector<int> gradients, emblems, icons, gems;
};

class Clan {
public:
    void Update(const backend::BackendClan& record);

    std::string tag;
    std::string token;  // lets a player join a private clan
    std::string name;
    std::string description;
    EClanStatus status = EClanStatus::Closed;
    engine::DateTime creationDate;
    int score = 0;  // per member
    std::string regionCode;
    ClanIcon icon;
    int requiredScore = 0;
    ClanMemberStorage memberStorage;
    ClanIconStorage iconStorage;
    int memberVersion = 0;  // of the member list that was received last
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

// A search for clans. With its defaults it finds all.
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
class ClanMemberStatusUpdatedSignal : public engine::Signal<const ClanMember&> {};

}
