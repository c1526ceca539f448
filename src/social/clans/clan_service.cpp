/*
 * Answers questions about membership, rights and scores from the local user's record. The lookups
 * build on each other: the player's clan leads to his member entry, and its level leads to his
 * rights, so a player without a clan drops out as null or false at the first step. The service
 * also keeps the score in that entry current when the user record changes, and forgets a dissolved
 * clan.
 */
#include "social/clans/clan_service.h"

#include <algorithm>
#include <cmath>

#include "app/features/feature_service.h"
#include "backend/shared/friend_records.h"
#include "backend/shared/rules.h"
#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "pvp/matchmaking/open_search.h"
#include "social/rankings/leaderboard_model.h"

namespace quintara::social {

// The user record has the player's newest score. This copies it to his entry in the clan.
ClanService::ClanService() {
    core::GlobalContext::GetSignal<player::UserUpdatedSignal>().AddListener(
        engine::Bind(this, [this](const player::User& user) {
            // Without a score or a clan there is nothing to copy, and null skips the update.
            const auto self = user.Score() ? GetPlayerClanMember() : nullptr;
            if (self) self->score.Parse(user.Score()->ToBackend());
        }));
}

int ClanService::ConvertScore(int score, int memberCount) {
    // With a default of 30, a sum of 900 from 10 members gives 900 / 30 = 30, and from 45 members
    // 900 / 45 = 20. In the default rounding mode halves go to the even number, so 75 / 30 = 2.5
    // becomes 2.
    const int divisor = std::max(memberCount, player::ClanConstants::DefaultMaxMemberCount);
    return static_cast<int>(std::nearbyint(static_cast<float>(score) / static_cast<float>(divisor)));
}

int ClanService::UnconvertScore(int score, int memberCount) {
    // This does not bring back what rounding removed: for 30 members, a sum of 100 is shown as 3,
    // and 3 leads back to 90.
    return score * std::max(memberCount, player::ClanConstants::DefaultMaxMemberCount);
}

ui::SharedText ClanService::GetMemberLevelName(int level) {
    if (level < 0 || level > backend::rules::clanLeaderLevel) return ui::EmptyText();
    return ui::LocalizedText("clanMemberLevel_" + std::to_string(level));
}

ui::SharedText ClanService::GetStatusText(player::EClanStatus status) {
    // Indexed by the value of the status, so the order must follow `EClanStatus`.
    constexpr const char* keys[] = {"label_privacyLevel_public", "label_privacyLevel_private",
                                    "label_privacyLevel_closed"};
    // A negative value becomes a huge index here and fails the check below.
    const auto index = static_cast<std::size_t>(status);
    return index < std::size(keys) ? ui::SharedText(ui::LocalizedText(keys[index])) : ui::EmptyText();
}

std::shared_ptr<player::Clan> ClanService::GetPlayerClan() const { return player::LocalUser().clan; }

std::shared_ptr<player::ClanMember> ClanService::GetPlayerClanMember() const {
    return GetMemberOfPlayerClan(player::LocalUser().playerTag);
}

std::shared_ptr<player::ClanMember> ClanService::GetMemberOfPlayerClan(std::string_view tag) const {
    const auto clan = GetPlayerClan();
    return clan ? clan->memberStorage.GetClanMember(tag) : nullptr;
}

std::optional<player::PlayerClanInfo> ClanService::GetPlayerClanInfo() const {
    const auto self = GetPlayerClanMember();
    if (!self) return std::nullopt;
    // A member was found, so the clan can't be null here.
    return player::PlayerClanInfo{GetPlayerClan()->name, self->level, GetPlayerClan()->icon};
}

bool ClanService::IsPlayerClan(std::string_view clanTag) const {
    const auto clan = GetPlayerClan();
    return clan && clan->tag == clanTag;
}

bool ClanService::CanModifyClan() const {
    const auto self = GetPlayerClanMember();
    return self && self->level >= backend::rules::clanOfficerLevel;
}

bool ClanService::IsClanFeatureUnlocked() const {
    return core::GlobalContext::GetService<app::FeatureService>()->HasStatus(app::EFeatures::CLANS,
                                                                             app::EFeatureStatus::UNLOCKED);
}

bool ClanService::CanJoinClan() const { return IsClanFeatureUnlocked() && !IsClanMember(); }

bool ClanService::CanJoinClan(const player::Clan& clan, bool ignoreMemberCount, bool hasJoinToken) const {
    // A closed clan refuses even a player with a join token; the token only helps with a private
    // one.
    if (!CanJoinClan() || clan.status == player::EClanStatus::Closed) return false;
    if (clan.status == player::EClanStatus::Private && !hasJoinToken) return false;
    return ignoreMemberCount || !clan.memberStorage.IsFull();
}

void ClanService::DropDissolvedClan(std::string_view clanTag) {
    std::erase_if(cachedSearchResult, [&](const auto& clan) { return clan->tag == clanTag; });
    core::GlobalContext::GetModel<LeaderboardModel>()->ClearScorings({player::ELeaderboardType::Clan});
}

void ClanService::StartClanTraining(const std::string& targetMember) {
    if (const auto clan = GetPlayerClan()) pvp::SearchClanMate(clan, targetMember);
}

}
