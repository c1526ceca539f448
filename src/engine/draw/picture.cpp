/*
 * Holds pictures as bitmaps and shares those that come from files. An SVG can exist with only its
 * size: `Pixels` rasterizes it when first asked, `ReleasePixels` drops the result, and the next
 * `Pixels` makes it again. `Half` builds a chain of smaller pictures, each owned by the larger
 * one, and `Write` turns an SVG into plain pixels for good. The cache keeps weak pointers, so a
 * picture lives only as long as its users hold it.
 */
#include "engine/draw/picture.h"

#include <algorithm>

#include "engine/draw/triangles.h"

namespace quintara::engine {

// `size` is declared before the member `pixels`, so it is read from the parameter before that is
// moved from.
Picture::Picture(Bitmap pixels, float pixelsPerUnit)
    : size{pixels.Width(), pixels.Height()},
      pixels(std::move(pixels)),
      perUnit(pixelsPerUnit) {}

Picture::Picture(std::string svgFile, float scale, PixelSize size, Bitmap pixels)
    : size(size),
      pixels(std::move(pixels)),
      svgFile(std::move(svgFile)),
      perUnit(scale) {}

const Bitmap& Picture::Pixels() const {
    if (HasPixels()) return pixels;
    Bitmap loaded = Bitmap::Load(svgFile, perUnit);
    // Everything else relies on the size given at construction, so a bitmap of another size is
    // refused. `pixels` stays empty then, and the next call tries again.
    if (PixelSize{loaded.Width(), loaded.Height()} != size) {
        throw PictureError("The picture '" + svgFile + "' does not have the size that it stated");
    }
    return pixels = std::move(loaded);
}

void Picture::LeaveEmpty() const { pixels = Bitmap(size.width, size.height); }

void Picture::ReleasePixels() const {
    // Without a file, the pixels could not be made again, so they are kept.
    if (!svgFile.empty()) pixels = {};
}

static Bitmap Shrunk(const Bitmap& pixels, PixelSize size) {
    Bitmap smaller(size.width, size.height);
    const float right = smaller.Width(), bottom = smaller.Height();
    const SDL_Color white{255, 255, 255, 255};
    const SDL_Vertex corners[] = {{{0, 0}, white, {0, 0}},
                                  {{right, 0}, white, {1, 0}},
                                  {{right, bottom}, white, {1, 1}},
                                  {{0, bottom}, white, {0, 1}}};
    // Two triangles that share a diagonal stretch the whole picture over the smaller bitmap.
    const int indices[] = {0, 1, 2, 0, 2, 3};
    const SDL_Rect whole{0, 0, smaller.Width(), smaller.Height()};
    DrawTriangles(smaller, whole, std::span(&whole, 1), &pixels, corners, indices);
    return smaller;
}

// An SVG that nobody has needed at its full size is rasterized only at the smaller one.
const Picture* Picture::Half() const {
    // A picture of 16 by 16 has halves of 8 and 4 pixels, and the last one has none. The check for
    // changes comes before the stored half, which would still show the old content after a
    // `Write`.
    if (std::min(Width(), Height()) < 8 || !changes.empty()) return nullptr;
    if (half) return half.get();
    const float scale = perUnit / 2;
    const auto halfSize =
        svgFile.empty() ? PixelSize{Width() / 2, Height() / 2} : Bitmap::SizeBeforeLoading(svgFile, scale);
    if (!halfSize) return nullptr;  // the file has changed since the picture was loaded
    half = std::make_unique<Picture>(svgFile, scale, *halfSize, HasPixels() ? Shrunk(pixels, *halfSize) : Bitmap());
    // This has to follow `Shrunk`, which reads the full pixels. A reference from an earlier call
    // of `Pixels` sees an empty bitmap afterwards.
    ReleasePixels();
    return half.get();
}

void Picture::Write(int x, int y, const Bitmap& part) {
    if (x < 0 || y < 0 || x + part.Width() > Width() || y + part.Height() > Height()) {
        throw OutOfRangeError("The part lies outside of the picture");
    }
    // Rasterizes an SVG while its file name is still known. Once the name is cleared, the pixels
    // can be neither released nor loaded again, so the written part is not lost.
    Pixels();
    svgFile.clear();
    for (int row = 0; row < part.Height(); ++row) {
        std::copy_n(part.Row(row), part.Width(), pixels.Row(y + row) + x);
    }
    changes.push_back({x, y, part.Width(), part.Height()});
}

Sprite::Sprite(std::shared_ptr<const Picture> whole) : picture(std::move(whole)) {
    if (picture) area = {0, 0, static_cast<float>(picture->Width()), static_cast<float>(picture->Height())};
}

Rect Sprite::Uv() const {
    if (!picture) return {0, 0, 1, 1};
    const float width = picture->Width(), height = picture->Height();
    // An area at x = 20 with a width of 40, in a picture 80 pixels wide, gives 0.25 and 0.5.
    return {area.x / width, area.y / height, area.width / width, area.height / height};
}

std::shared_ptr<const Picture> PictureCache::Load(const std::string& path, float scale) {
    if (auto found = Find(path, scale)) return found;
    if (const auto size = Bitmap::SizeBeforeLoading(path, scale)) {
        return Add(path, scale, std::make_shared<const Picture>(path, scale, *size));
    }
    return Keep(path, scale, Bitmap::Load(path, scale));
}

bool PictureCache::WouldDefer(const std::string& path) const {
    return defersRasterizing && Bitmap::SizeBeforeLoading(path);
}

std::shared_ptr<const Picture> PictureCache::Find(const std::string& path, float scale) const {
    const auto found = pictures.find({path, scale});
    // An entry may outlive its picture; `lock` then returns null, as if the path had never been
    // loaded.
    return found == pictures.end() ? nullptr : found->second.lock();
}

std::shared_ptr<const Picture> PictureCache::Keep(const std::string& path, float scale, Bitmap pixels) {
    if (auto found = Find(path, scale)) return found;
    if (const auto size = Bitmap::SizeBeforeLoading(path, scale)) {
        return Add(path, scale, std::make_shared<const Picture>(path, scale, *size, std::move(pixels)));
    }
    // Without a size known in advance, the picture is made of plain pixels. Only an SVG was
    // rasterized at the scale, so other files count as one pixel per unit.
    return Add(path, scale, std::make_shared<const Picture>(std::move(pixels), path.ends_with(".svg") ? scale : 1));
}

std::shared_ptr<const Picture> PictureCache::Add(const std::string& path, float scale,
                                                 std::shared_ptr<const Picture> picture) {
    // Removes the entries of pictures that are gone, so that the map does not grow with every file
    // ever loaded.
    std::erase_if(pictures, [](const auto& entry) { return entry.second.expired(); });
    pictures[{path, scale}] = picture;
    return picture;
}

}
