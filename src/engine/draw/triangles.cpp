/*
 * Fills triangles on the processor, blending them over the target bitmap. DrawTriangles takes one
 * Patch after another off the index list, and the patch turns corner values into linear slopes and
 * finds the span of pixels that a row covers. Sampler and Gradient follow those slopes along the
 * row: Start sets them to a column, then Next gives the value for the current pixel and steps on,
 * so it must be called exactly once per pixel. The picture's colour times the tint then goes to
 * Blend.
 */
#include "engine/draw/triangles.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <limits>
#include <utility>

namespace quintara::engine {

namespace {

// The channels of two neighbouring pixels, widened to 16 bits for multiplication. The compiler supports such vectors on
// every processor, but only some ways to fill them are fast.
using Channels = std::int16_t __attribute__((vector_size(16)));
using Products = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(16)));

// Puts a zero byte behind each channel, which makes a 16-bit number whose low byte comes first.
// The first pixel fills lanes 0 to 3, the second lanes 4 to 7.
[[gnu::always_inline]] inline Channels Widen(std::uint64_t pixels) {
    using Halves = std::uint64_t __attribute__((vector_size(16)));
    return (Channels)__builtin_shufflevector((Bytes)Halves{pixels, 0}, Bytes{}, 0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5,
                                             21, 6, 22, 7, 23);
}
Channels Read(const Pixel* one) { return Widen(std::bit_cast<std::uint32_t>(*one)); }
// Reads eight bytes, so the pixel to the right must exist too.
Channels ReadTwo(const Pixel* first) {
    std::uint64_t pixels;
    std::memcpy(&pixels, first, sizeof pixels);
    return Widen(pixels);
}
// Keeps the low byte of each lane, so the channels must already be at most 255. Only the first
// pixel is stored.
[[gnu::always_inline]] inline void Write(Pixel* one, Channels color) {
    const auto bytes = (Bytes)color;
    const Bytes narrow =
        __builtin_shufflevector(bytes, bytes, 0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30);
    std::memcpy(static_cast<void*>(one), &narrow, sizeof *one);
}
Channels Second(Channels two) { return __builtin_shufflevector(two, two, 4, 5, 6, 7, 4, 5, 6, 7); }

Channels Even(std::int16_t value) { return Channels{} + value; }

// Factors of a colour go from 0 to 256, those between two pixels from 0 to 128.
std::int16_t Share(unsigned channel) { return channel + (channel >> 7); }
// The products are unsigned because 255 * 256 + 128 = 65408 would not fit a signed lane. Shifted
// by 8 that gives 255 again, so a factor of 256 leaves a colour unchanged.
Channels Scale(Channels color, Channels shares) { return (Channels)(((Products)color * (Products)shares + 128) >> 8); }
// The largest product, 255 * 128 = 32640, just fits a signed lane. From 200 to 100 with a share of
// 32 the change is -3200 >> 7 = -25, which gives 175.
Channels Mix(Channels a, Channels b, std::int16_t shareOfB) { return a + ((b - a) * Even(shareOfB) >> 7); }

[[gnu::always_inline]] inline void Blend(Pixel* target, Channels color) {
    // The target keeps 256 minus the factor of alpha: nothing under alpha 255, all of it under
    // alpha 0.
    const Channels alpha = __builtin_shufflevector(color, color, 3, 3, 3, 3, 7, 7, 7, 7);
    const Channels sum = color + Scale(Read(target), 256 - alpha - (alpha >> 7));
    // A colour may be brighter than its alpha: 200 with alpha 0 over 100 makes 300, of which Write
    // would keep only the low byte. So each lane stops at 255.
    Write(target, sum < 255 ? sum : Even(255));
}

// A value that changes linearly over a triangle.
struct Slope {
    double origin = 0, perX = 0, perY = 0;

    double At(double x, double y) const { return origin + perX * x + perY * y; }
};

// A triangle, or two that form a parallelogram whose values all change linearly. Most of what a game draws are such
// pairs.
class Patch {
public:
    // Takes one triangle or two from the front of the list.
    Patch(std::span<const SDL_Vertex> vertices, std::span<const int>& indices)
        : corners{&vertices[indices[0]], &vertices[indices[1]], &vertices[indices[2]]} {
        const auto [a, b, c, unused] = corners;
        area = Cross(b->position.x - a->position.x, b->position.y - a->position.y, c->position.x - a->position.x,
                     c->position.y - a->position.y);
        // The second triangle must name its corners as a, c, d after a, b, c, so that the four go
        // round the outline in order. Other pairs are drawn as two patches.
        if (indices.size() >= 6 && indices[3] == indices[0] && indices[4] == indices[2]) {
            corners[3] = &vertices[indices[5]];
            if (IsParallelogram()) count = 4;
        }
        // The caller's list moves on even if the patch turns out to be empty, which lets its loop
        // end.
        indices = indices.subspan(count == 4 ? 6 : 3);
    }

