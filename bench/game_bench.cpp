#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "drive/playtest.h"
#include "drive/sight.h"
#include "drive/steps.h"
#include "engine/error.h"
#include "game_classes.h"

namespace quintara::drive {
namespace {

// The whole game without a window, for a player with much progress.
Playtest& RichPlayer() {
    static const auto playtest = [] {
        RegisterGameClasses();
        auto made = std::make_unique<Playtest>(DeviceSettings{}, 1);
        for (const char* step :
             {"expect Lantern Harbour", "cheat unlockEndgame", "cheat unlockHeroes", "cheat unlockSpells",
              "cheat getSoftCurrency", "cheat getHardCurrency", "restart", "expect Play"})
            RunStep(*made, step);
        return made;
    }();
    return *playtest;
}

// The time from the first frame until the play button can be tapped. Also reports the busiest frame, because one that
// takes longer than its display time is late.
void StartToMap(benchmark::State& state) {
    Playtest& playtest = RichPlayer();
    for (auto _ : state) {
        playtest.Current().busiestFrame = 0;
        double seconds = 0;
        playtest.Restart();
        while (!Sight().Reach("Play").point) {
            playtest.Pass(engine::headlessFrameTime);
            seconds += std::max(engine::headlessFrameTime, std::exchange(playtest.Current().busiestFrame, 0));
        }
        state.SetIterationTime(seconds);
    }
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    state.counters["megabytes"] = static_cast<double>(used.ru_maxrss) / 1024;  // the maximum so far
}
BENCHMARK(StartToMap)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

// A screen, and the taps that open it from the map. The back key closes it.
struct Way {
    const char* screen;
    std::vector<const char*> taps;
};
const std::vector<Way> ways = {
    {"Shop", {"TabBar/Shop"}},
    {"Heroes", {"TabBar/Heroes"}},
    {"Events", {"TabBar/Events"}},
    {"Clan", {"TabBar/Clan"}},
    {"Spells", {"TabBar/Heroes", "MainDialog/Hero/Spells #1"}},
    {"Skins", {"TabBar/Heroes", "MainDialog/Hero/Skins #1"}},
    {"Emotes", {"TabBar/Heroes", "MainDialog/Hero/Emotes #1"}},
    {"Profile", {"Overlay/Settings"}},
    {"Friends", {"Overlay/Friends"}},
    {"Achievements", {"Overlay/Achievements"}},
    {"Rankings", {"Overlay/Rankings"}},
    {"TV", {"Overlay/TV"}},
};

// The busiest frame from the last tap that opens the screen, through its animations, until it is closed.
void OpenAndClose(benchmark::State& state, const Way& way) {
    Playtest& playtest = RichPlayer();
    for (auto _ : state) {
        for (const char* thing : way.taps) {
            playtest.Current().busiestFrame = 0;
            RunStep(playtest, std::string("tap ") + thing);
        }
        playtest.Pass(1);
        for (int press = 0; !Sight().Reach("Play").point; ++press) {
            if (press == 5) throw engine::Error(std::string(way.screen) + " does not lead back to the map");
            RunStep(playtest, "back");
        }
        state.SetIterationTime(playtest.Current().busiestFrame);
    }
}
const bool areWaysRegistered = [] {
    for (const Way& way : ways) {
        benchmark::RegisterBenchmark((std::string("OpenAndClose/") + way.screen).c_str(), OpenAndClose, way)
            ->Iterations(3)
            ->UseManualTime()
            ->Unit(benchmark::kMillisecond);
    }
    return true;
}();

}
}
