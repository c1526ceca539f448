/*
 * Decides winner, loser or draw in one pass over the players, then adds the mode and the match
 * store to the result.
 */
#include "match/modes/match_result_creator.h"

#include "core/messaging/global_context.h"
#include "match/engine/match_store.h"
#include "match/players/player_model.h"

namespace quintara::match {

using core::GlobalContext::GetModel;

MatchResultVO DefaultMatchResultCreator::CreateMatchResult(std::shared_ptr<const GameMode> gameMode) const {
    const auto& players = GetModel<PlayerModel>()->GetPlayers();
    QuintaraPlayer* winner = nullptr;
    QuintaraPlayer* loser = nullptr;
    int killedCount = 0;
    for (QuintaraPlayer* player : players) {
        killedCount += player->IsKilled();
        // A killed candidate gives way to a living player: if A is killed and B lives, A is taken
        // first, then B wins and A becomes the loser.
        const bool isWinner = !player->HasComittedSuicide() && (!winner || (winner->IsKilled() && !player->IsKilled()));
        if (!isWinner) {
            loser = player;
        } else {
            if (winner) loser = winner;
            winner = player;
        }
    }

    MatchResultVO result;
    // A lone player who was killed loses without a winner, and it is no draw.
    if (players.size() == 1 && killedCount == 1) {
        result.loser = players.front();
    } else {
        const bool areBothKilled = winner && winner->IsKilled() && loser && !loser->HasComittedSuicide();
        // A draw leaves winner and loser unset.
        result.isDraw = !winner || killedCount == 0 || areBothKilled;
        if (!result.isDraw) {
            result.winner = winner;
            result.loser = loser;
        }
    }
    result.gameMode = std::move(gameMode);
    result.store = GetModel<MatchStore>()->shared_from_this();
    return result;
}

}
