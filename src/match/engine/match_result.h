#pragma once

#include <memory>

namespace quintara::player {
class MatchData;
}

namespace quintara::match {

class GameMode;
class MatchStore;
class QuintaraPlayer;

enum class EMatchResults { Victory, Draw, Defeat };

// How a match ended. Holds the match store, so that the players can be used after the match.
struct MatchResultVO {
    EMatchResults GetMatchResult() const;  // for the local player

    QuintaraPlayer* winner = nullptr;  // null in a draw
    QuintaraPlayer* loser = nullptr;
    bool isDraw = false;
    std::shared_ptr<const GameMode> gameMode;
    std::shared_ptr<player::MatchData> replayData;  // the match record; null until the recorder has finished it
    int eloChange = 0;
    std::shared_ptr<MatchStore> store;
};

}
