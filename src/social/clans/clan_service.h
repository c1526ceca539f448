#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "player/player_profile.h"
#include "player/shared/clan_config.h"
#include "social/clans/clan_handlers.h"
#include "social/clans/clan_member_level_handler.h"
#include "ui/localization/localized_text.h"

namespace quintara::player {
class Clan;
class ClanMember;
enum class EClanStatus;
}

namespace quintara::social {

// Answers questions about clans and holds the handlers of their operations. The player's clan itself is stored in the
// user record.
class ClanService : public core::IService {
public:
    ClanService();

    // Converts the sum of the members' scores to the score that is shown: the average, where a clan counts as having at
    // least 30 members.
    static int ConvertScore(int score, int memberCount);
    static int UnconvertScore(int score, int memberCount);

    static ui::SharedText GetMemberLevelName(int level);  // empty for a level that does not exist
    static ui::SharedText GetStatusText(player::EClanStatus status);

    // These return null, false or an empty value when the player has no clan.
    std::shared_ptr<player::Clan> GetPlayerClan() const;
    std::shared_ptr<player::ClanMember> GetPlayerClanMember() const;
    std::shared_ptr<player::ClanMember> GetMemberOfPlayerClan(std::string_view tag) const;
    std::optional<player::PlayerClanInfo> GetPlayerClanInfo() const;
    bool IsClanMember() const { return GetPlayerClan() != nullptr; }
    bool IsPlayerClan(std::string_view clanTag) const;
    bool CanModifyClan() const;

    bool IsClanFeatureUnlocked() const;
    bool CanJoinClan() const;  // whether he could join any clan at all
    bool CanJoinClan(const player::Clan& clan, bool ignoreMemberCount, bool hasJoinToken) const;

    void StartClanTraining(const std::string& targetMember = "");  // an empty tag challenges all members

    CreateClanHandler createHandler{*this};
    JoinClanHandler joinHandler{*this};
    LeaveClanHandler leaveHandler{*this};
    GetClanHandler getHandler{*this};
    ClanSearchHandler searchHandler;
    ModifyClanHandler modifyHandler{*this};
    ClanMemberLevelHandler memberLevelHandler{*this};

    const player::ClanDataConfig& Config() const { return config; }
    void SetConfig(const player::ClanDataConfig& newConfig) { config = newConfig; }

    // The clans that the search shows when it opens.
    const std::vector<std::shared_ptr<player::Clan>>& GetCachedSearchResult() const { return cachedSearchResult; }
    void SetCachedSearchResult(std::vector<std::shared_ptr<player::Clan>> clans) {
        cachedSearchResult = std::move(clans);
    }
    void DropDissolvedClan(std::string_view clanTag);  // from this list and from the ranking

private:
    player::ClanDataConfig config;
    std::vector<std::shared_ptr<player::Clan>> cachedSearchResult;
};

}
