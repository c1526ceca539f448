#pragma once

#include <cstdint>
#include <vector>

#include "engine/bytes.h"
#include "match/players/player_id.h"

namespace quintara::pvp {

// The binary record of a cast for the real-time service.
struct SpellPhotonVO {
    static void Transfer(engine::ByteWriter& bytes, const SpellPhotonVO& cast) {
        bytes(cast.casterId, cast.castTurn, cast.executionTurn, cast.power, cast.spellChain);
    }
    static void Transfer(engine::ByteReader& bytes, SpellPhotonVO& cast) {
        bytes(cast.casterId, cast.castTurn, cast.executionTurn, cast.power);
        cast.spellChain.clear();
        // A negative count means an empty chain.
        for (int left = bytes.Read<int>(); left > 0; --left) cast.spellChain.push_back(bytes.Read<std::int64_t>());
    }

    match::PlayerId casterId;
    int castTurn = 0;
    int executionTurn = 0;  // the turn in which it takes effect
    int power = 0;
    std::vector<std::int64_t> spellChain;  // one value for each card
};

struct CharacterPhotonVO {
    static void Transfer(auto& bytes, auto& hero) { bytes(hero.characterId, hero.hitPoints); }

    std::int64_t characterId = 0;
    int hitPoints = 0;
};

}
