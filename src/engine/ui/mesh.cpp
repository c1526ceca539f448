/*
 * Builds, clips and draws triangle meshes, and tests and intersects convex outlines. `Cut` does
 * the clipping for both: on bare points for `Common`, and on whole vertices, whose colour and uv
 * it blends, for `AddClipped`. `Side` and `Turn` together let an outline run in either direction.
 * Runs divide the index list by picture, so code that walks the triangles has to follow the runs
 * in step.
 */
#include "engine/ui/mesh.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"

namespace quintara::engine {

namespace {

Vector2 PlaceOf(Vector2 point) { return point; }
Vector2 PlaceOf(const Vertex& vertex) { return vertex.position; }

Vector2 Between(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
Vertex Between(const Vertex& a, const Vertex& b, float t) {
    return {Between(a.position, b.position, t), Lerp(a.color, b.color, t), Between(a.uv, b.uv, t)};
}

// Positive if the point is on the left side of the line from a to b.
float Side(Vector2 a, Vector2 b, Vector2 point) {
    return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x);
}

// 1 when the corners run counterclockwise, -1 when clockwise, 0 when there is no area.
float Turn(const Outline& outline) {
    float area = 0;
    // Each term is twice the signed area of the triangle between the origin and one edge. Their
    // sum is twice the area of the outline, of which only the sign matters.
    for (std::size_t i = 0; i < outline.size(); ++i) area += Side({}, outline[i], outline[(i + 1) % outline.size()]);
    return area > 0 ? 1.0f : area < 0 ? -1.0f : 0.0f;
}

// Clips the polygon at each edge of the outline.
template<class Corner> void Cut(std::vector<Corner>& corners, const Outline& outline) {
    // Collects what is left after one edge. The outline must be convex, since an edge removes
    // everything beyond its whole line, not just beside itself.
    std::vector<Corner> left;
    const float turn = Turn(outline);
    if (turn == 0) corners.clear();
    for (std::size_t edge = 0; edge < outline.size() && !corners.empty(); ++edge) {
        const Vector2 from = outline[edge], to = outline[(edge + 1) % outline.size()];
        // `RoundedOutline` gives such edges when the radius is half a side, because two arcs then
        // meet in one point.
        if ((to - from).Length() < 0.001f) continue;  // too short to have a direction
        left.clear();
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const Corner &a = corners[i], &b = corners[(i + 1) % corners.size()];
            const float sideA = Side(from, to, PlaceOf(a)) * turn, sideB = Side(from, to, PlaceOf(b)) * turn;
            if (sideA >= 0) left.push_back(a);
            // Only a real crossing adds a corner. One that lies exactly on the line was already
            // kept above and would otherwise appear twice. With sides 3 and -1, t is 3 / 4, so the
            // new corner is three quarters of the way from a to b.
            if ((sideA > 0 && sideB < 0) || (sideA < 0 && sideB > 0)) {
                left.push_back(Between(a, b, sideA / (sideA - sideB)));
            }
        }
        corners.swap(left);
    }
    if (corners.size() < 3) corners.clear();
}

}

void Mesh::Clear() {
    vertices.clear();
    indices.clear();
    if (runs.size() > 1) runs.resize(1);
}

void Mesh::AddQuad(const Rect& area, Color color, const Rect& uv) {
    const Vector2 low = area.Min(), high = area.Max(), uvLow = uv.Min(), uvHigh = uv.Max();
    AddQuad({{low, color, uvLow},
             {{low.x, high.y}, color, {uvLow.x, uvHigh.y}},
             {high, color, uvHigh},
             {{high.x, low.y}, color, {uvHigh.x, uvLow.y}}});
}

