#pragma once

#include "match/records/match_replay.h"

namespace quintara::match {

// The game module that holds the replay while it is played.
class IReplaySource {
public:
    virtual ~IReplaySource() = default;
    virtual const MatchReplay* Replay() const = 0;  // or null
};

}
