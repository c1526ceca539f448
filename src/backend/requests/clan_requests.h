#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/request.h"
#include "player/shared/clan.h"
#include "player/shared/reward.h"
#include "player/shared/spell_sharing_data.h"

// The requests of clans. An answer about the player's own clan updates User::clan in place. The callers of
// JoinClanRequest, LeaveClanRequest, ModifyClanRequest and SetClanMemberLevelRequest must tell the player of a failure
// themselves.
namespace quintara::backend {

namespace CreateClanRequest {
engine::Promise<std::shared_ptr<player::Clan>> SendRequest(const std::string& clanName,
                                                           const player::ClanModificationData& settings,
                                                           bool withIndicator);
}

namespace JoinClanRequest {
engine::Promise<std::shared_ptr<player::Clan>> SendRequest(const std::string& clanTag, const std::string& token,
                                                           bool withIndicator);
}

namespace LeaveClanRequest {
engine::Promise<> SendRequest(bool withIndicator);
}

namespace ModifyClanRequest {
engine::Promise<> SendRequest(const player::ClanModificationData& settings, bool withIndicator);
}

// `memberVersion` is the version of the member list that the game has, or -1.
namespace GetClanRequest {
engine::Promise<std::shared_ptr<player::Clan>> SendRequest(const std::string& clanTag, bool isPlayerClan,
                                                           int memberVersion, bool withIndicator);
}

namespace FindClansRequest {
engine::Promise<std::vector<std::shared_ptr<player::Clan>>> SendRequest(
    const player::ClanFilter& filter, bool withIndicator, EFailureHandler onFailure = EFailureHandler::Default);
}

namespace GetTopClansRequest {
engine::Promise<std::vector<std::shared_ptr<player::Clan>>> SendRequest(int limit, bool withIndicator);
}

// A level of -1 removes the member.
namespace SetClanMemberLevelRequest {
engine::Promise<> SendRequest(const std::string& memberTag, int level, bool withIndicator);
}

namespace RequestSpellPointsRequest {
engine::Promise<> SendRequest(const std::string& heroId, int spellSlotId, bool withIndicator,
                              EFailureHandler onFailure = EFailureHandler::Default);
}

namespace ShareSpellPointsRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const player::SpellSharingData& share, bool withIndicator,
                                                             EFailureHandler onFailure = EFailureHandler::Default);
}

namespace CollectSharedSpellPointsRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(bool withIndicator,
                                                             EFailureHandler onFailure = EFailureHandler::Default);
}

}
