#pragma once

#include <SDL2/SDL_render.h>

#include <cstdint>
#include <span>
#include <vector>

#include "engine/draw/bitmap.h"

namespace quintara::engine {

// Finds the areas in which a frame differs from the last one. It compares, for each tile of the screen, a hash of the
// triangles that touch it, so it finds a change whatever has caused it.
class ChangedTiles {
public:
    void Begin(int width, int height, Pixel background);
    // Adds triangles in drawing order. `look` identifies their picture and its version.
    void Add(std::uint64_t look, const SDL_Rect& clip, std::span<const SDL_Vertex> vertices,
             std::span<const int> indices);
    std::vector<SDL_Rect> End();  // none of them overlap

    void Forget() { lastHashes.clear(); }  // all of the next frame counts as changed

private:
    SDL_Rect screen{};
    int columns = 0;
    std::vector<std::uint64_t> hashes, lastHashes;  // of the tiles, row by row
    std::vector<std::uint64_t> vertexHashes;
};

}
