#include <benchmark/benchmark.h>

#include "engine/test_world.h"
#include "toolbox/layout/test_list.h"

namespace quintara::toolbox {
namespace {

// One frame of a list that scrolls by some rows, including its views, its layout and all per-frame calls.
void ScrollList(benchmark::State& state) {
    TestWorld world;
    auto list = TestList::Make();
    list.SetRows(static_cast<int>(state.range(0)));
    const float end = list.Size().y - 500;
    float position = 0, step = 120;
    for (auto _ : state) {
        if (position + step > end || position + step < 0) step = -step;
        position += step;
        list.Scroll(position);
        world.Frames(1);
    }
}
BENCHMARK(ScrollList)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);

// The cost of a change in the model, after which all cells are positioned again.
void AddAndRemoveCell(benchmark::State& state) {
    TestWorld world;
    auto list = TestList::Make();
    list.SetRows(10'000);
    for (auto _ : state) {
        list.Model().AddCell(std::make_shared<Row>());
        list.Model().RemoveCell(list.Model().GetCellData(list.Model().CellCount() - 1));
    }
}
BENCHMARK(AddAndRemoveCell)->Unit(benchmark::kMicrosecond);

}
}
