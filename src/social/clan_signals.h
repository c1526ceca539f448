#pragma once

#include <string>

#include "engine/signal.h"

namespace quintara::social {

struct ShowClanData {
    std::string tag;
    std::string joinToken;  // may be empty
};

class ShowClanDetailsSignal : public engine::Signal<ShowClanData> {};
class ClanJoinedSignal : public engine::Signal<> {};
class ClanLeftSignal : public engine::Signal<> {};

}
