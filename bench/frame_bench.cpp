#include <benchmark/benchmark.h>

#include "engine/test_world.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout/layout_groups.h"
#include "engine/ui/stage.h"

namespace quintara::engine {
namespace {

// A screen as full as any: 60 cells in a grid, each with a frame, a picture, a name, a level and a bar. On the way a
// frame does all but the drawing, unless it is given a painter.
class FullScreen {
public:
    FullScreen() {
        SceneObject& canvas = NewObject("canvas");
        canvas.Add<Canvas>();
        SceneObject& list = NewObject("list", &canvas);
        list.GetTransform().FillParent();
        auto& grid = list.Add<GridLayoutGroup>();
        grid.cellSize = {200, 150};
        grid.spacing = {10, 8};
        const auto picture = std::make_shared<Picture>(Bitmap(64, 64, {90, 60, 120, 255}));
        const Sprite frame(picture, {0, 0, 64, 64}, {0.5f, 0.5f}, {12, 12, 12, 12});
        for (int i = 0; i < 60; ++i) {
            SceneObject& cell = NewObject("cell", &list);
            cell.Add<Image>().SetSprite(frame);
            Add<Image>(cell, {-60, 20, 60, 60}).SetSprite(Sprite(picture));
            Add<Label>(cell, {-90, -20, 180, 40}).SetText("Spell " + std::to_string(i));
            Add<Label>(cell, {10, 20, 80, 50}).SetText(std::to_string(i % 14));
            Add<Image>(cell, {-90, -60, 180, 20}).SetFillKind(EFillKind::FromLeft);
            cells.push_back(&cell);
        }
        world.Frames(3);
    }

    // Changes what a busy screen changes all the time.
    void Move() {
        ++step;
        for (std::size_t i = 0; i < cells.size(); ++i) {
            const float size = 1 + 0.02f * static_cast<float>((i + step) % 7);
            cells[i]->GetTransform().SetLocalScale({size, size, 1});
            cells[i]->Children()[3]->Get<Image>()->SetFillAmount(size - 0.5f);
        }
    }

    TestWorld world;
    Painter painter;

private:
    template<class T> static T& Add(SceneObject& parent, const Rect& area) {
        SceneObject& object = NewObject("part", &parent);
        object.GetTransform().SetSizeDelta(area.Size());
        object.GetTransform().SetAnchoredPosition(area.Center());
        return object.Add<T>();
    }

    std::vector<SceneObject*> cells;
    std::size_t step = 0;
};

void FrameWithoutDrawing(benchmark::State& state) {
    FullScreen screen;
    for (auto _ : state) {
        if (state.range(0)) screen.Move();
        screen.world.Frames(1);
    }
}
BENCHMARK(FrameWithoutDrawing)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// Into memory, where each pixel costs time; a graphics card takes that part off.
void Drawing(benchmark::State& state) {
    FullScreen screen;
    The<Stage>().SetPainter(&screen.painter);
    for (auto _ : state) {
        if (state.range(0)) screen.Move();
        The<Stage>().Draw();
    }
}
BENCHMARK(Drawing)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}
}
