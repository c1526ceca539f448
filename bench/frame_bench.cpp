#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/draw/painter.h"
#include "engine/scenes.h"
#include "engine/ui/stage.h"
#include "ui/full_screen.h"

namespace quintara::ui {
namespace {

using engine::The;

// The time of a frame with a full screen, in total and by its parts, in seconds. On the idle screen nothing changes. On
// the busy one, all cards pulse, count and fill, and the list scrolls. This draws into memory, where each pixel takes
// time; with a graphics card it is faster.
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
