/*
 * Builds the triangles of discs, rings, lines and trails. All of these are made of rows of
 * vertices laid across a band, each row joined to the one before, and edges fade into a
 * transparent copy of their colour. Lines and trails first turn their world positions into strip
 * points in local space, which Round may refine before AddStrip makes the band.
 */
#include "engine/ui/shapes.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>

#include "engine/scene_object.h"
#include "engine/time.h"

namespace quintara::engine {

namespace {

// Adds vertices that go across a band and joins them to the row before.
void AddRow(Mesh& mesh, bool isFirst, std::initializer_list<Vertex> row) {
    // A row needs as many vertices as the one before, because i - count is taken as the neighbour
    // of i. With rows of 4, the second row starts with the triangles 0, 4, 5 and 0, 5, 1.
    const int first = static_cast<int>(mesh.vertices.size()), count = static_cast<int>(row.size());
    mesh.vertices.insert(mesh.vertices.end(), row);
    for (int i = first; !isFirst && i < first + count - 1; ++i) {
        mesh.AddTriangle(i - count, i, i + 1);
        mesh.AddTriangle(i - count, i + 1, i - count + 1);
    }
}

Vector2 Direction(Vector2 from, Vector2 to) {
    const Vector2 way = to - from;
    const float length = way.Length();
    // Equal points give a zero vector, since a division by 0 would put NaN into the mesh.
    return length > 0 ? way / length : Vector2();
}

}

void CircleGraphic::Describe(Description<CircleGraphic>& d) {
    using D = CircleGraphic;
    d.Base<Graphic>().Field<&D::isFilled>("fill").Fields<&D::fillPercent, &D::segments, &D::thickness>();
}

bool CircleGraphic::IsHit(Vector2 point) const {
    const Rect rect = GetTransform().LocalRect();
    const Vector2 place = point - rect.Center();
    // The offset is scaled so that the ellipse becomes a circle of radius 1. The hole of a ring
    // and the part that is not filled count as hit, too.
    return rect.Contains(point) && Vector2{place.x * 2 / rect.width, place.y * 2 / rect.height}.Length() <= 1;
}

void CircleGraphic::Fill(Mesh& mesh) {
    const Rect rect = GetTransform().LocalRect();
    // The fade reaches half a pixel to either side of the edge: 0.25 units at 2 pixels per unit.
    const float soft = 0.5f / PixelsPerUnit();
    const Color color = GetColor(), clear = color.WithAlpha(0);
    // Rounded up so that a partial segment is drawn as well: 30 percent of 64 segments is 19.2,
    // which makes 20 steps. The last turn is then cut from 20/64 to 0.3.
    const int steps = static_cast<int>(std::ceil(static_cast<float>(segments) * std::min(fillPercent, 100) / 100));
    for (int i = 0; i <= steps && steps > 0; ++i) {
        const float turn = std::min(static_cast<float>(i) / segments, static_cast<float>(fillPercent) / 100);
        const Vector2 direction{std::sin(turn * 2 * pi), std::cos(turn * 2 * pi)};
        const auto at = [&](float inside) {
            const Vector2 radius{std::max(rect.width / 2 - inside, 0.0f), std::max(rect.height / 2 - inside, 0.0f)};
            return rect.Center() + direction * radius;
        };
        if (isFilled) {
            // The center is repeated in each row to keep the rows equally long. One of the two
            // triangles next to it therefore has no area.
            AddRow(mesh, i == 0, {{rect.Center(), color}, {at(soft), color}, {at(-soft), clear}});
        } else {
            AddRow(
                mesh, i == 0,
                {{at(thickness + soft), clear}, {at(thickness - soft), color}, {at(soft), color}, {at(-soft), clear}});
        }
    }
}

void AddStrip(Mesh& mesh, std::span<const StripPoint> points, float softness) {
    for (std::size_t i = 0; i < points.size() && points.size() > 1; ++i) {
        const auto& [position, width, color] = points[i];
        const Vector2 in = Direction(points[i == 0 ? 0 : i - 1].position, points[i == 0 ? 1 : i].position);
        const Vector2 out = i + 1 == points.size() ? in : Direction(position, points[i + 1].position);
        // This is the normalized sum of both directions, the way along the bend. Where the line
        // turns straight back the sum is zero, and the band shrinks to nothing at that point.
        const Vector2 along = Direction(-in, out);
        // In a bend the band is cut along the bisector, where it is wider. The widening is limited for sharp angles.
        const float widening = 1 / std::max(0.5f, std::abs(along.x * in.x + along.y * in.y));
        // At a right angle the product is about 0.71, so a band of 10 units is cut 14.1 units
        // wide. The factor is at most 2.
        const Vector2 side = Vector2{-along.y, along.x} * widening;
        // Half of the fade lies inside the nominal width and half outside: a width of 10 with a
        // softness of 1 is solid over 9 units and clear at 11.
        const Vector2 inner = side * std::max(width - softness, 0.0f) * 0.5f, outer = side * (width + softness) * 0.5f;
        const Color clear = color.WithAlpha(0);
        AddRow(mesh, i == 0,
               {{position - outer, clear},
                {position - inner, color},
                {position + inner, color},
                {position + outer, clear}});
    }
}

// Rounds the ends of the band, and replaces each corner by a curve that begins `bend` units before it. With 0, corners
// remain.
static std::vector<StripPoint> Round(std::span<const StripPoint> points, float bend) {
    // There must be at least two points, as the outward directions are taken from the neighbours
    // of both ends. The callers check this.
    constexpr int steps = 8;
    std::vector<StripPoint> round;
    const auto addEnd = [&](const StripPoint& end, Vector2 outward, bool isFirst) {
        for (int i = 0; i <= steps; ++i) {
            // A cap is a half circle made of widths. The first one runs from its tip, with width
            // 0, to the end point with the full width, and the last one runs the other way.
            // Halfway, a band of 8 units is 5.7 wide at 2.8 units beyond the end.
            const float turn = pi / 2 * static_cast<float>(isFirst ? i : steps - i) / steps;
            round.push_back(
                {end.position + outward * (std::cos(turn) * end.width / 2), std::sin(turn) * end.width, end.color});
        }
    };
    addEnd(points.front(), Direction(points[1].position, points.front().position), true);
    for (std::size_t i = 1; i + 1 < points.size(); ++i) {
        if (bend == 0) {
            round.push_back(points[i]);
            continue;
        }
        const auto& [corner, width, color] = points[i];
        const Vector2 begin = corner + Direction(corner, points[i - 1].position) * bend;
        const Vector2 end = corner + Direction(corner, points[i + 1].position) * bend;
        for (int step = 0; step <= steps; ++step) {
            const float way = static_cast<float>(step) / steps;
            // Blending twice gives a quadratic curve with the corner as its control point. In the
            // middle it passes halfway between the corner and the midpoint of begin and end.
            round.push_back({Lerp(Lerp(begin, corner, way), Lerp(corner, end, way), way), width, color});
        }
    }
    addEnd(points.back(), Direction(points[points.size() - 2].position, points.back().position), false);
    return round;
}

void LineGraphic::Describe(Description<LineGraphic>& d) {
    using D = LineGraphic;
    d.Base<WorldGraphic>().Fields<&D::bend, &D::points, &D::startWidth, &D::endWidth, &D::startColor, &D::endColor>();
}

void LineGraphic::SetPoints(std::vector<Vector3> value) {
    points = std::move(value);
    SetDirty();
}

void LineGraphic::SetColors(Color start, Color end) {
    startColor = start;
    endColor = end;
    SetDirty();
}

bool LineGraphic::IsOutdated() { return HasNewSize() || GetTransform().LocalToWorld() != filledIn; }

void LineGraphic::Fill(Mesh& mesh) {
    filledIn = GetTransform().LocalToWorld();
    const Matrix toLocal = filledIn.Inverse();
    std::vector<StripPoint> strip;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The blend goes by index and not by distance: the second of three points gets half,
        // wherever it lies. The lower limit of 1 avoids 0 / 0 for a single point.
        const float way = static_cast<float>(i) / std::max<std::size_t>(points.size() - 1, 1);
        strip.push_back({static_cast<Vector2>(toLocal.Point(points[i])), Lerp(startWidth, endWidth, way),
                         GetColor() * Lerp(startColor, endColor, way)});
    }
    AddStrip(mesh, bend > 0 && strip.size() > 1 ? Round(strip, bend) : strip, 1 / PixelsPerUnit());
}

