#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>

#include "duel/duel.h"
#include "match/engine/input_signals.h"

namespace quintara::match {
namespace {

// A match of strong bots in the arena, which depends only on the seed.
Duel::Setup SetupFor(const AuthoredGame& game, int seed) {
    const auto& bots = game.database.botDatabase->arenaBots;
    return {game.database.gameModeDatabase->pvpGameMode, {{{bots[seed % bots.size()], 10}, {bots.back(), 10}}}, seed};
}

// Measures how much faster than real time a match runs, and how much memory it has allocated at the end.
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

void SetupAndEnd(benchmark::State& state) {
    const AuthoredGame game;
    for (auto _ : state) Duel duel(SetupFor(game, 1));
}
BENCHMARK(SetupAndEnd)->Unit(benchmark::kMillisecond);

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

// Measures the time of each part of a match, and reports the shares in percent. The time since the last call is added
// to the part that was entered then.
class Stopwatch {
public:
    enum Part { Turns, Actions, Spells, TickEnd, Bots, Hash, Setup, PartCount };

    explicit Stopwatch(benchmark::State& state) : state(state) {}
    ~Stopwatch() {
        constexpr const char* names[] = {"turns", "actions", "spells", "tickEnd", "bots", "hash", "setup"};
        const Clock::duration total = since - began;
        for (int i = 0; i < PartCount; ++i) state.counters[names[i]] = 100.0 * times[i] / total;
    }
    void Enter(Part next) {
        const auto now = Clock::now();
        times[std::exchange(part, next)] += now - std::exchange(since, now);
    }

private:
    using Clock = std::chrono::steady_clock;

    benchmark::State& state;
    const Clock::time_point began = Clock::now();
    Clock::time_point since = began;
    Part part = Setup;
    Clock::duration times[PartCount]{};
};

// The stopwatch is called first in each phase, because it listens before the match does. Bots run after the timers of a
// frame.
void WhereTheTimeGoes(benchmark::State& state) {
    using core::GlobalContext::GetSignal;
    const AuthoredGame game;
    Stopwatch stopwatch(state);
    GetSignal<ExecuteTurnPhaseSignal>().AddListener([&](ETurnPhases) { stopwatch.Enter(Stopwatch::Turns); });
    GetSignal<ExecuteTickPhaseSignal>().AddListener([&](ETickPhase phase) {
        constexpr Stopwatch::Part parts[] = {Stopwatch::Actions, Stopwatch::Spells, Stopwatch::TickEnd};
        stopwatch.Enter(parts[static_cast<int>(phase)]);
    });
    GetSignal<app::UnityUpdateSignal>().AddListener([&](float) { stopwatch.Enter(Stopwatch::Bots); });
    int seed = 0;
    for (auto _ : state) {
        Duel duel(SetupFor(game, ++seed));
        while (!duel.HasEnded()) {
            duel.PassTurn();
            stopwatch.Enter(Stopwatch::Hash);
            benchmark::DoNotOptimize(duel.Hash());
        }
        stopwatch.Enter(Stopwatch::Setup);
    }
}
BENCHMARK(WhereTheTimeGoes)->Unit(benchmark::kMillisecond);

struct Recording {
    std::vector<MatchAction> actions;
    std::int64_t hash;  // the hash at the end of the match
};

Recording Record(const Duel::Setup& setup) {
    Recording recording;
    auto& scheduled = core::GlobalContext::GetSignal<ScheduleActionSignal>();
    const engine::Callback<MatchAction> record = [&](const auto& action) { recording.actions.push_back(action); };
    scheduled.AddListener(record);
    Duel duel(setup);
    while (!duel.HasEnded()) duel.PassTurn();
    scheduled.RemoveListener(record);
    recording.hash = duel.Hash();
    return recording;
}

// Measures only the rules. The additional time of a match with bots is that of the bots.
void ReplayedMatch(benchmark::State& state) {
    const AuthoredGame game;
    std::vector<Recording> recordings;
    for (int seed = 0; seed < 20; ++seed) recordings.push_back(Record(SetupFor(game, seed)));
    Measurement measurement(state);
    int seed = 0;
    for (auto _ : state) {
        const std::size_t usedBefore = Measurement::Used();
        auto setup = SetupFor(game, seed);
        for (auto& player : setup.players) player.isBotPlaying = false;
        Duel duel(setup);
        const auto& [actions, hash] = recordings[seed];
        auto action = actions.begin();
        while (!duel.HasEnded()) {
            const int nextTurn = duel.state->currentTick + MatchTypes::TICKS_PER_TURN;
            for (; action != actions.end() && action->creationTick < nextTurn; ++action) {
                core::GlobalContext::GetSignal<ScheduleActionSignal>().Dispatch(*action);
            }
            duel.PassTurn();
        }
        if (duel.Hash() != hash) state.SkipWithError("The replay went another way");
        measurement.Add(duel, usedBefore);
        seed = (seed + 1) % 20;
    }
}
BENCHMARK(ReplayedMatch)->Unit(benchmark::kMillisecond);

}
}
