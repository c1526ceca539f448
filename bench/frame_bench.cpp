#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/scenes.h"
#include "engine/ui/stage.h"
#include "ui/full_screen.h"

namespace quintara::ui {
namespace {

using engine::The;

// What a full screen costs in each frame, as a whole and by its parts, in seconds. On an idle one nothing happens; on a
// busy one all cards pulse, count and fill, and the list scrolls. Drawing goes into memory here, where each pixel takes
// time; a graphics card takes that off.
void Frame(benchmark::State& state) {
    FullScreen screen;
    engine::Painter painter;
    The<engine::Stage>().SetPainter(&painter);
    const bool isBusy = state.range(0) != 0;
    screen.SetPulsing(isBusy);
    const auto run = [&](const char* part, const auto& call) {
        const auto began = std::chrono::steady_clock::now();
        call();
        const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - began;
        auto& counter = state.counters[part];
        counter.flags = benchmark::Counter::kAvgIterations;
        counter.value += taken.count();
    };
    for (auto _ : state) {
        if (isBusy) screen.Change();
        run("animators", [] { The<engine::Animators>().Update(1.0f / 60); });
        run("hooks", [] {
            The<engine::SceneSystem>().CallLatePerFrame();
            The<engine::SceneSystem>().TellRectChanges();
        });
        run("layout", [] { The<engine::LayoutSystem>().Update(); });
        run("drawing", [] { The<engine::Stage>().Draw(); });
    }
}
BENCHMARK(Frame)->ArgName("busy")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}
}
