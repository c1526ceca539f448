#pragma once

#include <cstdint>

#include "core/messaging/binding.h"

namespace quintara::match {

class GameGrid;
class GridEntry;
class QuintaraPlayer;

// Hashes the state of the match as a sum. The devices of a match compare it every turn, so each term must stay as it
// is.
class MatchHashService : public core::IService {
public:
    std::int64_t GetGameHash() const;
    std::int64_t GetPlayersHash() const;  // including their grids
    std::int64_t GetPlayerHash(const QuintaraPlayer& player) const;
    std::int64_t GetGridHash(const GameGrid& grid) const;
    std::int64_t GetGridEntryHash(const GridEntry& entry) const;
};

}
