/*
 * Loads pictures through SDL into bitmaps whose colours are multiplied by their alpha, and saves
 * them as PNG with plain colours. An SVG can be drawn at a scale, and its size is taken from its
 * first line or, failing that, from a trial drawing. Loading and asking for the size beforehand
 * share one calculation of the covered size, so they must be changed together. Failures to load or
 * save throw a PictureError.
 */
#include "engine/draw/bitmap.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <memory>

namespace quintara::engine {

namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

constexpr int largestSide = 16384;

// The library can only tell the size of an SVG by drawing it, which is slow for a large one. Our own files state it in
// their first line.
std::optional<PixelSize> StatedSize(const std::string& path) {
    PixelSize size;
    // Filled with zeros and read one short, so the text ends with a zero even if the file is short
    // or cannot be opened.
    char start[128] = {};
    std::ifstream(path).read(start, sizeof start - 1);
    char end = 0;
    // The last character must be the closing quote. With height="50px" it is 'p', so the size
    // counts as not stated; a number of six digits fails in the same way.
    const int found =
        std::sscanf(start, R"(<svg xmlns="%*[^"]" width="%5d" height="%5d%c)", &size.width, &size.height, &end);
    if (found == 3 && end == '"' && size.width > 0 && size.height > 0) return size;
    return std::nullopt;
}

// A size of 0 by 0 means that the drawing could not be loaded.
PixelSize SizeOfSvg(const std::string& path) {
    if (const auto stated = StatedSize(path)) return *stated;
    const Surface drawn(IMG_Load(path.c_str()));
    return drawn ? PixelSize{drawn->w, drawn->h} : PixelSize();
}

PixelSize Scaled(PixelSize size, float scale) {
    const auto scaled = [&](int side) {
        // A side never rounds down to nothing: 3 at a scale of 0.1 gives 1.
        return static_cast<int>(std::clamp(std::round(side * scale), 1.0f, static_cast<float>(largestSide)));
    };
    return {scaled(size.width), scaled(size.height)};
}

// The smaller ratio wins, so that both sides fit. The drawing must not have a side of 0.
float ScaleToFit(PixelSize drawing, PixelSize room) {
    return std::min(static_cast<float>(room.width) / drawing.width, static_cast<float>(room.height) / drawing.height);
}

// The library keeps the proportions of a drawing and rounds its sides up. A last row or column that is only partly
// covered would be transparent, so it is left out.
PixelSize CoveredSize(PixelSize drawing, float scale) {
    // A drawing of 100 by 30 at 0.25 gets room for 25 by 8 and fits at 0.25. Its height of 7.5 is
    // rounded up to 8, but only 7 rows are fully covered, so the result is 25 by 7.
    const float fit = ScaleToFit(drawing, Scaled(drawing, scale));
    const auto roundedUp = [&](int side) { return static_cast<int>(std::ceil(side * fit)); };
    const float kept = ScaleToFit(drawing, {roundedUp(drawing.width), roundedUp(drawing.height)});
    // The small addition keeps a side such as 24.9999, caused by float rounding, from losing a
    // whole pixel.
    const auto covered = [&](int side) { return std::max(1, static_cast<int>(side * kept + 0.01f)); };
    return {covered(drawing.width), covered(drawing.height)};
}

Surface LoadSurface(const std::string& path, float scale) {
    static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // two threads must not do it at once
    static_cast<void>(ready);
    // The scale affects only SVG files; others load at their own size.
    if (scale == 1 || !path.ends_with(".svg")) return Surface(IMG_Load(path.c_str()));
    const PixelSize size = SizeOfSvg(path);
    if (size.width == 0) return nullptr;
    SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
    if (!file) return nullptr;
    const PixelSize room = Scaled(size, scale), covered = CoveredSize(size, scale);
    Surface drawn(IMG_LoadSizedSVG_RW(file, room.width, room.height));
    SDL_RWclose(file);
    if (!drawn) return nullptr;
    // Crops without moving pixels. The pitch stays the same, so the rows are still found.
    drawn->w = std::min(drawn->w, covered.width);
    drawn->h = std::min(drawn->h, covered.height);
    return drawn;
}

// Rounds to the nearest value: 200 at alpha 128 gives 100.
std::uint8_t Multiply(std::uint8_t color, std::uint8_t alpha) { return (color * alpha + 127) / 255; }
// The alpha must not be 0. Rounding can lose a little: 100 at alpha 128 gives 199, not 200. The
// limit catches colours above their alpha.
std::uint8_t Divide(std::uint8_t color, std::uint8_t alpha) { return std::min(255, (color * 255 + alpha / 2) / alpha); }

}

Bitmap Bitmap::Load(const std::string& path, float scale) {
    const Surface loaded = LoadSurface(path, scale);
    // The conversion gives the bytes the order r, g, b, a, whatever the file used. A failed load
    // stays null, so one check covers both steps.
    const Surface surface(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!surface) throw PictureError("Cannot load the picture '" + path + "': " + SDL_GetError());
    Bitmap result(surface->w, surface->h);
    for (int y = 0; y < result.height; ++y) {
        // Rows are a pitch apart in bytes, which can be more than the width needs.
        const auto* from = reinterpret_cast<const Pixel*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
        std::transform(from, from + result.width, result.Row(y), [](Pixel p) {
            return Pixel{Multiply(p.r, p.a), Multiply(p.g, p.a), Multiply(p.b, p.a), p.a};
        });
    }
    return result;
}

std::optional<PixelSize> Bitmap::SizeBeforeLoading(const std::string& path, float scale) {
    const auto stated = path.ends_with(".svg") ? StatedSize(path) : std::nullopt;
    if (!stated || scale == 1) return stated;
    return CoveredSize(*stated, scale);
}

void Bitmap::SavePng(const std::string& path) const {
    // A copy, because the bitmap itself must keep its multiplied colours.
    std::vector<Pixel> plain = pixels;
    for (Pixel& p : plain) {
        // Fully transparent pixels stay as they are, which avoids a division by zero.
        if (p.a != 0) p = {Divide(p.r, p.a), Divide(p.g, p.a), Divide(p.b, p.a), p.a};
    }
    // The surface borrows these pixels and does not free them, so `plain` must outlive it.
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0) {
        throw PictureError("Cannot save the picture '" + path + "': " + SDL_GetError());
    }
}

}
