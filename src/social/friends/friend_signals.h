#pragma once

#include <memory>
#include <string>

#include "engine/signal.h"

namespace quintara::player {
class Friend;
}

namespace quintara::social {

class AddFriendSignal : public engine::Signal<std::string, std::string> {
};  // a request, with the other player's tag and token
class FriendAddedSignal : public engine::Signal<std::shared_ptr<player::Friend>> {
};  // the local player has added a friend
class FriendRemovedSignal : public engine::Signal<std::string> {
};  // the local player has removed the friend with this tag

}
