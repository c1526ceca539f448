/*
 * Runs the steps of an engine frame one by one, so that the time of each can be told apart. A test
 * world brings the game to a match, and signals of the match switch a flag that decides who runs
 * the frames. While it is set, RunFrame goes through the table of parts and returns their times;
 * otherwise the test world runs them unmeasured.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <numeric>

#include "core/messaging/global_context.h"
#include "drive/thread_time.h"
#include "engine/animation/animator.h"
#include "engine/leftovers.h"
#include "engine/routine.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/stage.h"
#include "game_classes.h"
#include "match/engine/match_signals.h"
#include "meta/menu/autoplay.h"

namespace quintara::match {
namespace {

using engine::SceneSystem;
using engine::The;

// The clock advances by this fixed step and not by real time, so a slow machine simulates the same
// frames as a fast one.
constexpr double frameTime = 1.0 / 60;

// The parts of a frame in the order of the engine, without drawing.
struct Part {
    const char* name;
    void (*run)();
};
// RunFrame goes through this table from top to bottom, so the order of the entries is the order of
// execution. Each name is also the name of a counter.
constexpr Part parts[] = {
    {"components",
     [] {
         The<engine::Clock>().Advance(frameTime);
         The<SceneSystem>().StartComponents();
         The<SceneSystem>().CallPerFrame();  // this includes the ticks of the match
     }},
    {"routines", [] { The<engine::RoutineRunner>().StepFrame(); }},
    {"tweens", [] { The<engine::Tweens>().Update(frameTime, frameTime); }},
    {"animators", [] { The<engine::Animators>().Update(frameTime); }},
    {"late",
     [] {
         The<SceneSystem>().CallLatePerFrame();
         The<engine::Stage>().FillScreens();
         The<SceneSystem>().TellRectChanges();
     }},
    {"layout", [] { The<engine::LayoutSystem>().Update(); }},
    {"end",
     [] {
         The<engine::RoutineRunner>().StepEndOfFrame();
         The<SceneSystem>().EndFrame();
         The<engine::Leftovers>().Free();
     }},
};

using Times = std::array<double, std::size(parts)>;
// The start value must be 0.0: with an integer 0, accumulate would cut every partial sum to an
// integer, and these fractions of a second would add up to 0.
double Sum(const Times& times) { return std::accumulate(times.begin(), times.end(), 0.0); }

Times RunFrame() {
    Times times;
    for (std::size_t i = 0; i < times.size(); ++i) {
        const double began = drive::ThreadSeconds();
        parts[i].run();
        times[i] = drive::ThreadSeconds() - began;
    }
    return times;
}

// Plays whole matches of two bots on the screen. Reports the busiest frame with its parts, and the average frame.
void MatchOnScreen(benchmark::State& state) {
    TestWorld world;
    RegisterGameClasses();
    meta::StartAutoplay(1'000'000);
    The<SceneSystem>().Load("LoadingScreen");
    world.Frames(2);
    bool isPlaying = false;
    core::GlobalContext::GetSignal<MatchStartedSignal>().AddListener([&] { isPlaying = true; });
    core::GlobalContext::GetSignal<MatchFinishedSignal>().AddListener([&](const MatchResultVO&) { isPlaying = false; });
    Times busiest{};
    double all = 0;
    int frames = 0;
    for (auto _ : state) {
        while (!isPlaying) world.Frames(1);
        // Only these frames reach the counters. The wait for the next match before them still
        // counts in the iteration time that the library reports.
        while (isPlaying) {
            const Times times = RunFrame();
            // All parts are kept from the same frame, so the reported parts add up to the busiest
            // total. Separate maxima of each part could come from different frames.
            if (Sum(times) > Sum(busiest)) busiest = times;
            all += Sum(times);
            ++frames;
        }
    }
    for (std::size_t i = 0; i < busiest.size(); ++i) state.counters[parts[i].name] = busiest[i];
    state.counters["busiest"] = Sum(busiest);
    state.counters["average"] = all / frames;
}
BENCHMARK(MatchOnScreen)->Iterations(20)->Unit(benchmark::kMillisecond);

}
}