    // Must be checked before Follow, which divides by the area. A corner at infinity or at NaN
    // also shows up here, as an area that is not finite.
    bool IsEmpty() const { return area == 0 || !std::isfinite(area); }
    bool HasOneColor() const {
        const auto color = [&](int i) { return std::bit_cast<std::uint32_t>(corners[i]->color); };
        return color(0) == color(1) && color(0) == color(2) && (count == 3 || color(0) == color(3));
    }
    SDL_Color FirstColor() const { return corners[0]->color; }

    // Lays a plane through the first three corners by Cramer's rule. With values 0, 5, 0 at (0,
    // 0), (10, 0), (0, 10) the area is 100 and perX is 5 * 10 / 100 = 0.5. A fourth corner needs
    // no look, since the constructor accepts it only if it fits the same plane within a small
    // tolerance.
    template<class F> Slope Follow(F value) const {
        const auto [a, b, c, unused] = corners;
        const double atA = value(*a), toB = value(*b) - atA, toC = value(*c) - atA;
        Slope slope;
        slope.perX = Cross(toB, b->position.y - a->position.y, toC, c->position.y - a->position.y) / area;
        slope.perY = Cross(b->position.x - a->position.x, toB, c->position.x - a->position.x, toC) / area;
        slope.origin = atA - slope.perX * a->position.x - slope.perY * a->position.y;
        return slope;
    }

    // Calls `draw(row, first, from, to)` for each row in one of the areas. `first` is the row's first pixel within the
    // clip, `from` and `to` limit its part in the area. A pixel belongs to the patch if its centre lies inside.
    // Neighbours compute their common edge in the same way, so they neither overlap nor leave a gap.
    template<class F> void ForRows(const SDL_Rect& clip, std::span<const SDL_Rect> areas, F draw) const {
        const auto [low, high] = std::ranges::minmax(Corners(), {}, [](const auto* c) { return c->position.x; });
        const auto [top, bottom] = std::ranges::minmax(Corners(), {}, [](const auto* c) { return c->position.y; });
        for (const SDL_Rect& area : areas) {
            SDL_Rect part;
            if (!SDL_IntersectRect(&clip, &area, &part)) continue;
            if (low->position.x >= part.x + part.w || high->position.x <= part.x) continue;
            const int end = FirstCentre(bottom->position.y, part.y, part.y + part.h);
            for (int row = FirstCentre(top->position.y, part.y, part.y + part.h); row < end; ++row) {
                const auto [left, right] = EdgesAt(row + 0.5);
                // Counted from the clip rather than from the area, so that tint and picture start
                // from the same place whichever area is being drawn.
                const int first = FirstCentre(left, clip.x, clip.x + clip.w);
                const int from = std::max(first, part.x), to = FirstCentre(right, part.x, part.x + part.w);
                if (from < to) draw(row, first, from, to);
            }
        }
    }

private:
    std::span<const SDL_Vertex* const> Corners() const { return std::span(corners).first(count); }

    std::pair<double, double> EdgesAt(double y) const {
        double left = std::numeric_limits<double>::infinity(), right = -left;
        for (int i = 0; i < count; ++i) {
            SDL_FPoint from = corners[i]->position, to = corners[i + 1 < count ? i + 1 : 0]->position;
            // Patches on both sides of an edge may run along it in opposite directions. Sorting
            // the ends gives both the same calculation and so the same x.
            if (from.y > to.y) std::swap(from, to);
            // The lower end is excluded, so a corner between two descending edges counts for one
            // of them only. Level edges are skipped as well, which keeps the divisor below from
            // being zero.
            if (y < from.y || y >= to.y) continue;
            const double x = from.x + (y - from.y) * (double{to.x} - from.x) / (double{to.y} - from.y);
            left = std::min(left, x);
            right = std::max(right, x);
        }
        return {left, right};
    }

    static double Cross(double ax, double ay, double bx, double by) { return ax * by - ay * bx; }
    // Rounds edge - 0.5 up: an edge at 2.5 gives pixel 2, whose centre lies on it, and one at 2.6
    // gives pixel 3. Clamping comes before the conversion, because a distant edge might not fit an
    // int.
    static int FirstCentre(double edge, int low, int high) {
        const double place = std::clamp<double>(edge - 0.5, low, high);
        const int whole = static_cast<int>(place);
        return whole + (whole < place);
    }

