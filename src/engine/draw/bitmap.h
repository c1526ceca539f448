#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/error.h"

namespace quintara::engine {

class PictureError : public Error {
public:
    using Error::Error;
};

// The colours are multiplied by alpha, so that transparent neighbours leave no dark edges when a picture is scaled.
struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    friend constexpr bool operator==(Pixel, Pixel) = default;
};

struct PixelSize {
    int width = 0, height = 0;

    friend constexpr bool operator==(PixelSize, PixelSize) = default;
};

// Pixels in memory, in rows from the top. Bitmaps share no state, so any thread may load one.
class Bitmap {
public:
    Bitmap() = default;
    Bitmap(int width, int height, Pixel fill = {}) : width(width), height(height), pixels(width * height, fill) {}

    // Reads PNG, JPEG or SVG. Only an SVG is scaled: it is drawn anew at that size.
    static Bitmap Load(const std::string& path, float scale = 1);
    // The size that `Load` would return, read from the start of an SVG without drawing it. Null for other files.
    static std::optional<PixelSize> SizeBeforeLoading(const std::string& path, float scale = 1);
    void SavePng(const std::string& path) const;

    int Width() const { return width; }
    int Height() const { return height; }
    Pixel* Row(int fromTop) { return pixels.data() + static_cast<std::size_t>(fromTop) * width; }
    const Pixel* Row(int fromTop) const { return pixels.data() + static_cast<std::size_t>(fromTop) * width; }

    // A pixel, counted from the lower left corner like all positions on the screen.
    Pixel& At(int x, int y) { return Row(height - 1 - y)[x]; }
    Pixel At(int x, int y) const { return Row(height - 1 - y)[x]; }

private:
    int width = 0, height = 0;
    std::vector<Pixel> pixels;
};

}
