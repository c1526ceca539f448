#pragma once

#include <string>

#include "app/context/definition.h"

namespace quintara::replays {

// A match that can be played again, by a game of the version that recorded it.
class MatchReplay {
public:
    bool IsPlayable() const { return version == app::GameVersion::ReplayVersion(); }

    std::string id;  // of the match
    std::string version;
};

}
