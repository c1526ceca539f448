/*
 * Draws squares and triangles into small pictures and compares single pixels, for blending,
 * orientation, seams, scaling and clipping. Drawing happens between Begin, which sets the size and
 * fills the background, and End, after which the tests read the pixels.
 */
#include "engine/draw/painter.h"

#include <gmock/gmock.h>

namespace quintara::engine {

// Stands outside the unnamed namespace so that GoogleTest finds it through its argument. The casts
// print numbers, where the bare bytes would come out as characters.
void PrintTo(Pixel p, std::ostream* out) { *out << int{p.r} << ' ' << int{p.g} << ' ' << int{p.b} << ' ' << int{p.a}; }

namespace {

constexpr Color black{0, 0, 0, 1}, white{1, 1, 1, 1};

std::array<Vertex, 4> Square(float low, float high, Color color = white) {
    return {Vertex{{low, low}, color, {0, 0}}, Vertex{{low, high}, color, {0, 1}}, Vertex{{high, high}, color, {1, 1}},
            Vertex{{high, low}, color, {1, 0}}};
}

// Allows for rounding by one step and leaves out alpha, so the expected pixels need not give it.
MATCHER_P(IsAbout, expected, "") {
    const auto isNear = [](int a, int b) { return std::abs(a - b) <= 1; };
    return isNear(arg.r, expected.r) && isNear(arg.g, expected.g) && isNear(arg.b, expected.b);
}

TEST(Painter, BlendsPicturesWithTheColoursOfTheVertices) {
    const Picture solid(Bitmap(4, 4, {200, 100, 50, 255}));
    // The colours are already multiplied by alpha, so on grey 100 the red becomes 100 + 100 * (1 -
    // 0.5) = 150.
    const Picture half(Bitmap(4, 4, {100, 50, 25, 128}));  // the same, half transparent
    const Color dim{0.5f, 0.5f, 0.5f, 1};
    const struct {
        const Picture* picture;
        Color color;
        EBlendMode mode;
        Pixel onGrey;
    } cases[] = {
        {&solid, white, EBlendMode::Normal, {200, 100, 50}},
        {&solid, dim, EBlendMode::Normal, {100, 50, 25}},
        {&solid, white.WithAlpha(0.5f), EBlendMode::Normal, {150, 100, 75}},
        {&solid, white.WithAlpha(0), EBlendMode::Normal, {100, 100, 100}},
        {&half, white, EBlendMode::Normal, {150, 100, 75}},
        {nullptr, {1, 0, 0, 0.5f}, EBlendMode::Normal, {178, 50, 50}},
        {&solid, white, EBlendMode::Additive, {255, 200, 150}},
        {&half, white.WithAlpha(0.5f), EBlendMode::Additive, {150, 125, 113}},
    };
    Painter painter;
    for (const auto& c : cases) {
        painter.Begin(8, 8, {100 / 255.0f, 100 / 255.0f, 100 / 255.0f, 1});
        painter.DrawQuads(c.picture, Square(2, 6, c.color), c.mode);
        painter.End();
        EXPECT_THAT(painter.Pixels().At(2, 2), IsAbout(c.onGrey)) << "case " << &c - cases;
        EXPECT_THAT(painter.Pixels().At(5, 5), IsAbout(c.onGrey)) << "case " << &c - cases;
        // The square ends at 6, so pixel 5 is its last and pixel 6 still shows the background.
        EXPECT_THAT(painter.Pixels().At(6, 5), IsAbout(Pixel{100, 100, 100}));
    }
}

TEST(Painter, PutsTheOriginAtTheLowerLeft) {
    Bitmap corners(2, 2, {0, 0, 0, 255});
    corners.At(0, 0) = {255, 0, 0, 255};
    corners.At(1, 1) = {0, 0, 255, 255};
    const Picture picture(corners);
    Painter painter;
    painter.Begin(20, 10, black);
    painter.DrawQuads(&picture, Square(0, 2));
    painter.End();
    EXPECT_EQ(painter.Pixels().At(0, 0), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(painter.Pixels().At(1, 1), (Pixel{0, 0, 255, 255}));
    // Row counts from the top and At from the bottom, so row 9 of 10 is the lowest.
    EXPECT_EQ(painter.Pixels().Row(9)[0], (Pixel{255, 0, 0, 255}));
}

TEST(Painter, TrianglesThatMeetLeaveNoGapAndCoverNothingTwice) {
    const Color half = white.WithAlpha(0.5f);
    // The first point lies inside and the other five around it. The triangles below run partly
    // clockwise and partly the other way, and neither kind may be dropped.
    const std::vector<Vertex> fan{{{31.3f, 28.7f}, half, {}}, {{2.1f, 3.9f}, half, {}},   {{4.4f, 60.2f}, half, {}},
                                  {{35.5f, 63.1f}, half, {}}, {{61.7f, 55.5f}, half, {}}, {{58.8f, 1.3f}, half, {}}};
    // Two triangles that share an edge, which runs through the centres of pixels.
    const std::vector<Vertex> halves{{{0, 0}, half, {}},     {{64, 64}, half, {}},        {{0, 64}, half, {}},
                                     {{1e-5f, 0}, half, {}}, {{64, 63.99999f}, half, {}}, {{64, 0}, half, {}}};
    const struct {
        const std::vector<Vertex>& vertices;
        std::vector<int> indices;
    } cases[] = {{fan, {0, 1, 2, 0, 2, 3, 4, 3, 0, 0, 4, 5, 5, 1, 0}}, {halves, {0, 1, 2, 3, 4, 5}}};
    Painter painter;
    for (const auto& c : cases) {
        painter.Begin(64, 64, black);
        painter.Draw(nullptr, c.vertices, c.indices);
        painter.End();
        for (int y = 5; y < 54; ++y) {
            // One layer of half white on black gives 128. A gap would leave 0, and a pixel covered
            // twice would come to about 191.
            for (int x = 5; x < 58; ++x) ASSERT_EQ(painter.Pixels().At(x, y).r, 128) << x << ", " << y;
        }
    }
}

TEST(Painter, ScalesPicturesWithoutDarkEdgesAndWithoutFlicker) {
    // Only the four pixels in the middle are white. On a white ground, the blend towards their
    // empty neighbours must not show as a darker rim.
    Bitmap dot(8, 8);
    dot.At(3, 3) = dot.At(4, 3) = dot.At(3, 4) = dot.At(4, 4) = {255, 255, 255, 255};
    Bitmap checkered(64, 64, {0, 0, 0, 255});
    for (int i = 0; i < 64 * 64; ++i) {
        // The index runs on from the first row through the whole picture, which needs rows that
        // lie in memory without gaps. Adding i / 64 shifts the pattern by one in each row.
        if ((i + i / 64) % 2 == 0) checkered.Row(0)[i] = {255, 255, 255, 255};
    }
    Painter painter;
    painter.Begin(64, 64, white);
    const Picture large(dot), small(checkered);
    painter.DrawQuads(&large, Square(0, 61.5f));
    painter.End();
    for (int i = 0; i < 64 * 64; ++i) ASSERT_EQ(painter.Pixels().Row(0)[i], (Pixel{255, 255, 255, 255}));
    painter.Begin(64, 64, white);
    painter.DrawQuads(&small, Square(10, 17));
    painter.End();
    // About 9 by 9 squares of the board fall on one pixel, so each has to be near their average.
    // Picking single ones would give black or white.
    for (int i = 10; i < 17; ++i) EXPECT_NEAR(painter.Pixels().At(i, 12).r, 127, 3);
}

TEST(Painter, ClipAreasNarrowEachOther) {
    Painter painter;
    painter.Begin(10, 10, black);
    const auto draw = [&](Color color) { painter.DrawQuads(nullptr, Square(-5, 500, color)); };
    painter.PushClip({2, 2, 6, 6});
    draw({1, 0, 0, 1});
    // Width and height follow the corner, so the two areas share x from 5 to 7 and y from 2 to 4,
    // and only there it turns green.
    painter.PushClip({5, 0, 5, 5});
    draw({0, 1, 0, 1});
    painter.PushClip({0, 0, 2, 2});  // does not overlap the current clip
    draw(white);
    painter.PopClip();
    painter.PopClip();
    painter.PopClip();
    // Each of the three areas has been taken back, the one without overlap too, so a fourth call
    // has nothing left to remove.
    EXPECT_THROW(painter.PopClip(), Error);
    painter.End();
    const auto at = [&](int x, int y) { return painter.Pixels().At(x, y); };
    const Pixel none{0, 0, 0, 255}, red{255, 0, 0, 255}, green{0, 255, 0, 255};
    EXPECT_EQ((std::vector{at(1, 1), at(2, 2), at(4, 4), at(5, 4), at(7, 2), at(7, 5), at(8, 4)}),
              (std::vector{none, red, red, green, green, red, none}));
}

TEST(Painter, RefusesTrianglesWithoutVertices) {
    Painter painter;
    painter.Begin(4, 4, black);
    // With four vertices the indices go from 0 to 3, so 4 is the first one beyond them.
    EXPECT_THROW(painter.Draw(nullptr, Square(0, 4), std::vector{0, 1, 4}), OutOfRangeError);
    EXPECT_THROW(painter.Draw(nullptr, Square(0, 4), std::vector{0, 1, -1}), OutOfRangeError);
}

}
}
