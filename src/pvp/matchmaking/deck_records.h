#pragma once

#include <cstdint>
#include <vector>

#include "engine/bytes.h"

// Binary records of cards and decks, which contain the ids of spell definitions.
namespace quintara::pvp {

struct CardPhotonVO {
    static void Transfer(auto& bytes, auto& card) { bytes(card.spellDefinitionId); }

    std::int64_t spellDefinitionId = 0;
};

struct DeckPhotonVO {
    static void Transfer(engine::ByteWriter& bytes, const DeckPhotonVO& deck) { bytes(deck.cardIds); }
    static void Transfer(engine::ByteReader& bytes, DeckPhotonVO& deck) {
        deck.cardIds.clear();
        // A negative count means an empty deck.
        for (int left = bytes.Read<int>(); left > 0; --left) deck.cardIds.push_back(bytes.Read<std::int64_t>());
    }

    std::vector<std::int64_t> cardIds;
};

}
