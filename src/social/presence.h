#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "social/player_status.h"

namespace quintara::social {

class Friend;

// Keeps the latest status of each friend.
class IChatModel : public core::IModel {
public:
    FriendOnlineStatus GetOnlineStatus(const std::string& tag) const;  // offline for a player who has reported none
    void SetFriendStatus(const std::string& tag, SharedStatus status);

private:
    std::map<std::string, FriendOnlineStatus> friendStates;
};

class FriendService : public core::IService {
public:
    std::vector<const Friend*> GetFriendsWithStatus(EPlayerStatus type) const;  // in the order of the friend list
};

class ClanChatService : public core::IService {
public:
    int GetOnlineMemberCount() const;  // without the local player
};

}