void Trail::Describe(Description<Trail>& d) {
    d.Base<WorldGraphic>()
        .Fields<&Trail::duration, &Trail::startWidth, &Trail::endWidth, &Trail::startColor, &Trail::endColor>();
}

void Trail::OnLateFrame() {
    const double now = The<Clock>().GameTime();
    const Vector3 position = GetTransform().Position();
    if (points.empty() || points.back().position != position) points.push_back({position, now});
    // While the object rests, its last point is renewed instead of repeated, and the older ones
    // run out behind it.
    points.back().time = now;
    // When one point is left, IsOutdated turns false. Without SetDirty the last piece of the trail
    // would then stay visible.
    if (std::erase_if(points, [&](const Point& point) { return point.time + duration <= now; }) > 0) SetDirty();
}

void Trail::Clear() {
    points.clear();
    SetDirty();
}

void Trail::Fill(Mesh& mesh) {
    const double now = The<Clock>().GameTime();
    const Matrix toLocal = GetTransform().WorldToLocal();
    std::vector<StripPoint> strip;
    // The strip starts at the object with the newest point, whose age is 0. With a duration of
    // 0.5, a point from 0.25 seconds ago is halfway between the start and end values.
    for (auto point = points.rbegin(); point != points.rend(); ++point) {
        const float age = static_cast<float>((now - point->time) / duration);
        strip.push_back({static_cast<Vector2>(toLocal.Point(point->position)), Lerp(startWidth, endWidth, age),
                         GetColor() * Lerp(startColor, endColor, age)});
    }
    AddStrip(mesh, strip.size() > 1 ? Round(strip, 0) : strip, 1 / PixelsPerUnit());
}

}
