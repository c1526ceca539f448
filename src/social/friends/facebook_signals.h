#pragma once

#include <string>
#include <vector>

#include "engine/signal.h"

namespace quintara::social {

struct FacebookFriend {
    std::string id, name;
};

// Requests.
class FacebookLoginSignal : public engine::Signal<> {};                // if logged in already, asks whether to log out
class ReloadFacebookFriendsSignal : public engine::Signal<> {};        // ignored while logged out
class UpdateFacebookIdSignal : public engine::Signal<std::string> {};  // empty after a logout
class UpdateFacebookFriendsSignal : public engine::Signal<std::vector<FacebookFriend>> {};  // the whole list

// Notifications.
class FacebookIdUpdatedSignal : public engine::Signal<std::string> {};
class FriendsBatchingSignal : public engine::Signal<bool> {};  // false before many friends are added, true afterwards
class FacebookFriendsRequestedSignal : public engine::Signal<bool> {};  // false before the request, true afterwards

}
