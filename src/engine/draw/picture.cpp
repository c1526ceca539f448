#include "engine/draw/picture.h"

#include <algorithm>

#include "engine/draw/triangles.h"

namespace quintara::engine {

const Picture* Picture::Half() const {
    if (std::min(Width(), Height()) < 8 || !changes.empty()) return nullptr;
    if (!half) {
        Bitmap smaller(Width() / 2, Height() / 2);
        const float right = smaller.Width(), bottom = smaller.Height();
        const SDL_Color white{255, 255, 255, 255};
        const SDL_Vertex corners[] = {{{0, 0}, white, {0, 0}},
                                      {{right, 0}, white, {1, 0}},
                                      {{right, bottom}, white, {1, 1}},
                                      {{0, bottom}, white, {0, 1}}};
        const int indices[] = {0, 1, 2, 0, 2, 3};
        DrawTriangles(smaller, {0, 0, smaller.Width(), smaller.Height()}, &pixels, corners, indices);
        half = std::make_unique<Picture>(std::move(smaller), perUnit / 2);
    }
    return half.get();
}

void Picture::Write(int x, int y, const Bitmap& part) {
    if (x < 0 || y < 0 || x + part.Width() > Width() || y + part.Height() > Height()) {
        throw OutOfRangeError("The part lies outside of the picture");
    }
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
    return {area.x / width, area.y / height, area.width / width, area.height / height};
}

std::shared_ptr<const Picture> PictureCache::Load(const std::string& path, float scale) {
    if (auto found = Find(path, scale)) return found;
    return Keep(path, scale, Bitmap::Load(path, scale));
}

std::shared_ptr<const Picture> PictureCache::Find(const std::string& path, float scale) const {
    const auto found = pictures.find({path, scale});
    return found == pictures.end() ? nullptr : found->second.lock();
}

std::shared_ptr<const Picture> PictureCache::Keep(const std::string& path, float scale, Bitmap pixels) {
    if (auto found = Find(path, scale)) return found;
    std::erase_if(pictures, [](const auto& entry) { return entry.second.expired(); });
    auto picture = std::make_shared<const Picture>(std::move(pixels), path.ends_with(".svg") ? scale : 1);
    pictures[{path, scale}] = picture;
    return picture;
}

}
