#pragma once

#include <vector>

#include "engine/draw/vertex.h"
#include "engine/math.h"

namespace quintara::engine {

class Painter;
class Picture;

// Triangles in the space of the object that draws them.
struct Mesh {
    struct Run {  // the triangles from here to the next run have this picture, or none
        int firstIndex = 0;
        const Picture* picture = nullptr;
    };

    std::vector<Vertex> vertices;
    std::vector<int> indices;  // three make a triangle
    std::vector<Run> runs;     // none at all: no picture

    void Clear();  // keeps the picture, for callers that only replace the triangles
    void AddTriangle(int a, int b, int c) { indices.insert(indices.end(), {a, b, c}); }
    // The corners run lower left, upper left, upper right, lower right.
    void AddQuad(const Rect& area, Color color, const Rect& uv = {0, 0, 1, 1});
    void AddQuad(const Vertex (&corners)[4]);
};

Rect BoundsOf(const std::vector<Vertex>& vertices);

// Draws the triangles of the mesh with these vertices instead of its own.
void Draw(Painter& painter, const std::vector<Vertex>& vertices, const Mesh& mesh, EBlendMode mode);

// The corners of a convex area, in either direction.
using Outline = std::vector<Vector2>;

Outline RoundedOutline(const Rect& area, float cornerRadius);
bool Contains(const Outline& outline, Vector2 point);
bool Contains(const Outline& outline, const Rect& area);
Outline Common(const Outline& a, const Outline& b);

// Adds the part of the mesh that is inside the outline.
void AddClipped(Mesh& to, const Mesh& from, const Outline& outline);

}
