#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/description.h"
#include "player/player_profile.h"
#include "social/clan_member_level_handler.h"
#include "ui/localization/localized_text.h"

namespace quintara::social {

class Clan;
class ClanMember;

struct ClanDataConfig {
    static void Describe(engine::Description<ClanDataConfig>& d);
    static ClanDataConfig Default() { return {20000}; }

    int creationCost = 0;  // in soft currency
};

class ClanService : public core::IService {
public:
    // The score that is shown: the sum over the members divided by their number, or by 30 when there are fewer.
    static int ConvertScore(int score, int memberCount);

    static ui::SharedText GetMemberLevelName(int level);  // empty for a level that does not exist

    // These give nothing when the player has no clan.
    std::shared_ptr<ClanMember> GetMemberOfPlayerClan(std::string_view tag) const;
    std::optional<player::PlayerClanInfo> GetPlayerClanInfo() const;

    ClanMemberLevelHandler& MemberLevelHandler() { return memberLevelHandler; }

    const ClanDataConfig& Config() const { return config; }
    void SetConfig(const ClanDataConfig& newConfig) { config = newConfig; }

    // The clans that the search shows when it opens.
    const std::vector<std::shared_ptr<Clan>>& GetCachedSearchResult() const { return cachedSearchResult; }
    void SetCachedSearchResult(std::vector<std::shared_ptr<Clan>> clans) { cachedSearchResult = std::move(clans); }

private:
    ClanMemberLevelHandler memberLevelHandler{*this};
    ClanDataConfig config = ClanDataConfig::Default();
    std::vector<std::shared_ptr<Clan>> cachedSearchResult;
};

}
