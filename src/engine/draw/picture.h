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
    const Bitmap& Pixels() const;
    bool HasPixels() const { return svgFile.empty() || pixels.Width() > 0; }  // without them Pixels() takes its time
    void ReleasePixels() const;  // of an SVG, which can be rasterized again: for who has copied them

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
    Borders borders;            // what keeps its size when the rest is stretched
    Borders outset;             // what lies around the rectangle that shows it, as a shadow does; part of the borders
};

// The pictures of a world that come from files: each is loaded once and goes when its last user lets go of it.
class PictureCache {
public:
    // An SVG is drawn at the scale, and has as many more pixels per unit.
    std::shared_ptr<const Picture> Load(const std::string& path, float scale = 1);

    // Rasterizing an SVG waits until its pixels are needed, as most pictures are never seen. A game in a window turns
    // that off for those that it loads on another thread: they are ready before they come into view.
    void SetDefersRasterizing(bool value) { defersRasterizing = value; }
    bool WouldDefer(const std::string& path) const;

    // For loading elsewhere: what is here already, or null; and what takes the pixels and returns the picture that all
    // share, which is an earlier one if somebody was faster.
    std::shared_ptr<const Picture> Find(const std::string& path, float scale = 1) const;
    std::shared_ptr<const Picture> Keep(const std::string& path, float scale, Bitmap pixels);

private:
    std::shared_ptr<const Picture> Add(const std::string& path, float scale, std::shared_ptr<const Picture> picture);

    bool defersRasterizing = true;
    std::map<std::pair<std::string, float>, std::weak_ptr<const Picture>> pictures;
};

}