    // In a parallelogram a + c equals b + d. The same must hold for texture coordinates and
    // colours, or the plane through a, b and c would miss d. Colours may be off by 1 because they
    // are whole numbers.
    bool IsParallelogram() const {
        const auto isEven = [](float a, float b, float c, float d, float tolerance) {
            return std::abs(a + c - b - d) <= tolerance;
        };
        const auto [a, b, c, d] = corners;
        const auto isEvenIn = [&](SDL_FPoint SDL_Vertex::*point, float tolerance) {
            const SDL_FPoint p = a->*point, q = b->*point, r = c->*point, s = d->*point;
            return isEven(p.x, q.x, r.x, s.x, tolerance) && isEven(p.y, q.y, r.y, s.y, tolerance);
        };
        const auto isEvenColor = [&](std::uint8_t SDL_Color::*channel) {
            return isEven(a->color.*channel, b->color.*channel, c->color.*channel, d->color.*channel, 1);
        };
        return isEvenIn(&SDL_Vertex::position, 0.01f) && isEvenIn(&SDL_Vertex::tex_coord, 1e-5f) &&
               isEvenColor(&SDL_Color::r) && isEvenColor(&SDL_Color::g) && isEvenColor(&SDL_Color::b) &&
               isEvenColor(&SDL_Color::a);
    }

    // These point into the caller's vertices, which must outlive the patch. The fourth counts only
    // if `count` is 4.
    std::array<const SDL_Vertex*, 4> corners;
    int count = 3;
    // Twice the area of the first triangle, negative for one direction of turning. Follow needs
    // the sign to get its slopes right.
    double area;
};

// Reads the pixels of a picture along a row of the screen. Positions are in 1/65536 pixel.
class Sampler {
public:
    // Texture coordinates are scaled to picture pixels, so the steps say how far to move in the
    // picture per pixel of the screen.
    Sampler(const Bitmap& picture, const Patch& patch)
        : picture(picture),
          u(patch.Follow([&](const SDL_Vertex& v) { return v.tex_coord.x * double(picture.Width()); })),
          v(patch.Follow([&](const SDL_Vertex& v) { return v.tex_coord.y * double(picture.Height()); })),
          stepX(Fixed(u.perX)),
          stepY(Fixed(v.perX)) {}

    // Starts at the first pixel of the row and goes on to `column`, so that rounding does not depend on where the
    // drawing begins.
    void Start(int row, int first, int column) {
        constexpr double rounding = 1 / 256.0;  // half of the finest step that is told apart
        // Subtracting 0.5 makes whole positions mean pixel centres. A picture drawn at its own
        // size from column 0 gives 0.5 - 0.5 + 1/256 there, or 256 in fixed point, which is column
        // 0 with a share of 0.
        x = Fixed(u.At(first + 0.5, row + 0.5) - 0.5 + rounding) + (column - first) * stepX;
        y = Fixed(v.At(first + 0.5, row + 0.5) - 0.5 + rounding) + (column - first) * stepY;
    }

    // Whether all four pixels around the position `steps` ahead belong to the picture.
    bool IsInside(int steps) const {
        // The last column and row do not count as inside, because the neighbour to the right or
        // below is read as well.
        const auto isWithin = [](std::int64_t place, int size) { return place >= 0 && place >> 16 < size - 1; };
        return isWithin(x + steps * stepX, picture.Width()) && isWithin(y + steps * stepY, picture.Height());
    }

    template<bool isInside> [[gnu::always_inline]] Channels Next() {
        const std::int64_t column = x >> 16, row = y >> 16;
        // Takes seven bits after the point. Position 2.25 is 147456, so the column is 2 and the
        // share is 147456 >> 9 & 127 = 32 of 128.
        const std::int16_t shareX = x >> 9 & 127, shareY = y >> 9 & 127;
        x += stepX;
        y += stepY;
        if constexpr (isInside) {
            // Relies on IsInside for this position, and on rows that follow each other in memory
            // without padding.
            const Pixel* const upper = picture.Row(row) + column;
            const Channels both = Mix(ReadTwo(upper), ReadTwo(upper + picture.Width()), shareY);
            return Mix(both, Second(both), shareX);
        }
        // Clamping repeats the border pixels outwards. Columns are mixed before rows, as in the
        // branch above, so that both round alike.
        const auto mixColumn = [&](std::int64_t at) {
            const auto read = [&](std::int64_t line) {
                return Read(picture.Row(std::clamp<std::int64_t>(line, 0, picture.Height() - 1)) +
                            std::clamp<std::int64_t>(at, 0, picture.Width() - 1));
            };
            return Mix(read(row), read(row + 1), shareY);
        };
        return Mix(mixColumn(column), mixColumn(column + 1), shareX);
    }

private:
    // The limit keeps the scaled number well within 64 bits.
    static std::int64_t Fixed(double value) { return static_cast<std::int64_t>(std::clamp(value, -1e9, 1e9) * 65536); }

