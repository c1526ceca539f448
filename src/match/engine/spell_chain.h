#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "match/grid/grid_entry.h"

namespace quintara::match {

// Linked entries of a player's grid, in the order of linking.
struct SpellChain {
    explicit SpellChain(QuintaraPlayer* owner = nullptr) : owner(owner) {}

    int ChainLength() const { return static_cast<int>(entries.size()); }
    GridEntry* First() const { return entries.empty() ? nullptr : entries.front(); }
    GridEntry* Last() const { return entries.empty() ? nullptr : entries.back(); }
    int IndexOf(const GridEntry* entry) const {  // -1 when it is not in the chain
        const auto found = std::ranges::find(entries, entry);
        return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
    }
    bool ContainsEntry(const GridEntry* entry) const { return IndexOf(entry) >= 0; }
    std::int64_t GetSimpleHash() const;  // identifies a chain, which must not be empty

    QuintaraPlayer* owner;
    std::vector<GridEntry*> entries;
};

// The place of one card in its chain.
struct SpellChainEventVO {
    SpellChainEventVO(const SpellChain& chain, int index)
        : isStartOfSpell(index == 0),
          isEndOfSpell(index + 1 == chain.ChainLength()),
          isSpecialCard(!isStartOfSpell),
          indexInChain(index),
          spellChain(&chain) {}

    bool isStartOfSpell, isEndOfSpell, isSpecialCard;
    int spellPower = 0;  // only for display
    int indexInChain;
    const SpellChain* spellChain;
};

}
