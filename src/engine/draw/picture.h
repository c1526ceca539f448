#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/bitmap.h"
#include "engine/life.h"
#include "engine/math.h"

namespace quintara::engine {

// A picture as painters draw it. Each painter makes its own texture when it first meets the picture.
class Picture : public Living {
public:
    explicit Picture(Bitmap pixels, float pixelsPerUnit = 1);
    // An SVG that has this size at this scale. It is rasterized when its pixels are needed, unless they are given.
    Picture(std::string svgFile, float scale, PixelSize size, Bitmap pixels = {});

    int Width() const { return size.width; }
    int Height() const { return size.height; }
    float PixelsPerUnit() const { return perUnit; }
    const Bitmap& Pixels() const;  // throws if the SVG has vanished or changed its size since it was loaded
    void LeaveEmpty() const;       // makes its pixels transparent, so that `Pixels` no longer throws
    // If false, `Pixels` must rasterize the SVG first.
    bool HasPixels() const { return svgFile.empty() || pixels.Width() > 0; }
    void ReleasePixels() const;  // frees the pixels of an SVG after they were copied; it can be rasterized again

    // The picture at half its size, for drawing it much smaller than it is. Null once that makes no difference, and
    // for a picture that was written to.
    const Picture* Half() const;

    // Changes an area, given by its upper left corner counted from the top.
    void Write(int x, int y, const Bitmap& part);

    struct Change {
        int x, y, width, height;
    };
    const std::vector<Change>& Changes() const { return changes; }  // all so far: a painter remembers how many it knows

private:
    PixelSize size;
    mutable Bitmap pixels;
    std::string svgFile;  // empty when the pixels are not, or no longer, those of an SVG
    float perUnit;
    std::vector<Change> changes;
    mutable std::unique_ptr<Picture> half;
};

// Widths on the four sides.
struct Borders {
    float left = 0, bottom = 0, right = 0, top = 0;

    friend constexpr bool operator==(const Borders&, const Borders&) = default;
};

// An area of a picture, in pixels from its lower left corner.
struct Sprite {
    Sprite() = default;
    explicit Sprite(std::shared_ptr<const Picture> whole);
    Sprite(std::shared_ptr<const Picture> picture, Rect area, Vector2 pivot = {0.5f, 0.5f}, Borders borders = {})
        : picture(std::move(picture)),
          area(area),
          pivot(pivot),
          borders(borders) {}

    Rect Uv() const;  // the area as a share of the picture

    std::shared_ptr<const Picture> picture;
    Rect area;
    Vector2 pivot{0.5f, 0.5f};  // as a share of the area
    Borders borders;            // the parts that keep their size when the sprite is stretched
    Borders outset;             // the part of the borders that is drawn outside of the rectangle, such as a shadow
};

// The pictures of a world that come from files: each is loaded once and goes when its last user lets go of it.
class PictureCache {
public:
    // `scale` is the number of pixels per unit at which an SVG is rasterized.
    std::shared_ptr<const Picture> Load(const std::string& path, float scale = 1);

    // Delays rasterizing an SVG until its pixels are needed, because most pictures are never shown. A game in a window
    // turns this off for pictures that it loads on another thread, so that they are ready before they come into view.
    void SetDefersRasterizing(bool value) { defersRasterizing = value; }
    bool WouldDefer(const std::string& path) const;

    // For loading on another thread. `Find` returns a picture that is already loaded, or null. `Keep` makes a picture
    // of the loaded pixels, or returns the existing one if another caller was faster.
    std::shared_ptr<const Picture> Find(const std::string& path, float scale = 1) const;
    std::shared_ptr<const Picture> Keep(const std::string& path, float scale, Bitmap pixels);

private:
    std::shared_ptr<const Picture> Add(const std::string& path, float scale, std::shared_ptr<const Picture> picture);

    bool defersRasterizing = true;
    std::map<std::pair<std::string, float>, std::weak_ptr<const Picture>> pictures;
};

}
