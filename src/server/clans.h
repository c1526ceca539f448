#pragma once

#include <optional>

#include "backend/shared/clan_records.h"
#include "server/call.h"

namespace quintara::server {

// The settings of a clan. Its members are stored in their own accounts.
struct Clan {
    static void Describe(engine::Description<Clan>& d);

    std::string tag, token;  // players need the token to join a private clan
    std::string name, description, region;
    Moment createdAt = 0;
    int status = 0;  // a player::EClanStatus
    int requiredScore = 0;
    backend::BackendClanIcon icon;
    int memberVersion = 0;  // raised with each change of a member
};

std::optional<Clan> FindClan(const Call& call, std::string_view tag);
std::optional<Clan> ClanOf(const Call& call, const Account& account);

// The clan as its members see it. For an account without a clan, the tag is empty.
backend::BackendClan ToBackendClan(Call& call, const Account& account);

// The clans that the caller can join now.
backend::BackendClanList JoinableClans(Call& call);

// Belongs to each change of a member, also to a ban. If the leader is banned, another member takes his place.
void CountMemberChange(Call& call, const std::string& clanTag);

// Ends the player's request for spell points, if there is one, and pays the points that the clan has given for it.
void PayRequestedPoints(Call& call, Account& account, backend::BackendRewardResult& reward);

// These identify players by their tags. A player who has left a clan may write for a while longer, so that the game can
// send his farewell.
bool IsInClan(Store& store, std::string_view tag, std::string_view clanTag);
bool MayWriteToClan(Store& store, Moment now, std::string_view tag, std::string_view clanTag);

}
