#pragma once

#include <SDL2/SDL_render.h>

#include <span>

#include "engine/draw/bitmap.h"

namespace quintara::engine {

// Does in memory what SDL_RenderGeometry does on a graphics card. SDL's own software version does not interpolate
// pixels and rounds positions, which leaves ragged edges and jerky motion. Positions count from the top; the colours of
// vertices and pictures are premultiplied by alpha.
//
// Draws only inside `areas`, which must not overlap. Their pixels look as if the whole clip were drawn.
void DrawTriangles(Bitmap& target, const SDL_Rect& clip, std::span<const SDL_Rect> areas, const Bitmap* picture,
                   std::span<const SDL_Vertex> vertices, std::span<const int> indices);

}
