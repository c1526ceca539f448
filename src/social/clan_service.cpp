#include "social/clan_service.h"

#include <algorithm>
#include <cmath>

#include "social/clan.h"

namespace quintara::social {

void ClanDataConfig::Describe(engine::Description<ClanDataConfig>& d) {
    d.Field<&ClanDataConfig::creationCost>("CreationCost");
}

int ClanService::ConvertScore(int score, int memberCount) {
    const int divisor = std::max(memberCount, ClanConstants::DefaultMaxMemberCount);
    return static_cast<int>(std::nearbyint(static_cast<float>(score) / static_cast<float>(divisor)));
}

}
