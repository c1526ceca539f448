#pragma once

#include <functional>
#include <string>

#include "engine/promise.h"

namespace quintara::social {

class ClanService;

// Promotes, demotes and removes members of the local player's clan. Removing a member and handing over the lead ask for
// confirmation first.
class ClanMemberLevelHandler : public virtual engine::Living {
public:
    explicit ClanMemberLevelHandler(ClanService& clanService) : clanService(clanService) {}

    bool CanChangeMemberLevel(const std::string& memberTag) const;
    bool CanPromoteMember(const std::string& memberTag) const;
    bool CanDemoteMember(const std::string& memberTag) const;
    bool CanKickMember(const std::string& memberTag) const;

    // Rejected with NoInternetException, NoClanMemberException, UserCanceledException or the failure of the request.
    engine::Promise<> Promote(const std::string& memberTag, bool withIndicator);
    engine::Promise<> Demote(const std::string& memberTag, bool includeKick, bool withIndicator);
    engine::Promise<> Kick(const std::string& memberTag, bool withIndicator);

private:
    using LevelFunction = std::function<int(int level)>;

    bool CanChange(const std::string& memberTag, const LevelFunction& newLevel, bool includeKick) const;
    engine::Promise<> Change(const std::string& memberTag, const LevelFunction& newLevel, bool includeKick,
                             bool withIndicator);
    void OnMemberUpdated(const std::string& memberTag, int level) const;

    ClanService& clanService;
    std::string changingMember;  // tag of the member whose request is running
};

}
