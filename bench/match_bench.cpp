#include <benchmark/benchmark.h>
#include <malloc.h>

#include "match/duel.h"
#include "match/engine/contracts/input_signals.h"

namespace quintara::match {
namespace {

// Strong bots in the arena. Each seed is another match.
Duel::Setup SetupFor(const AuthoredGame& game, int seed) {
    const auto& bots = game.database.botDatabase->arenaBots;
    return {game.database.gameModeDatabase->pvpGameMode, {{{bots[seed % bots.size()], 10}, {bots.back(), 10}}}, seed};
}

// How much faster than in play a match runs, and what it has allocated at its end.
class Measurement {
public:
    explicit Measurement(benchmark::State& state) : state(state) {}
    ~Measurement() {
        state.counters["speed"] = benchmark::Counter(seconds, benchmark::Counter::kIsRate);
        state.counters["memory"] =
            benchmark::Counter(memory, benchmark::Counter::kAvgIterations, benchmark::Counter::kIs1024);
    }
    void Add(const Duel& duel, std::size_t usedBefore) {
        seconds += duel.state->currentTick * MatchTypes::TICK_TIME;
        memory += static_cast<double>(Used() - usedBefore);
    }
    static std::size_t Used() { return mallinfo2().uordblks; }

private:
    benchmark::State& state;
    double seconds = 0, memory = 0;
};

void MatchOfBots(benchmark::State& state) {
    const AuthoredGame game;
    Measurement measurement(state);
    int seed = 0;
    for (auto _ : state) {
        const std::size_t usedBefore = Measurement::Used();
        Duel duel(SetupFor(game, ++seed));
        while (!duel.HasEnded()) duel.PassTurn();
        measurement.Add(duel, usedBefore);
    }
}
BENCHMARK(MatchOfBots)->Unit(benchmark::kMillisecond);

void ReplayedMatch(benchmark::State& state) {
    const AuthoredGame game;
    std::vector<std::vector<MatchAction>> matches(20);
    auto& scheduled = core::GlobalContext::GetSignal<ScheduleActionSignal>();
    for (int seed = 0; seed < 20; ++seed) {
        const engine::Callback<MatchAction> record = [&](const MatchAction& action) {
            matches[seed].push_back(action);
        };
        scheduled.AddListener(record);
        Duel duel(SetupFor(game, seed));
        while (!duel.HasEnded()) duel.PassTurn();
        scheduled.RemoveListener(record);
    }
    Measurement measurement(state);
    int seed = 0;
    for (auto _ : state) {
        const std::size_t usedBefore = Measurement::Used();
        auto setup = SetupFor(game, seed);
        for (auto& player : setup.players) player.isBotPlaying = false;
        Duel duel(setup);
        auto action = matches[seed].begin();
        while (!duel.HasEnded()) {
            const int nextTurn = duel.state->currentTick + MatchTypes::TICKS_PER_TURN;
            while (action != matches[seed].end() && action->creationTick < nextTurn) scheduled.Dispatch(*action++);
            duel.PassTurn();
        }
        measurement.Add(duel, usedBefore);
        seed = (seed + 1) % 20;
    }
}
BENCHMARK(ReplayedMatch)->Unit(benchmark::kMillisecond);

}
}
