/*
 * Measures how fast a match record turns into bytes and back. Each type lists its fields once in
 * Transfer, and nested types are reached through their parents, from the match to its players to
 * their cards.
 */
#include <benchmark/benchmark.h>

#include "engine/bytes.h"

namespace quintara::engine {
namespace {

struct Card {
    int spellId = 0;
    int level = 0;

    // Serves both directions, with a constant card when writing and a changeable one when reading.
    // The order of the fields is the format, so a swap would make older bytes unreadable.
    static void Transfer(auto& bytes, auto& card) { bytes(card.spellId, card.level); }
};

struct Player {
    std::string tag, name, clan;
    int heroId = 0, skinId = 0, level = 0, score = 0;
    std::vector<Card> deck;

    static void Transfer(auto& bytes, auto& player) {
        bytes(player.tag, player.name, player.clan, player.heroId, player.skinId, player.level, player.score,
              player.deck);
    }
};

// A record of the same size as that of a match between two players.
struct Match {
    std::string id, version;
    DateTime start;
    std::vector<Player> players;

    static void Transfer(auto& bytes, auto& match) { bytes(match.id, match.version, match.start, match.players); }
};

const Match& TypicalMatch() {
    // Built at the first call and shared by both measurements.
    static const Match match = [] {
        // The deck holds nine equal cards, with spellId 205 and level 9.
        const Player player{
            "P8Q2RR0", "M\xC3\xA4rchen", "Night Watch", 12, 3, 14, 2310, std::vector<Card>(9, {205, 9})};
        return Match{
            "7f0c1a52-6b1f-4e7e-9a55-2d1c64b0f3aa", "1.42.0", DateTime::FromParts(2026, 3, 9), {player, player}};
    }();
    return match;
}

void SerializeRecord(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(ToBytes(TypicalMatch()));
    // The record is serialized once more after the loop, outside the measured time, just to learn
    // its size.
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(ToBytes(TypicalMatch()).size()));
}
BENCHMARK(SerializeRecord);

void DeserializeRecord(benchmark::State& state) {
    const Bytes bytes = ToBytes(TypicalMatch());
    for (auto _ : state) benchmark::DoNotOptimize(FromBytes<Match>(bytes));
    state.SetBytesProcessed(state.iterations() * static_cast<std::int64_t>(bytes.size()));
}
BENCHMARK(DeserializeRecord);

}
}
