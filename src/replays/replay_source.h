#pragma once

#include "replays/match_replay.h"

namespace quintara::replays {

// The game module of a replay's mode that holds the recorded match.
class IReplaySource {
public:
    virtual ~IReplaySource() = default;
    virtual const MatchReplay* Replay() const = 0;  // or null
};

}
