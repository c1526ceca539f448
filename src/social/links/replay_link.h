#pragma once

#include <string>

#include "engine/signal.h"

namespace quintara::social {

// A match whose replay was shared by link.
struct ReplayLink {
    std::string version, matchId;
};

class LoadAndShowReplaySignal : public engine::Signal<ReplayLink, bool> {
};  // true: show the match's details, false: play the replay

}
