/*
 * Scrolls a simulated screen down and up again frame by frame, timing each frame by itself, so
 * that one slow frame shows beside the average.
 */
#include <benchmark/benchmark.h>

#include "drive/thread_time.h"
#include "meta/world/world_on_screen.h"

namespace quintara::meta {
namespace {

// Scrolls through the whole world and back without drawing, and reports the busiest and the average frame.
void AreaWorldScrolling(benchmark::State& state) {
    constexpr int framesEachWay = 400;
    WorldOnScreen screen({1080, 1920});
    screen.Reach(4, 4);
    double busiest = 0, all = 0;
    int frames = 0;
    for (auto _ : state) {
        for (int frame = 0; frame < 2 * framesEachWay; ++frame, ++frames) {
            const double began = drive::ThreadSeconds();
            // The position runs from 1 down to 0 and back: frame 0 gives 1, frame 200 gives 0.5,
            // frame 400 gives 0 and frame 799 gives 0.9975.
            screen.ScrollView().SetNormalizedPosition({0, std::abs(static_cast<float>(frame) / framesEachWay - 1)});
            screen.Frames(1);
            const double seconds = drive::ThreadSeconds() - began;
            busiest = std::max(busiest, seconds);
            all += seconds;
        }
    }
    state.counters["busiest"] = busiest;
    state.counters["average"] = all / frames;
}
BENCHMARK(AreaWorldScrolling)->Iterations(2)->Unit(benchmark::kMillisecond);

}
}
