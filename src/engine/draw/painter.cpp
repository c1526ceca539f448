#include "engine/draw/painter.h"

#include <SDL2/SDL_video.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <thread>

#include "engine/draw/triangles.h"

namespace quintara::engine {

namespace {

std::uint8_t Channel(float value) { return static_cast<std::uint8_t>(Clamp01(value) * 255 + 0.5f); }

// With colours multiplied by alpha, what has colour but no alpha is added to what is there. So one way of blending
// serves all, and additive triangles share a batch with others.
SDL_Color Premultiplied(Color color, EBlendMode mode) {
    return {Channel(color.r * color.a), Channel(color.g * color.a), Channel(color.b * color.a),
            mode == EBlendMode::Additive ? std::uint8_t{0} : Channel(color.a)};
}

// As graphics cards do it: corners that miss each other by a rounding error meet, and their triangles leave no gap.
float Snap(float place) { return std::round(place * 256) / 256; }

SDL_BlendMode Blending() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

int ThreadCount() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, 8); }

float Cross(Vector2 a, Vector2 b) { return std::abs(a.x * b.y - a.y * b.x); }

// A picture that is drawn much smaller than it is flickers unless it is made smaller with care before.
const Picture* OfFittingSize(const Picture* picture, std::span<const Vertex> vertices, std::span<const int> indices) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]], &c = vertices[indices[i + 2]];
        const float drawn = Cross(b.position - a.position, c.position - a.position);
        if (drawn <= 0) continue;
        float shown = Cross(b.uv - a.uv, c.uv - a.uv) * picture->Width() * picture->Height();
        for (; shown > drawn * 3; shown /= 4) {
            const Picture* half = picture->Half();
            if (!half) break;
            picture = half;
        }
        break;
    }
    return picture;
}

}

Painter::Painter(SDL_Window* window)
    : window(window),
      renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC),
               SDL_DestroyRenderer) {
    // SDL's software renderer cannot blend premultiplied colours. Without a renderer the frames are drawn into memory.
    if (renderer && SDL_SetRenderDrawBlendMode(renderer.get(), Blending()) != 0) renderer.reset();
}

void Painter::Begin(int newWidth, int newHeight, Color background) {
    height = newHeight;
    clips.assign(1, {0, 0, newWidth, newHeight});
    std::erase_if(textures, [](const auto& entry) { return !entry.second.picture->IsAlive(); });
    batches.clear();  // of a frame that was never ended
    vertices.clear();
    indices.clear();
    const SDL_Color color = Premultiplied(background, EBlendMode::Normal);
    if (renderer) {
        SDL_RenderSetClipRect(renderer.get(), nullptr);
        SDL_SetRenderDrawBlendMode(renderer.get(), Blending());
        SDL_SetRenderDrawColor(renderer.get(), color.r, color.g, color.b, color.a);
        SDL_RenderClear(renderer.get());
        return;
    }
    if (canvas.Width() != newWidth || canvas.Height() != newHeight) canvas = Bitmap(newWidth, newHeight);
    std::fill_n(canvas.Row(0), newWidth * newHeight, Pixel{color.r, color.g, color.b, color.a});
}

void Painter::Draw(const Picture* picture, std::span<const Vertex> mesh, std::span<const int> triangles,
                   EBlendMode mode) {
    if (triangles.empty() || SDL_RectEmpty(&clips.back())) return;
    const auto [first, last] = std::ranges::minmax(triangles);  // the rest of the mesh may belong to other pictures
    if (first < 0 || static_cast<std::size_t>(last) >= mesh.size())
        throw OutOfRangeError("A triangle without a vertex");
    if (picture) picture = OfFittingSize(picture, mesh, triangles);
    const bool continues =
        !batches.empty() && batches.back().picture == picture && SDL_RectEquals(&batches.back().clip, &clips.back());
    if (!continues) batches.push_back({picture, clips.back(), vertices.size(), indices.size()});

    // A window would draw nothing of a mesh that leaves its picture, if only by a rounding error.
    const int shift = static_cast<int>(vertices.size() - batches.back().firstVertex) - first;
    for (const Vertex& vertex : mesh.subspan(first, last - first + 1)) {
        vertices.push_back({{Snap(vertex.position.x), Snap(height - vertex.position.y)},
                            Premultiplied(vertex.color, mode),
                            {Clamp01(vertex.uv.x), Clamp01(1 - vertex.uv.y)}});
    }
    for (const int index : triangles) indices.push_back(index + shift);
}

