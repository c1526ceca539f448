#pragma once

#include <optional>

#include "backend/shared/clan_records.h"
#include "server/call.h"

namespace quintara::server {

// What the leaders of a clan decide. Who its members are stands in their accounts.
struct Clan {
    static void Describe(engine::Description<Clan>& d);

    std::string tag, token;  // the token lets a player join a private clan
    std::string name, description, region;
    Moment createdAt = 0;
    int status = 0;  // a social::EClanStatus
    int requiredScore = 0;
    backend::BackendClanIcon icon;
    int memberVersion = 0;  // raised by each change of a member
};

std::optional<Clan> FindClan(const Call& call, std::string_view tag);
std::optional<Clan> ClanOf(const Call& call, const Account& account);

// The clan as its members see it. The tag is empty for an account without a clan.
backend::BackendClan ToBackendClan(Call& call, const Account& account);

// Those that the caller could join now.
backend::BackendClanList JoinableClans(Call& call);

void CountMemberChange(Call& call, const std::string& clanTag);

// These name players by their tags. Who has left a clan may still write for a while, for the game's goodbye.
bool IsInClan(Store& store, std::string_view tag, std::string_view clanTag);
bool MayWriteToClan(Store& store, Moment now, std::string_view tag, std::string_view clanTag);
bool AreClanMates(Store& store, std::string_view tag, std::string_view otherTag);

}
