#pragma once

#include <string>

#include "engine/promise.h"

namespace quintara::social {

class ClanService;

// Promotes, demotes and removes members of the local player's clan. A player of level 2 or more may do so to those of
// a lower level. Removing a member and handing over the leadership ask for confirmation first.
class ClanMemberLevelHandler {
public:
    static constexpr int KickedLevel = -1, MinMemberModifyMemberLevel = 2, LeaderLevel = 3;

    explicit ClanMemberLevelHandler(ClanService& clanService) : clanService(clanService) {}

    bool CanChangeMemberLevel(const std::string& memberTag) const { return CanChange(memberTag, 0, true); }
    bool CanDemoteMember(const std::string& memberTag) const { return CanChange(memberTag, -1, false); }

    // Rejected with NoInternetException, NoClanMemberException, UserCanceledException or the failure of the request.
    engine::Promise<> Promote(const std::string& memberTag, bool withIndicator) const;
    engine::Promise<> Demote(const std::string& memberTag, bool includeKick, bool withIndicator) const;

private:
    bool CanChange(const std::string& memberTag, int step, bool includeKick) const;
    engine::Promise<> Change(const std::string& memberTag, int step, bool includeKick, bool withIndicator) const;

    ClanService& clanService;
};

}