void Painter::DrawQuads(const Picture* picture, std::span<const Vertex> corners, EBlendMode mode) {
    const std::size_t count = corners.size() / 4;
    for (int first = static_cast<int>(quadIndices.size()) / 6 * 4; quadIndices.size() < count * 6; first += 4) {
        quadIndices.insert(quadIndices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    Draw(picture, corners, std::span(quadIndices).first(count * 6), mode);
}

void Painter::PushClip(const Rect& area) {
    const int left = static_cast<int>(std::lround(area.x)), right = static_cast<int>(std::lround(area.x + area.width));
    const int top = static_cast<int>(std::lround(height - area.y - area.height));
    const int bottom = static_cast<int>(std::lround(height - area.y));
    const SDL_Rect inner{left, top, right - left, bottom - top};
    SDL_Rect common{};
    SDL_IntersectRect(&clips.back(), &inner, &common);
    clips.push_back(common);
}

void Painter::PopClip() {
    if (clips.size() < 2) throw Error("There is no clip area to take back");
    clips.pop_back();
}

template<class F> void Painter::ForEachBatch(const F& draw) const {
    for (std::size_t i = 0; i < batches.size(); ++i) {
        const Batch& batch = batches[i];
        const bool isLast = i + 1 == batches.size();
        const std::size_t endVertex = isLast ? vertices.size() : batches[i + 1].firstVertex;
        const std::size_t endIndex = isLast ? indices.size() : batches[i + 1].firstIndex;
        draw(batch, std::span(vertices).subspan(batch.firstVertex, endVertex - batch.firstVertex),
             std::span(indices).subspan(batch.firstIndex, endIndex - batch.firstIndex));
    }
}

// A screen that opens can show dozens of pictures for the first time, so several threads rasterize them.
void Painter::LoadPictures() const {
    std::vector<const Picture*> missing;
    for (const Batch& batch : batches) {
        if (batch.picture && !batch.picture->HasPixels() && !HasTexture(*batch.picture))
            missing.push_back(batch.picture);
    }
    std::ranges::sort(missing);
    missing.erase(std::ranges::unique(missing).begin(), missing.end());
    std::atomic<std::size_t> next = 0;
    const auto load = [&] {
        for (std::size_t i = next++; i < missing.size(); i = next++) {
            try {
                missing[i]->Pixels();
            } catch (const PictureError&) {  // thrown again below, on the main thread
            }
        }
    };
    std::vector<std::jthread> others;
    for (int i = 1; i < std::min(ThreadCount(), static_cast<int>(missing.size())); ++i) others.emplace_back(load);
    load();
    others.clear();
    for (const Picture* picture : missing) picture->Pixels();
}

void Painter::DrawOnCard() {
    ForEachBatch([this](const Batch& batch, std::span<const SDL_Vertex> corners, std::span<const int> triangles) {
        SDL_Texture* const texture = batch.picture ? TextureOf(*batch.picture) : nullptr;
        SDL_RenderSetClipRect(renderer.get(), &batch.clip);
        SDL_RenderGeometry(renderer.get(), texture, corners.data(), static_cast<int>(corners.size()), triangles.data(),
                           static_cast<int>(triangles.size()));
    });
    SDL_RenderPresent(renderer.get());
}

// Several threads share the rows of the frame and need not wait for each other.
void Painter::DrawIntoMemory() {
    const auto drawRows = [this](int from, int to) {
        const SDL_Rect rows{0, from, canvas.Width(), to - from};
        ForEachBatch([&](const Batch& batch, std::span<const SDL_Vertex> corners, std::span<const int> triangles) {
            SDL_Rect clip;
            if (!SDL_IntersectRect(&batch.clip, &rows, &clip)) return;
            DrawTriangles(canvas, clip, batch.picture ? &batch.picture->Pixels() : nullptr, corners, triangles);
        });
    };
    constexpr int fewestRows = 120;  // that are worth a thread
    const int count = std::clamp(canvas.Height() / fewestRows, 1, ThreadCount());
    std::vector<std::jthread> others;
    for (int i = 1; i < count; ++i) {
        others.emplace_back(drawRows, canvas.Height() * i / count, canvas.Height() * (i + 1) / count);
    }
    drawRows(0, canvas.Height() / count);
}

void Painter::End() {
    LoadPictures();
    if (renderer) return DrawOnCard();
    DrawIntoMemory();
    if (window) {
        SDL_Surface* const surface = SDL_GetWindowSurface(window);
        if (!surface) return;
        SDL_ConvertPixels(std::min(surface->w, canvas.Width()), std::min(surface->h, canvas.Height()),
                          SDL_PIXELFORMAT_RGBA32, canvas.Row(0), canvas.Width() * 4, surface->format->format,
                          surface->pixels, surface->pitch);
        SDL_UpdateWindowSurface(window);
    }
}

bool Painter::HasTexture(const Picture& picture) const {
    const auto found = textures.find(&picture);
    return found != textures.end() && found->second.picture == picture.GetLife();
}

SDL_Texture* Painter::TextureOf(const Picture& picture) {
    if (!HasTexture(picture)) {
        const Bitmap& pixels = picture.Pixels();
        SDL_Texture* const made = SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                                    pixels.Width(), pixels.Height());
        if (!made) throw PictureError(std::string("Cannot draw a picture: ") + SDL_GetError());
        SDL_SetTextureBlendMode(made, Blending());
        SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
        SDL_UpdateTexture(made, nullptr, pixels.Row(0), pixels.Width() * 4);
        textures.insert_or_assign(&picture,
                                  Texture{picture.GetLife(), {made, SDL_DestroyTexture}, picture.Changes().size()});
        picture.ReleasePixels();
    }
    Texture& entry = textures.at(&picture);
    for (; entry.knownChanges < picture.Changes().size(); ++entry.knownChanges) {
        const auto& [x, y, changedWidth, changedHeight] = picture.Changes()[entry.knownChanges];
        const SDL_Rect area{x, y, changedWidth, changedHeight};
        SDL_UpdateTexture(entry.texture.get(), &area, picture.Pixels().Row(y) + x, picture.Width() * 4);
    }
    return entry.texture.get();
}

}
