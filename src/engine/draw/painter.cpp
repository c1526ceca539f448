/*
 * Collects the triangles of a frame and draws them at its end, either with SDL's renderer or into
 * a bitmap in memory. `Begin` empties the lists, `Draw` appends to them and joins consecutive
 * meshes with the same picture and clip into one batch, and `End` loads the pictures and draws the
 * batches in order. In memory, only the areas that `ChangedTiles` reports are drawn again, by
 * several threads, and then copied to the window. Positions arrive counted from the lower left
 * corner and are stored from the upper left one, as SDL expects.
 */
#include "engine/draw/painter.h"

#include <SDL2/SDL_hints.h>
#include <SDL2/SDL_opengl.h>
#include <SDL2/SDL_video.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <ranges>
#include <string_view>
#include <thread>

#include "engine/draw/triangles.h"
#include "engine/log.h"

namespace quintara::engine {

namespace {

// Adding 0.5 rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128.
std::uint8_t Channel(float value) { return static_cast<std::uint8_t>(Clamp01(value) * 255 + 0.5f); }

// Colours are premultiplied by alpha, so one with an alpha of 0 is added to the background. One blend mode thus serves
// both cases, and additive triangles can share a batch with others.
SDL_Color Premultiplied(Color color, EBlendMode mode) {
    // White with an alpha of 0.5 becomes 128, 128, 128, 128 in normal mode and 128, 128, 128, 0 in
    // additive mode.
    return {Channel(color.r * color.a), Channel(color.g * color.a), Channel(color.b * color.a),
            mode == EBlendMode::Additive ? std::uint8_t{0} : Channel(color.a)};
}

// Rounds to 1/256 pixel, as graphics cards do. Corners that differ by a rounding error then coincide, and their
// triangles leave no gap.
float Snap(float place) { return std::round(place * 256) / 256; }

// The result is the source plus the background times 1 - alpha. The source is not multiplied
// again, because its colour already contains the alpha.
SDL_BlendMode Blending() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// Whether OpenGL runs in software. It would then redraw every frame as a whole.
bool IsDrivenByProcessor() {
    // Without a current OpenGL context there is no driver to ask, and the renderer is kept.
    if (!SDL_GL_GetCurrentContext()) return false;
    using GetString = const GLubyte*(APIENTRY*)(GLenum);
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    const auto* const name = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
    constexpr std::string_view programs[] = {"llvmpipe", "softpipe", "Software Rasterizer", "SwiftShader"};
    return name &&
           std::ranges::any_of(programs, [&](auto each) { return std::string_view(name).find(each) != each.npos; });
}

// The areas cut to the frame, in the same order. Those that lie outside it are dropped.
std::vector<SDL_Rect> PartsIn(const SDL_Rect& frame, std::span<const SDL_Rect> areas) {
    std::vector<SDL_Rect> parts;
    for (const SDL_Rect& area : areas) {
        SDL_Rect part;
        if (SDL_IntersectRect(&area, &frame, &part)) parts.push_back(part);
    }
    return parts;
}

// `hardware_concurrency` may return 0 if the number is unknown, hence the lower limit.
int ThreadCount() { return std::clamp(static_cast<int>(std::thread::hardware_concurrency()), 1, 8); }

// Twice the area of the triangle between two edges, whichever way round it goes. `OfFittingSize`
// compares two such values, so the factor does not matter.
float Cross(Vector2 a, Vector2 b) { return std::abs(a.x * b.y - a.y * b.x); }

// Picks a smaller version of a picture that is drawn much smaller than its size, because it would flicker otherwise.
const Picture* OfFittingSize(const Picture* picture, std::span<const Vertex> vertices, std::span<const int> indices) {
    // The first triangle with an area decides for the whole mesh. Each halving leaves a quarter of
    // the pixels. A picture of 400 by 400 drawn at 100 by 100 compares 160000 with 3 * 10000, then
    // 40000, then 10000, so it is halved twice.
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
    const bool canBlend = renderer && SDL_SetRenderDrawBlendMode(renderer.get(), Blending()) == 0;
    // With the renderer kept, the frames go through `DrawOnCard`.
    if (canBlend && !IsDrivenByProcessor()) return;
    // From here on, a null renderer tells `Begin` and `End` to work in memory.
    renderer.reset();
    // SDL would still bring them to the window through OpenGL. Only X11 has a direct way.
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
}

void Painter::Begin(int newWidth, int newHeight, Color newBackground) {
    // `Draw` and `PushClip` need the height to turn positions upside down.
    height = newHeight;
    // The lowest clip is the whole frame. It stays until the next `Begin`, so `clips.back()` is
    // valid throughout.
    clips.assign(1, {0, 0, newWidth, newHeight});
    // Frees the textures of pictures that no longer exist.
    std::erase_if(textures, [](const auto& entry) { return !entry.second.picture->IsAlive(); });
    batches.clear();  // may be left from a frame without `End`
    vertices.clear();
    indices.clear();
    const SDL_Color color = Premultiplied(newBackground, EBlendMode::Normal);
    if (renderer) {
        SDL_RenderSetClipRect(renderer.get(), nullptr);
        SDL_SetRenderDrawBlendMode(renderer.get(), Blending());
        SDL_SetRenderDrawColor(renderer.get(), color.r, color.g, color.b, color.a);
        SDL_RenderClear(renderer.get());
        return;
    }
    // The canvas keeps its content between frames, because `End` redraws only what has changed. A
    // new size brings an empty canvas, and `ChangedTiles` then reports every tile.
    if (canvas.Width() != newWidth || canvas.Height() != newHeight) canvas = Bitmap(newWidth, newHeight);
    background = {color.r, color.g, color.b, color.a};
    tiles.Begin(newWidth, newHeight, background);
}

void Painter::Draw(const Picture* picture, std::span<const Vertex> mesh, std::span<const int> triangles,
                   EBlendMode mode) {
    if (triangles.empty() || SDL_RectEmpty(&clips.back())) return;
    const auto [first, last] = std::ranges::minmax(triangles);  // the rest of the mesh may belong to other pictures
    if (first < 0 || static_cast<std::size_t>(last) >= mesh.size())
        throw OutOfRangeError("A triangle without a vertex");
    if (picture) picture = OfFittingSize(picture, mesh, triangles);
    // Only the last batch can be continued, since joining an earlier one would change the drawing
    // order. Indices have to come in threes, or the triangles of the next mesh in the batch would
    // be cut wrongly.
    const bool continues =
        !batches.empty() && batches.back().picture == picture && SDL_RectEquals(&batches.back().clip, &clips.back());
    if (!continues) batches.push_back({picture, clips.back(), vertices.size(), indices.size()});

    // SDL draws nothing of a mesh whose texture coordinates leave the picture, even by a rounding error, so they are
    // clamped.
    const int shift = static_cast<int>(vertices.size() - batches.back().firstVertex) - first;
    // Copies just the vertices from `first` to `last` and makes the indices relative to the start
    // of the batch. If the batch has 8 vertices and the mesh uses 4 to 7, the shift is 8 - 4 = 4,
    // and index 5 becomes 9.
    for (const Vertex& vertex : mesh.subspan(first, last - first + 1)) {
        vertices.push_back({{Snap(vertex.position.x), Snap(height - vertex.position.y)},
                            Premultiplied(vertex.color, mode),
                            {Clamp01(vertex.uv.x), Clamp01(1 - vertex.uv.y)}});
    }
    for (const int index : triangles) indices.push_back(index + shift);
}

// Takes four corners for each quad, in order around its edge. Corners left over at the end are
// ignored.
void Painter::DrawQuads(const Picture* picture, std::span<const Vertex> corners, EBlendMode mode) {
    const std::size_t count = corners.size() / 4;
    // The indices are the same for any quads, so they are kept between calls and only grow. With
    // 12 of them present, the next quad starts at corner 12 / 6 * 4 = 8.
    for (int first = static_cast<int>(quadIndices.size()) / 6 * 4; quadIndices.size() < count * 6; first += 4) {
        quadIndices.insert(quadIndices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    Draw(picture, corners, std::span(quadIndices).first(count * 6), mode);
}

void Painter::PushClip(const Rect& area) {
    // Rounds the edges instead of the size, so that neighbouring areas meet: if one ends and the
    // next begins at 10.4, both use 10.
    const int left = static_cast<int>(std::lround(area.x)), right = static_cast<int>(std::lround(area.x + area.width));
    const int top = static_cast<int>(std::lround(height - area.y - area.height));
    const int bottom = static_cast<int>(std::lround(height - area.y));
    const SDL_Rect inner{left, top, right - left, bottom - top};
    SDL_Rect common{};
    SDL_IntersectRect(&clips.back(), &inner, &common);
    // An empty area is pushed as well, so that each `PopClip` still takes back its own clip.
    // `Draw` skips everything while it is in force.
    clips.push_back(common);
}

void Painter::PopClip() {
    // The clip of the whole frame must remain, because `Draw` reads the last entry unchecked.
    if (clips.size() < 2) throw Error("There is no clip area to take back");
    clips.pop_back();
}

// A batch stores only where its vertices and indices start. It ends where the next one starts, or
// at the end of the lists.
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
        // Pixels are not needed again once a texture holds them.
        if (batch.picture && !batch.picture->HasPixels() && !HasTexture(*batch.picture))
            missing.push_back(batch.picture);
    }
    // One picture can occur in many batches. Without duplicates, no two threads load the same one.
    std::ranges::sort(missing);
    missing.erase(std::ranges::unique(missing).begin(), missing.end());
    std::atomic<std::size_t> next = 0;
    const auto load = [&] {
        // The shared counter hands each index to one thread, so a slow picture does not hold up
        // the others.
        for (std::size_t i = next++; i < missing.size(); i = next++) {
            // An exception that left the function of a thread would end the program.
            try {
                missing[i]->Pixels();
            } catch (const PictureError&) {  // tried again below, on the main thread
            }
        }
    };
    std::vector<std::jthread> others;
    // The calling thread loads too, so 5 pictures on 8 cores start 4 others.
    for (int i = 1; i < std::min(ThreadCount(), static_cast<int>(missing.size())); ++i) others.emplace_back(load);
    load();
    // Destroying a `jthread` waits for it, so the loop below runs alone.
    others.clear();
    for (const Picture* picture : missing) {
        try {
            picture->Pixels();
        } catch (const PictureError& error) {  // an update can replace the files of a running game
            Log::Exception(error, "Painter");
            // One unreadable file thus does not stop the whole frame.
            picture->LeaveEmpty();
        }
    }
}

void Painter::DrawOnCard() {
    ForEachBatch([this](const Batch& batch, std::span<const SDL_Vertex> corners, std::span<const int> triangles) {
        // Without a texture, SDL fills the triangles with the vertex colours alone.
        SDL_Texture* const texture = batch.picture ? TextureOf(*batch.picture) : nullptr;
        SDL_RenderSetClipRect(renderer.get(), &batch.clip);
        SDL_RenderGeometry(renderer.get(), texture, corners.data(), static_cast<int>(corners.size()), triangles.data(),
                           static_cast<int>(triangles.size()));
    });
    SDL_RenderPresent(renderer.get());
}

std::vector<SDL_Rect> Painter::FindChanges() {
    std::vector<LifeToken> pictures;
    ForEachBatch([&](const Batch& batch, std::span<const SDL_Vertex> corners, std::span<const int> triangles) {
        std::uint64_t look = 0;
        if (batch.picture) {
            pictures.push_back(batch.picture->GetLife());
            // Combines the identity of the picture with the number of its changes, so that a
            // picture altered in place also changes the hashes of its tiles. Triangles without a
            // picture keep 0.
            look = (reinterpret_cast<std::uintptr_t>(pictures.back().get()) << 16) + batch.picture->Changes().size();
        }
        tiles.Add(look, batch.clip, corners, triangles);
    });
    knownPictures.swap(pictures);  // while a life is held, no new picture can have its address
    return tiles.End();
}

// Several threads share the rows of the frame and draw them independently.
void Painter::DrawIntoMemory(std::span<const SDL_Rect> areas) {
    // Counts the pixels of the areas that lie above a row. The count never falls from one row to
    // the next, which the binary search below relies on.
    const auto pixelsAbove = [&](int row) {
        std::int64_t pixels = 0;
        for (const SDL_Rect& area : areas) pixels += std::int64_t{area.w} * std::clamp(row - area.y, 0, area.h);
        return pixels;
    };
    // Draws the rows from `from` up to but not including `to`. No two threads get the same row, so
    // they write to the canvas without locks.
    const auto drawRows = [&](int from, int to) {
        const SDL_Rect rows{0, from, canvas.Width(), to - from};
        const std::vector<SDL_Rect> parts = PartsIn(rows, areas);
        for (const SDL_Rect& part : parts) {
            for (int row = part.y; row < part.y + part.h; ++row) {
                // Blending adds to what is there, so the last frame has to be cleared from these
                // parts first.
                std::fill_n(canvas.Row(row) + part.x, part.w, background);
            }
        }
        // `End` has called `LoadPictures` before, so the threads need not load the pictures
        // themselves.
        ForEachBatch([&](const Batch& batch, std::span<const SDL_Vertex> corners, std::span<const int> triangles) {
            DrawTriangles(canvas, batch.clip, parts, batch.picture ? &batch.picture->Pixels() : nullptr, corners,
                          triangles);
        });
    };
    constexpr std::int64_t fewestPixels = 100'000;  // below this, another thread does not pay off
    const std::int64_t pixels = pixelsAbove(canvas.Height());
    // 250000 changed pixels give 2 threads, and fewer than 200000 give one.
    const auto count = std::clamp<std::int64_t>(pixels / fewestPixels, 1, ThreadCount());
    // Divides by changed pixels, not by rows. For an area of 1000 by 400 at row 200 and 4 threads,
    // thread 1 starts at row 300, the first with 100000 pixels above it.
    const auto firstRowOf = [&](std::int64_t thread) {
        return *std::ranges::lower_bound(std::views::iota(0, canvas.Height() + 1), pixels * thread / count, {},
                                         pixelsAbove);
    };
    std::vector<std::jthread> others;
    for (int i = 1; i < count; ++i) others.emplace_back(drawRows, firstRowOf(i), firstRowOf(i + 1));
    // The calling thread takes the first share. The others are joined when `others` goes out of
    // scope, so the frame is complete on return.
    drawRows(0, firstRowOf(1));
}

void Painter::ShowInWindow(std::span<const SDL_Rect> areas) {
    // Fetched for every frame, because SDL replaces the surface when the window changes its size.
    SDL_Surface* const surface = SDL_GetWindowSurface(window);
    if (!surface) return;
    // The surface may be smaller than the canvas, so the areas are cut to it.
    const std::vector<SDL_Rect> parts = PartsIn(surface->clip_rect, areas);
    for (const SDL_Rect& part : parts) {
        char* const first = static_cast<char*>(surface->pixels) + part.y * surface->pitch;
        // Copies the part row by row and converts it to the format of the window. Both row lengths
        // are those of the whole images, not of the part.
        SDL_ConvertPixels(part.w, part.h, SDL_PIXELFORMAT_RGBA32, canvas.Row(part.y) + part.x, canvas.Width() * 4,
                          surface->format->format, first + part.x * surface->format->BytesPerPixel, surface->pitch);
    }
    SDL_UpdateWindowSurfaceRects(window, parts.data(), static_cast<int>(parts.size()));
}

void Painter::End() {
    // Comes before either way of drawing, so that both find the pictures loaded or marked as
    // empty.
    LoadPictures();
    if (renderer) return DrawOnCard();
    const std::vector<SDL_Rect> areas = FindChanges();
    DrawIntoMemory(areas);
    // Without a window the frame just stays in the canvas.
    if (window) ShowInWindow(areas);
}

bool Painter::HasTexture(const Picture& picture) const {
    const auto found = textures.find(&picture);
    // The address alone is not enough, since a new picture can lie where a destroyed one was. The
    // life tells them apart.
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
        // Replaces and frees a texture left from an earlier picture at this address. The upload
        // above contains all changes so far, so none of them is repeated below.
        textures.insert_or_assign(&picture,
                                  Texture{picture.GetLife(), {made, SDL_DestroyTexture}, picture.Changes().size()});
        picture.ReleasePixels();
    }
    Texture& entry = textures.at(&picture);
    // Uploads only the areas written since the texture was last used, in the order of the changes.
    for (; entry.knownChanges < picture.Changes().size(); ++entry.knownChanges) {
        const auto& [x, y, changedWidth, changedHeight] = picture.Changes()[entry.knownChanges];
        const SDL_Rect area{x, y, changedWidth, changedHeight};
        // The row length is that of the whole picture, because the area is read from within it.
        SDL_UpdateTexture(entry.texture.get(), &area, picture.Pixels().Row(y) + x, picture.Width() * 4);
    }
    return entry.texture.get();
}

}
