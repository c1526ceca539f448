#pragma once

#include "engine/secrets.h"
#include "server/call.h"

// Friendship is mutual. The table `friends` holds the tags of both players, once in either order.
namespace quintara::server {

inline std::string NewFriendToken() { return engine::RandomHex(12); }
bool AreFriends(Store& store, std::string_view tag, std::string_view otherTag);
std::vector<std::string> FriendTagsOf(Store& store, std::string_view tag);  // the oldest friendship first

backend::BackendFriend ToBackendFriend(const Call& call, const Account& account);  // a player as friends see him
backend::BackendFriendList FriendsOf(Call& call, const Account& account);

// Two players whose linked accounts on the social network name each other become friends.
void AddSocialFriends(Call& call, const Account& account);

}