void Mesh::AddQuad(const Vertex (&corners)[4]) {
    const int first = static_cast<int>(vertices.size());
    vertices.insert(vertices.end(), std::begin(corners), std::end(corners));
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

Rect BoundsOf(const std::vector<Vertex>& vertices) {
    // Without vertices the size is 0, which callers can test before they divide by it.
    if (vertices.empty()) return {};
    Vector2 low = vertices.front().position, high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Draw(Painter& painter, const std::vector<Vertex>& vertices, const Mesh& mesh, EBlendMode mode) {
    const std::span<const int> indices = mesh.indices;
    if (mesh.runs.empty()) painter.Draw(nullptr, vertices, indices, mode);
    for (auto run = mesh.runs.begin(); run != mesh.runs.end(); ++run) {
        // A run ends where the next begins, so runs must be in ascending order. With 12 indices
        // and runs at 0 and 6, each draws two triangles.
        const std::size_t end = run + 1 == mesh.runs.end() ? indices.size() : (run + 1)->firstIndex;
        painter.Draw(run->picture, vertices, indices.subspan(run->firstIndex, end - run->firstIndex), mode);
    }
}

Outline RoundedOutline(const Rect& area, float cornerRadius) {
    const float radius = std::min({cornerRadius, area.width / 2, area.height / 2});
    const Vector2 low = area.Min(), high = area.Max();
    if (radius <= 0) return {low, {high.x, low.y}, high, {low.x, high.y}};
    constexpr int steps = 8;  // for each corner
    const Vector2 centers[] = {{high.x - radius, high.y - radius},
                               {low.x + radius, high.y - radius},
                               {low.x + radius, low.y + radius},
                               {high.x - radius, low.y + radius}};
    Outline outline;
    for (int i = 0; i < 4 * (steps + 1); ++i) {
        // Nine points for each corner, counterclockwise from the right side. The angle stands
        // still when the centre changes: i = 8 ends the first arc at pi / 2, and i = 9 begins the
        // second at pi / 2 too, so that a straight edge joins them.
        const float angle = (i % (steps + 1) + i / (steps + 1) * steps) * pi / (2 * steps);
        outline.push_back(centers[i / (steps + 1)] + Vector2{std::cos(angle), std::sin(angle)} * radius);
    }
    return outline;
}

bool Contains(const Outline& outline, Vector2 point) {
    const float turn = Turn(outline);
    for (std::size_t i = 0; i < outline.size(); ++i) {
        // A point on an edge counts as inside, and so does one beside an edge of no length, whose
        // side is 0.
        if (Side(outline[i], outline[(i + 1) % outline.size()], point) * turn < 0) return false;
    }
    return turn != 0;
}

bool Contains(const Outline& outline, const Rect& area) {
    const Vector2 low = area.Min(), high = area.Max();
    // Four corners are enough, because a convex outline that holds them holds everything between
    // them.
    return Contains(outline, low) && Contains(outline, high) && Contains(outline, Vector2{low.x, high.y}) &&
           Contains(outline, Vector2{high.x, low.y});
}

Outline Common(const Outline& a, const Outline& b) {
    Outline common = a;
    Cut(common, b);
    return common;
}

void AddClipped(Mesh& to, const Mesh& from, const Outline& outline) {
    std::vector<Vertex> corners;
    auto run = from.runs.begin();
    for (std::size_t i = 0; i + 2 < from.indices.size(); i += 3) {
        // Catches up with the runs that begin at or before this triangle. Neighbours with the same
        // picture become one run, so adding several clipped pieces of a one-picture mesh does not
        // split the drawing.
        for (; run != from.runs.end() && run->firstIndex <= static_cast<int>(i); ++run) {
            if (to.runs.empty() || to.runs.back().picture != run->picture) {
                to.runs.push_back({static_cast<int>(to.indices.size()), run->picture});
            }
        }
        corners.clear();
        for (std::size_t c = i; c < i + 3; ++c) corners.push_back(from.vertices[from.indices[c]]);
        Cut(corners, outline);
        const int first = static_cast<int>(to.vertices.size());
        to.vertices.insert(to.vertices.end(), corners.begin(), corners.end());
        // A clipped triangle is still convex, so a fan from its first corner fills it: 5 corners
        // give 3 triangles, and none give nothing.
        for (int c = 2; c < static_cast<int>(corners.size()); ++c) to.AddTriangle(first, first + c - 1, first + c);
    }
}

}
