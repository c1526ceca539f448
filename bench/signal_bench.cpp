/*
 * Compares the time of one dispatch to 1, 10 and 100 listeners between the engine's signal and
 * Boost.Signals2. Both benchmarks create and connect their listeners before the timed loop, so
 * only the dispatch itself is measured.
 */
#include <benchmark/benchmark.h>

#include <boost/signals2.hpp>
#include <memory>
#include <vector>

#include "engine/signal.h"

namespace {

struct Listener : virtual quintara::engine::Living {
    long heard = 0;
    void OnSignal(int value) { heard += value; }
};

void OurSignal(benchmark::State& state) {
    quintara::engine::Signal<int> signal;
    std::vector<std::unique_ptr<Listener>> listeners;
    for (int i = 0; i < state.range(0); ++i) {
        listeners.push_back(std::make_unique<Listener>());
        signal.AddListener(quintara::engine::Bind<&Listener::OnSignal>(listeners.back().get()));
    }
    for (auto _ : state) signal.Dispatch(1);
    // Using a result of the loop keeps the compiler from dropping the additions. It needs at least
    // one listener.
    benchmark::DoNotOptimize(listeners[0]->heard);
}
BENCHMARK(OurSignal)->Arg(1)->Arg(10)->Arg(100);

void BoostSignals2(benchmark::State& state) {
    boost::signals2::signal<void(int)> signal;
    std::vector<std::shared_ptr<Listener>> listeners;
    for (int i = 0; i < state.range(0); ++i) {
        listeners.push_back(std::make_shared<Listener>());
        auto* const listener = listeners.back().get();
        // The lambda holds a raw pointer, because a captured shared pointer would keep the
        // listener alive for as long as the slot.
        signal.connect(decltype(signal)::slot_type([listener](int value) {
                           listener->OnSignal(value);
                       }).track_foreign(listeners.back()));  // like our signals, it ignores destroyed listeners
    }
    for (auto _ : state) signal(1);
    benchmark::DoNotOptimize(listeners[0]->heard);
}
BENCHMARK(BoostSignals2)->Arg(1)->Arg(10)->Arg(100);

}
