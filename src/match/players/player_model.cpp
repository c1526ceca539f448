/*
 * Finds players by a linear search through the model's list, where the first match wins, and keeps
 * a random generator per player. `GetRandomizer` makes a generator on first use from the player's
 * id and seed, and `Reset` discards the old ones and makes new ones at once.
 */
#include "match/players/player_model.h"

#include <algorithm>

#include "match/players/match_randomize_model.h"

namespace quintara::match {

static QuintaraPlayer* FindFirst(const std::vector<QuintaraPlayer*>& players, auto&& isIt) {
    const auto found = std::ranges::find_if(players, isIt);
    return found == players.end() ? nullptr : *found;
}

QuintaraPlayer* PlayerModel::GetLocalPlayer() const {
    return FindFirst(players, [](const auto* player) { return player->IsLocalPlayer(); });
}

QuintaraPlayer* PlayerModel::GetPlayer(int matchPlayerId) const {
    return FindFirst(players, [=](const auto* player) { return player->MatchPlayerId() == matchPlayerId; });
}

// Compares sides, not players: for a remote player it returns the local one, even if there are
// other remote players.
QuintaraPlayer* PlayerService::GetOpponent(const QuintaraPlayer* player) const {
    return FindFirst(model->players, [=](const auto* o) { return o->IsLocalPlayer() != player->IsLocalPlayer(); });
}

QuintaraPlayer* PlayerService::GetOpponentOfLocalPlayer() const {
    return FindFirst(model->players, [](const auto* player) { return !player->IsLocalPlayer(); });
}

std::vector<QuintaraPlayer*> PlayerService::GetOpponents(const QuintaraPlayer* caster) const {
    auto opponents = model->players;
    std::erase(opponents, caster);
    return opponents;
}

app::RandomGenerator& MatchRandomizeModel::GetRandomizer(const QuintaraPlayer* player) {
    auto& randomizer = randomizers[player];
    if (!randomizer) {
        randomizer = std::make_unique<app::RandomGenerator>(std::to_string(player->MatchPlayerId()), player->Seed());
    }
    return *randomizer;
}

// The map is keyed by the player's address, so the generators of earlier players must go before
// new players are used.
void MatchRandomizeModel::Reset(const std::vector<QuintaraPlayer*>& players) {
    randomizers.Clear();
    for (const QuintaraPlayer* player : players) GetRandomizer(player);
}

}
