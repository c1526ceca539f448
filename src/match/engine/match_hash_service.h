#pragma once

#include <cstdint>

#include "core/messaging/binding.h"

namespace quintara::match {

class GameGrid;
class GridEntry;
class QuintaraPlayer;

// Sums up the state of the match. The devices of a match compare it every turn, so every term counts as it is; a sum
// that is too large wraps.
class MatchHashService : public core::IService {
public:
    std::int64_t GetGameHash() const;
    std::int64_t GetPlayersHash() const;  // with their grids
    std::int64_t GetPlayerHash(const QuintaraPlayer& player) const;
    std::int64_t GetGridHash(const GameGrid& grid) const;
    std::int64_t GetGridEntryHash(const GridEntry& entry) const;
};

}
