/*
 * Measures the vertices of a UI mesh, maps points between rectangles and adds quads. AddQuad
 * chains GetVertexUV and GetPoint: a position becomes a share of the area, and that share a
 * texture coordinate.
 */
#include "ui/effects/vertex_helper_utility.h"

#include <algorithm>

namespace quintara::ui {

using engine::Mesh;
using engine::Rect;
using engine::Vector2;

namespace {

// The bounding rectangle of `start` and all vertices.
Rect Widened(Vector2 start, const Mesh& mesh, Vector2 engine::Vertex::*place) {
    // The start counts as a point of the result. GetMeshBounds passes the origin, so vertices from
    // x 10 to 30 give x 0 and width 30.
    Vector2 low = start, high = start;
    for (const engine::Vertex& vertex : mesh.vertices) {
        const Vector2 point = vertex.*place;
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}

Rect VertexHelperUtility::GetMeshBounds(const Mesh& mesh) { return Widened({}, mesh, &engine::Vertex::position); }

Rect VertexHelperUtility::GetUVRect(const Mesh& mesh) {
    // Starting at the first uv keeps the origin out of the result; an empty mesh has no first one.
    return mesh.vertices.empty() ? Rect() : Widened(mesh.vertices.front().uv, mesh, &engine::Vertex::uv);
}

Vector2 VertexHelperUtility::GetVertexUV(Vector2 position, const Rect& area) {
    // The area's width and height are divisors and must not be zero.
    return {(position.x - area.x) / area.width, (position.y - area.y) / area.height};
}

Vector2 VertexHelperUtility::GetPoint(Vector2 share, const Rect& area) { return area.Min() + area.Size() * share; }

void VertexHelperUtility::AddQuad(Mesh& mesh, const Rect& part, const Rect& area, engine::Color color, const Rect& uv) {
    // With an area from x 0 to 200 and the default uv, a part from 50 to 100 gets 0.25 to 0.5.
    const Vector2 low = GetPoint(GetVertexUV(part.Min(), area), uv), high = GetPoint(GetVertexUV(part.Max(), area), uv);
    mesh.AddQuad(part, color, {low.x, low.y, high.x - low.x, high.y - low.y});
}

void VertexHelperUtility::SoftenEdge(Mesh& mesh, int from, int to) {
    const engine::Vertex start = mesh.vertices[from], end = mesh.vertices[to];
    const Vector2 way = end.position - start.position;
    // Also returns for two equal positions, whose length of 0 would be the divisor below.
    if (way.x == 0 || way.y == 0) return;
    // A quarter turn to the left, cut to length 1: a way of (3, 4) gives (-0.8, 0.6).
    const Vector2 outward = Vector2{-way.y, way.x} / way.Length();
    const auto faded = [&](engine::Vertex vertex) {
        vertex.position += outward;
        vertex.color.a = 0;
        return vertex;
    };
    mesh.AddQuad({start, end, faded(end), faded(start)});
}

}