    const Bitmap& picture;
    Slope u, v;
    // The steps are initialised from `u` and `v`, so they must be declared after them.
    std::int64_t stepX, stepY, x = 0, y = 0;
};

// Interpolates the colours along a row.
class Gradient {
public:
    Gradient(const Patch& patch) {
        const std::uint8_t SDL_Color::*const channels[] = {&SDL_Color::r, &SDL_Color::g, &SDL_Color::b, &SDL_Color::a};
        for (int i = 0; i < 4; ++i) {
            slopes[i] = patch.Follow([&](const SDL_Vertex& v) { return Share(v.color.*channels[i]) * 65536.0; });
            // With steps no larger than `full`, a value plus a step still fits an int.
            steps[i] = static_cast<int>(std::clamp<double>(slopes[i].perX, -full, full));
        }
    }

    void Start(int row, int first, int column) {
        for (int i = 0; i < 4; ++i) {
            const double value = slopes[i].At(first + 0.5, row + 0.5) + 0x8000;  // rounds instead of truncating
            const double way = static_cast<double>(steps[i]) * (column - first);
            // Gives the same as calling Next for each pixel from `first` up to `column`, since a
            // value that reaches a limit stays there.
            values[i] = static_cast<int>(std::clamp<double>(std::clamp<double>(value, 0, full) + way, 0, full));
        }
    }

    Channels Next() {
        const auto share = [&](int i) { return static_cast<std::int16_t>(values[i] >> 16); };
        const Channels color{share(0), share(1), share(2), share(3)};
        // Scale needs factors of at most 256: 255 * 257 + 128 = 65663 would overflow its 16 bits.
        for (int i = 0; i < 4; ++i) values[i] = std::clamp(values[i] + steps[i], 0, full);
        return color;
    }

private:
    static constexpr int full = 256 << 16;

    Slope slopes[4];
    int values[4], steps[4];
};

}

// The clip must lie within the target, as rows and columns are taken from it directly. One or two
// indices left over at the end are ignored.
void DrawTriangles(Bitmap& target, const SDL_Rect& clip, std::span<const SDL_Rect> areas, const Bitmap* picture,
                   std::span<const SDL_Vertex> vertices, std::span<const int> indices) {
    // Gives the sampler something to refer to. Its pixels are not read, because without a picture
    // each row is filled before the sampler would start.
    static const Bitmap none(1, 1);
    while (indices.size() >= 3) {
        const Patch patch(vertices, indices);
        if (patch.IsEmpty()) continue;
        Sampler sampler(picture ? *picture : none, patch);
        // Compiled once for each kind of tint, so a patch of one colour does no gradient work per
        // pixel.
        const auto draw = [&](auto startTint, auto tint) {
            patch.ForRows(clip, areas, [&](int row, int first, int from, int to) {
                startTint(row, first, from);
                Pixel* at = target.Row(row) + from;
                // `at` is shared between the calls, so each fill goes on where the previous one
                // stopped.
                const auto fill = [&](int count, auto read) {
                    for (Pixel* const end = at + count; at != end; ++at) Blend(at, Scale(read(), tint()));
                };
                const int count = to - from;
                // White times the tint is the tint itself.
                if (!picture) return fill(count, [] { return Even(255); });
                sampler.Start(row, first, from);
                // Positions move in a straight line, so the inside pixels form one run. If 2 to 7
                // of 10 pixels are inside, begin becomes 2 and end 8, and the fills take 2, 6 and
                // 2 pixels.
                int begin = 0, end = count;  // the pixels between them need no bounds check
                while (begin < end && !sampler.IsInside(begin)) ++begin;
                while (begin < end && !sampler.IsInside(end - 1)) --end;
                fill(begin, [&] { return sampler.Next<false>(); });
                fill(end - begin, [&] { return sampler.Next<true>(); });
                fill(count - end, [&] { return sampler.Next<false>(); });
            });
        };
        if (patch.HasOneColor()) {
            const auto [r, g, b, a] = patch.FirstColor();
            const Channels tint{Share(r), Share(g), Share(b), Share(a)};
            draw([](int, int, int) {}, [tint] { return tint; });
        } else {
            Gradient gradient(patch);
            draw([&](int row, int first, int from) { gradient.Start(row, first, from); },
                 [&] { return gradient.Next(); });
        }
    }
}

}
