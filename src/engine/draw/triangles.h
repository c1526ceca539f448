#pragma once

#include <SDL2/SDL_render.h>

#include <span>

#include "engine/draw/bitmap.h"

namespace quintara::engine {

// Draws into memory what SDL_RenderGeometry draws on a graphics card. SDL's own way of doing it without one takes the
// nearest pixel of a picture and whole numbers as places, which leaves ragged edges and jerky motion.
// Positions run down from the top; the vertices' colours are multiplied by alpha, as those of the picture.
//
// Only the areas are drawn. They must not overlap, and each pixel of them looks as if the whole clip were drawn.
void DrawTriangles(Bitmap& target, const SDL_Rect& clip, std::span<const SDL_Rect> areas, const Bitmap* picture,
                   std::span<const SDL_Vertex> vertices, std::span<const int> indices);

}
