/*
 * Stores pairs of match player id and value, and finds them by a linear search. Brackets add a
 * missing value, while `Find` returns null and adds nothing.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <utility>

#include "match/players/quintara_player.h"

namespace quintara::match {

// A value for each player of a match. Iterates in the order of insertion; references to values stay valid.
template<class T> class PlayerMap {
public:
    T& operator[](const QuintaraPlayer* player) { return operator[](player->MatchPlayerId()); }
    T& operator[](int matchPlayerId) {  // creates a missing value
        if (T* found = Find(matchPlayerId)) return *found;
        // `T()` gives numbers a start value of 0, so a counter can be incremented at once.
        return entries.emplace_back(matchPlayerId, T()).second;
    }

    T* Find(const QuintaraPlayer* player) { return Find(player->MatchPlayerId()); }
    const T* Find(const QuintaraPlayer* player) const { return const_cast<PlayerMap*>(this)->Find(player); }
    const T* Find(int matchPlayerId) const { return const_cast<PlayerMap*>(this)->Find(matchPlayerId); }
    T* Find(int matchPlayerId) {
        const auto found = std::ranges::find(entries, matchPlayerId, &Entry::first);
        return found == entries.end() ? nullptr : &found->second;
    }

    void Clear() { entries.clear(); }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    using Entry = std::pair<int, T>;
    // Appending to a deque leaves references to its elements valid, which a growing vector would
    // not. `Clear` still ends them.
    std::deque<Entry> entries;
};

}
