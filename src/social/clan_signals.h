#pragma once

#include <memory>
#include <string>

#include "engine/signal.h"

namespace quintara::social {

class Clan;

struct ShowClanData {
    std::string tag;
    std::string joinToken;  // may be empty
};

class ShowClanDetailsSignal : public engine::Signal<ShowClanData> {};
class ClanJoinedSignal : public engine::Signal<std::shared_ptr<const Clan>> {};  // also when the player has founded it
class ClanLeftSignal : public engine::Signal<std::shared_ptr<const Clan>> {};

}
