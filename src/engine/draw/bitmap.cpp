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

struct SvgSize {
    int width = 0, height = 0;
};

// The library tells the size of an SVG only by drawing it, which is slow for a large one. Ours state it at their start.
SvgSize SizeOfSvg(const std::string& path) {
    SvgSize size;
    char start[128] = {};
    std::ifstream(path).read(start, sizeof start - 1);
    char end = 0;
    const int found =
        std::sscanf(start, R"(<svg xmlns="%*[^"]" width="%5d" height="%5d%c)", &size.width, &size.height, &end);
    if (found == 3 && end == '"' && size.width > 0 && size.height > 0) return size;
    const Surface drawn(IMG_Load(path.c_str()));
    return drawn ? SvgSize{drawn->w, drawn->h} : SvgSize();
}

Surface LoadSurface(const std::string& path, float scale) {
    static const int ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // two threads must not do it at once
    static_cast<void>(ready);
    if (scale == 1 || !path.ends_with(".svg")) return Surface(IMG_Load(path.c_str()));
    const SvgSize size = SizeOfSvg(path);
    if (size.width == 0) return nullptr;
    const auto scaled = [&](int side) {
        return static_cast<int>(std::clamp(std::round(side * scale), 1.0f, static_cast<float>(largestSide)));
    };
    SDL_RWops* file = SDL_RWFromFile(path.c_str(), "rb");
    if (!file) return nullptr;
    Surface drawn(IMG_LoadSizedSVG_RW(file, scaled(size.width), scaled(size.height)));
    SDL_RWclose(file);
    if (!drawn) return nullptr;
    // The drawing keeps its shape. A last row or column that it covers only in part would let shine through what is
    // behind the picture.
    const float kept = std::min(static_cast<float>(drawn->w) / size.width, static_cast<float>(drawn->h) / size.height);
    drawn->w = std::max(1, static_cast<int>(size.width * kept + 0.01f));
    drawn->h = std::max(1, static_cast<int>(size.height * kept + 0.01f));
    return drawn;
}

std::uint8_t Multiply(std::uint8_t color, std::uint8_t alpha) { return (color * alpha + 127) / 255; }
std::uint8_t Divide(std::uint8_t color, std::uint8_t alpha) { return std::min(255, (color * 255 + alpha / 2) / alpha); }

}

Bitmap Bitmap::Load(const std::string& path, float scale) {
    const Surface loaded = LoadSurface(path, scale);
    const Surface surface(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!surface) throw PictureError("Cannot load the picture '" + path + "': " + SDL_GetError());
    Bitmap result(surface->w, surface->h);
    for (int y = 0; y < result.height; ++y) {
        const auto* from = reinterpret_cast<const Pixel*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
        std::transform(from, from + result.width, result.Row(y), [](Pixel p) {
            return Pixel{Multiply(p.r, p.a), Multiply(p.g, p.a), Multiply(p.b, p.a), p.a};
        });
    }
    return result;
}

void Bitmap::SavePng(const std::string& path) const {
    std::vector<Pixel> plain = pixels;
    for (Pixel& p : plain) {
        if (p.a != 0) p = {Divide(p.r, p.a), Divide(p.g, p.a), Divide(p.b, p.a), p.a};
    }
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32));
    if (!surface || IMG_SavePNG(surface.get(), path.c_str()) != 0) {
        throw PictureError("Cannot save the picture '" + path + "': " + SDL_GetError());
    }
}

}
