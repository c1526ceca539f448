/*
 * Judges a match from the local player's side: without a draw or a winner, it's Defeat.
 */
#include "match/engine/match_result.h"

#include "match/players/quintara_player.h"

namespace quintara::match {

EMatchResults MatchResultVO::GetMatchResult() const {
    if (isDraw) return EMatchResults::Draw;
    return winner && winner->IsLocalPlayer() ? EMatchResults::Victory : EMatchResults::Defeat;
}

}
