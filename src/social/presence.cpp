/*
 * Counts the clan members who are online by going through the local player's clan.
 */
#include "social/presence.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/clan.h"

namespace quintara::social {

int ClanChatService::GetOnlineMemberCount() const {
    const player::User& user = player::LocalUser();
    if (!user.clan) return 0;
    return static_cast<int>(std::ranges::count_if(user.clan->memberStorage.GetMembers(), [&](const auto& member) {
        // The member list can contain the local player, who is skipped by tag.
        return member->tag != user.playerTag && member->status.status->IsOnline();
    }));
}

}
