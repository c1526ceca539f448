#include "social/presence.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "social/clan.h"

namespace quintara::social {

FriendOnlineStatus IChatModel::GetOnlineStatus(const std::string& tag) const {
    const auto found = friendStates.find(tag);
    return found == friendStates.end() ? FriendOnlineStatus{.friendTag = tag} : found->second;
}

void IChatModel::SetFriendStatus(const std::string& tag, SharedStatus status) {
    const FriendOnlineStatus changed{tag, std::move(status), GetOnlineStatus(tag).status};
    friendStates[tag] = changed;
    core::GlobalContext::GetSignal<FriendOnlineStatusChangedSignal>().Dispatch(changed);
}

std::vector<const Friend*> FriendService::GetFriendsWithStatus(EPlayerStatus type) const {
    const auto chat = core::GlobalContext::GetModel<IChatModel>();
    std::vector<const Friend*> found;
    for (const auto& other : player::LocalUser().friends.Value()) {
        if (chat->GetOnlineStatus(other->Tag()).status->Type() == type) found.push_back(other.get());
    }
    return found;
}

int ClanChatService::GetOnlineMemberCount() const {
    const player::User& user = player::LocalUser();
    if (!user.clan) return 0;
    return static_cast<int>(std::ranges::count_if(user.clan->memberStorage.GetMembers(), [&](const auto& member) {
        return member->tag != user.playerTag && member->status.status->IsOnline();
    }));
}

}
