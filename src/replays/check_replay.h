#pragma once

namespace quintara::player {
class MatchData;
}

namespace quintara::replays {

class MatchReplay;

// Replays come from other players. Throws a DataError for one that no match of this game can have left, so that it is
// refused in the menu instead of failing in the match scene. It does not check that the actions make sense: the match
// ignores those that don't.
void CheckReplay(const MatchReplay& replay);

// Whether the match comes with a replay that this game can play. The log tells why one is refused.
bool HasSoundReplay(const player::MatchData& match);

}
