#pragma once

#include <memory>
#include <string>

#include "engine/signal.h"

namespace quintara::social {

class Friend;

class AddFriendSignal : public engine::Signal<std::string, std::string> {};   // a request: the other's tag and token
class FriendAddedSignal : public engine::Signal<std::shared_ptr<Friend>> {};  // the player has added him
class FriendRemovedSignal : public engine::Signal<std::string> {};            // the player has removed this tag

}
