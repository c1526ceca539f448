/*
 * Times drawing at three levels: bare quads and a page of text through a painter, the layout of
 * that text alone, and whole frames of the running game. The first two forget the last frame, then
 * draw between Begin and End. The game frames go through a Playtest instead, with a painter lent
 * to the stage for the length of the loop.
 */
#include <benchmark/benchmark.h>

#include "drive/playtest.h"
#include "drive/steps.h"
#include "engine/draw/painter.h"
#include "engine/draw/text_layout.h"
#include "engine/ui/stage.h"
#include "engine/world.h"
#include "game_classes.h"
#include "meta/menu/autoplay.h"

namespace quintara::engine {
namespace {

constexpr int width = 1080, height = 1920;
constexpr Color background{0.1f, 0.1f, 0.2f, 1};

// Each quad has four vertices, so quad indices are multiplied by 4: a run with firstQuad 10 and
// quadCount 3 draws vertices 40 to 51.
void DrawText(Painter& painter, const TextLayout& text) {
    for (const TextLayout::Run& run : text.Runs()) {
        painter.DrawQuads(run.page, std::span(text.Vertices()).subspan(run.firstQuad * 4, run.quadCount * 4));
    }
}

std::string Page() {
    std::string page;
    // The sentence has 80 characters, so the loop ends after 32 copies, at 2560.
    while (page.size() < 2500)
        page += "Whoever <b>casts first</b> lights the cell; the next spell of its colour burns. ";
    return page;
}

void FrameOf2000Quads(benchmark::State& state) {
    const float side = 32;
    const Picture picture(Bitmap(32, 32, {100, 80, 40, 128}));
    Painter painter;
    for (auto _ : state) {
        painter.ForgetFrame();  // so that everything is drawn again
        painter.Begin(width, height, background);
        for (int i = 0; i < 2000; ++i) {
            // Taking the remainder by the size less 32 keeps each quad fully inside the picture,
            // while the steps of 37 and 91 scatter them: quad 100 lies at x = 3700 % 1048 = 556
            // and y = 9100 % 1888 = 1548.
            const float x = static_cast<float>(i * 37 % (width - 32)), y = static_cast<float>(i * 91 % (height - 32));
            const Vertex corners[] = {{{x, y}, {}, {0, 0}},
                                      {{x, y + side}, {}, {0, 1}},
                                      {{x + side, y + side}, {}, {1, 1}},
                                      {{x + side, y}, {}, {1, 0}}};
            painter.DrawQuads(&picture, corners);
        }
        painter.End();
    }
}
BENCHMARK(FrameOf2000Quads)->Unit(benchmark::kMillisecond);

void FrameOfAPageOfText(benchmark::State& state) {
    World world;
    const World::Use use(world);
    const std::string page = Page();
    Painter painter;
    TextLayout text;
    for (auto _ : state) {
        text.Update(page, {}, {0, 0, width, height}, 1);
        painter.ForgetFrame();  // so that everything is drawn again
        painter.Begin(width, height, background);
        DrawText(painter, text);
        painter.End();
    }
}
BENCHMARK(FrameOfAPageOfText)->Unit(benchmark::kMillisecond);

void LayingOutAPageOfText(benchmark::State& state) {
    World world;
    const World::Use use(world);
    const std::string page = Page();
    TextLayout text;
    float pageWidth = width;
    for (auto _ : state) {
        // The width alternates between 980 and 1080, so no pass gets the same rectangle as the one
        // before and the lines have to be broken anew.
        pageWidth = pageWidth == width ? width - 100 : width;
        text.Update(page, {}, {0, 0, pageWidth, height}, 1);
    }
}
BENCHMARK(LayingOutAPageOfText)->Unit(benchmark::kMillisecond);

// A frame of the game in a small window without a graphics card, including the work of all threads. The map is measured
// while its fireflies are visible, which is only at the beginning.
void FrameOfGame(benchmark::State& state, bool isInMatch) {
    RegisterGameClasses();
    drive::Playtest playtest({.size = "577x1026"}, 1);
    playtest.SwitchTo("first");
    drive::RunStep(playtest, "expect Play");
    if (isInMatch) {
        meta::StartAutoplay(1000);
        drive::RunStep(playtest, "expect Interface/Quit");
    }
    Painter painter;
    The<Stage>().SetPainter(&painter);
    for (auto _ : state) playtest.Pass(headlessFrameTime);
    // The painter is destroyed before the playtest, as it was declared later, so the stage must
    // let go of it here or would keep a dangling pointer.
    The<Stage>().SetPainter(nullptr);
}
BENCHMARK_CAPTURE(FrameOfGame, IdleMap, false)->Iterations(240)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameOfGame, Match, true)->Iterations(3000)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}
}
