#pragma once

namespace quintara::match {
class MatchReplay;
}
namespace quintara::player {
class MatchData;
}

namespace quintara::replays {

// Replays come from other players. Throws a `DataError` if no match of this game can have produced the replay, so that
// it is refused in the menu instead of failing in the match scene. Actions are not checked, because the match ignores
// invalid ones.
void CheckReplay(const match::MatchReplay& replay);

// Whether the match has a replay that this game can play. The reason for a refusal is logged.
bool HasSoundReplay(const player::MatchData& match);

}
