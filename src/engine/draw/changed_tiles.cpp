/*
 * Cuts the screen into tiles and reports those whose content differs from the last frame. `Begin`
 * starts the hash of each tile from the background, `Add` mixes a triangle into the tiles under
 * its bounding box, and `End` compares the hashes with the previous ones and joins changed tiles
 * into rectangles. `Begin` has to come first in a frame, because it lays out the grid that the
 * others index.
 */
#include "engine/draw/changed_tiles.h"

#include <algorithm>
#include <bit>
#include <cstddef>

namespace quintara::engine {

namespace {

constexpr int tileSide = 32;  // in pixels

// Rounds up, so that a partial tile counts: 100 pixels need (100 + 31) / 32 = 4 tiles.
int TilesFor(int pixels) { return (pixels + tileSide - 1) / tileSide; }

// The result depends on the order of the calls, so triangles that swap places in the drawing order
// count as a change.
std::uint64_t Mix(std::uint64_t hash, std::uint64_t value) {
    const std::uint64_t product = (hash ^ value) * 0x9E3779B97F4A7C15;
    return product ^ product >> 32;
}

std::uint64_t HashOf(const SDL_Vertex& vertex) {
    const auto color = std::bit_cast<std::uint32_t>(vertex.color);
    // Without the 1, a vertex whose values are all 0 would hash to 0.
    return Mix(Mix(color + 1ull, std::bit_cast<std::uint64_t>(vertex.position)),
               std::bit_cast<std::uint64_t>(vertex.tex_coord));
}

}

void ChangedTiles::Begin(int width, int height, Pixel background) {
    const SDL_Rect newScreen{0, 0, width, height};
    if (!SDL_RectEquals(&screen, &newScreen)) Forget();
    screen = newScreen;
    columns = TilesFor(width);
    // Never 0, so after `Forget` even a tile without triangles differs from the zeros that `End`
    // fills in.
    hashes.assign(static_cast<std::size_t>(columns) * TilesFor(height),
                  std::bit_cast<std::uint32_t>(background) + 1ull);
}

void ChangedTiles::Add(std::uint64_t look, const SDL_Rect& clip, std::span<const SDL_Vertex> vertices,
                       std::span<const int> indices) {
    for (const int value : {clip.x, clip.y, clip.w, clip.h}) look = Mix(look, value);
    vertexHashes.resize(vertices.size());
    std::ranges::transform(vertices, vertexHashes.begin(), HashOf);
    const float left = clip.x, right = clip.x + clip.w, top = clip.y, bottom = clip.y + clip.h;
    for (; indices.size() >= 3; indices = indices.subspan(3)) {
        const int a = indices[0], b = indices[1], c = indices[2];
        const SDL_FPoint atA = vertices[a].position, atB = vertices[b].position, atC = vertices[c].position;
        const auto [lowX, highX] = std::minmax({atA.x, atB.x, atC.x});
        const auto [lowY, highY] = std::minmax({atA.y, atB.y, atC.y});
        if (lowX >= right || highX <= left || lowY >= bottom || highY <= top) continue;
        const std::uint64_t hash = Mix(Mix(Mix(look, vertexHashes[a]), vertexHashes[b]), vertexHashes[c]);
        const int firstColumn = static_cast<int>(std::max(left, lowX)) / tileSide;
        // The last pixel inside the clip is at `right - 1`. With a right edge of 64 this gives
        // column 1, not 2, which may lie outside the grid.
        const int lastColumn = static_cast<int>(std::min(right - 1, highX)) / tileSide;
        const int lastRow = static_cast<int>(std::min(bottom - 1, highY)) / tileSide;
        for (int row = static_cast<int>(std::max(top, lowY)) / tileSide; row <= lastRow; ++row) {
            std::uint64_t* const tiles = hashes.data() + static_cast<std::ptrdiff_t>(row) * columns;
            for (int column = firstColumn; column <= lastColumn; ++column) tiles[column] = Mix(tiles[column], hash);
        }
    }
}

std::vector<SDL_Rect> ChangedTiles::End() {
    lastHashes.resize(hashes.size());
    const auto hasChanged = [&](int column, int row) {
        const std::size_t tile = static_cast<std::size_t>(row) * columns + column;
        return hashes[tile] != lastHashes[tile];
    };
    std::vector<SDL_Rect> areas;
    for (int y = 0; y < screen.h; y += tileSide) {
        for (int column = 0; column < columns; ++column) {
            const int first = column;
            while (column < columns && hasChanged(column, y / tileSide)) ++column;
            if (column == first) continue;
            SDL_Rect area{first * tileSide, y, (column - first) * tileSide, tileSide};
            // Tiles at the right and lower edges may reach beyond the screen.
            SDL_IntersectRect(&area, &screen, &area);
            // Extends a rectangle of the same columns that ends where this row begins.
            const auto above = std::ranges::find_if(areas, [&](const SDL_Rect& other) {
                return other.x == area.x && other.w == area.w && other.y + other.h == y;
            });
            if (above == areas.end())
                areas.push_back(area);
            else
                above->h += area.h;
        }
    }
    hashes.swap(lastHashes);
    return areas;
}

}
