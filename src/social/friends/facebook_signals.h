#pragma once

#include <string>
#include <vector>

#include "engine/signal.h"

namespace quintara::social {

struct FacebookFriend {
    std::string id, name;
};

// Requests.
class FacebookLoginSignal : public engine::Signal<> {};                // logs in, or asks whether to log out
class ReloadFacebookFriendsSignal : public engine::Signal<> {};        // nothing while logged out
class UpdateFacebookIdSignal : public engine::Signal<std::string> {};  // empty: logged out
class UpdateFacebookFriendsSignal : public engine::Signal<std::vector<FacebookFriend>> {};  // all that are known

// News.
class FacebookIdUpdatedSignal : public engine::Signal<std::string> {};
class FriendsBatchingSignal : public engine::Signal<bool> {};           // false: many friends may come, true: they have
class FacebookFriendsRequestedSignal : public engine::Signal<bool> {};  // likewise

}
