/*
 * Looks up the local player's clan and membership, and turns level numbers and total scores into
 * what is displayed. The lookups give null or nothing when there is no clan.
 */
#include "social/clan_service.h"

#include <algorithm>
#include <cmath>

#include "player/game_state.h"
#include "social/clan.h"

namespace quintara::social {

void ClanDataConfig::Describe(engine::Description<ClanDataConfig>& d) {
    d.Field<&ClanDataConfig::creationCost>("CreationCost");
}

ui::SharedText ClanService::GetMemberLevelName(int level) {
    if (level < 0 || level > ClanMemberLevelHandler::LeaderLevel) return ui::EmptyText();
    return ui::LocalizedText("clanMemberLevel_" + std::to_string(level));
}

std::shared_ptr<ClanMember> ClanService::GetMemberOfPlayerClan(std::string_view tag) const {
    const auto& clan = player::LocalUser().clan;
    return clan ? clan->memberStorage.GetClanMember(tag) : nullptr;
}

std::optional<player::PlayerClanInfo> ClanService::GetPlayerClanInfo() const {
    const player::User& user = player::LocalUser();
    const auto self = GetMemberOfPlayerClan(user.playerTag);
    // A member that was found also proves that user.clan is set, which the next line relies on.
    if (!self) return std::nullopt;
    return player::PlayerClanInfo{user.clan->name, self->level, user.clan->icon};
}

// Divides by at least 30, which avoids a division by zero and keeps small clans from gaining: 3000
// points give 100 with 10 members and 67 with 45.
int ClanService::ConvertScore(int score, int memberCount) {
    const int divisor = std::max(memberCount, ClanConstants::DefaultMaxMemberCount);
    return static_cast<int>(std::nearbyint(static_cast<float>(score) / static_cast<float>(divisor)));
}

}
