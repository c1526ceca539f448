/*
 * Colours graphics with linear and radial gradients while their meshes are built.
 * UIMeshEffect::ModifyMesh measures the mesh and hands it to the ChangeMesh of the effect. Since
 * colours are interpolated between vertices, the effects first cut or rebuild the mesh so that
 * vertices lie where the gradient bends. The rectangular and radial cuts share Stops for these
 * places and ColorAt for the colours, so both must read the offsets in the same way.
 * RadialUIGradient uses neither and builds its ellipse from rings.
 */
#include "ui/effects/gradients.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "ui/effects/vertex_helper_utility.h"

namespace quintara::ui {

using engine::Color;
using engine::Mesh;
using engine::Rect;
using engine::Vector2;
using engine::Vertex;
using toolbox::GradientModes;
using toolbox::RectangularGradient;
using VertexHelperUtility::GetPoint;
using VertexHelperUtility::GetUVRect;
using VertexHelperUtility::GetVertexUV;

namespace {

// The colour at a position between the start of the gradient (0) and its end (1).
Color ColorAt(const RectangularGradient& gradient, float place) {
    // The order matters: if both offsets are 1 or more, the start colour fills everything.
    if (gradient.startOffset >= 1) return gradient.startColor;
    if (gradient.endOffset >= 1) return gradient.endColor;
    const float way = place - gradient.startOffset, length = 1 - gradient.startOffset - gradient.endOffset;
    // Offsets that meet or overlap leave no transition, only a hard change at the start offset;
    // this also keeps the division below from a length of 0.
    if (length <= 0) return way < 0 ? gradient.startColor : gradient.endColor;
    // With offsets of 0.2 and 0.3 the length is 0.5, so a place of 0.45 gets the colour halfway
    // between the two.
    return Lerp(gradient.startColor, gradient.endColor, way / length);
}

// The positions where the colours start and stop changing, and the two ends.
std::array<float, 4> Stops(const RectangularGradient& gradient, float end = 1) {
    const float first = std::min(gradient.startOffset, 1.0f);
    // Offsets of 0.2 and 0.3 give 0, 0.2, 0.7 and 1. If they overlap, the maximum lifts the third
    // stop to the second, so the middle band is empty instead of reversed.
    return {0, first, std::max(first, 1 - gradient.endOffset), end};
}

float Along(const RectangularGradient& gradient, Vector2 share) {
    return gradient.gradientMode == GradientModes::Horizontal ? share.x : share.y;
}

void Tint(Mesh& mesh, const Rect& bounds, const RectangularGradient& gradient) {
    for (Vertex& vertex : mesh.vertices) {
        vertex.color = vertex.color * ColorAt(gradient, Along(gradient, GetVertexUV(vertex.position, bounds)));
    }
}

}

void UIMeshEffect::SetVerticesDirty() {
    if (auto* const graphic = Object().Get<engine::Graphic>()) graphic->SetDirty();
}

void UIMeshEffect::ModifyMesh(Mesh& mesh) {
    const Rect bounds = VertexHelperUtility::GetMeshBounds(mesh);
    // Overrides rely on this test: a mesh with an area has vertices, so they may read the first
    // one. A disabled effect leaves the mesh as it is.
    if (IsActiveAndEnabled() && bounds.width > 0 && bounds.height > 0) ChangeMesh(mesh, bounds);
}

void RectangularUIGradient::Describe(engine::Description<RectangularUIGradient>& d) {
    d.Base<Component>().Base<RectangularGradient>();
}

void RectangularUIGradient::SetColors(Color start, Color end) {
    startColor = start;
    endColor = end;
    SetVerticesDirty();
}

void RectangularUIGradient::ChangeMesh(Mesh& mesh, const Rect& bounds) {
    const bool hasBands = (startOffset != 0 || endOffset != 0) && startOffset < 1 && endOffset < 1;
    if (hasBands) {  // adds vertices where the colours start and stop changing
        const Rect uv = GetUVRect(mesh);
        // Only the first vertex's colour survives the rebuilding, and it has to be read before the
        // mesh is cleared.
        const Color color = mesh.vertices.front().color;
        const auto stops = Stops(*this);
        mesh.Clear();
        // Cuts at the stops in both directions, so that the same nine fields serve either gradient
        // mode.
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 3; ++column) {
                const Vector2 low = GetPoint({stops[column], stops[row]}, bounds);
                const Vector2 high = GetPoint({stops[column + 1], stops[row + 1]}, bounds);
                VertexHelperUtility::AddQuad(mesh, {low.x, low.y, high.x - low.x, high.y - low.y}, bounds, color, uv);
            }
        }
    }
    Tint(mesh, bounds, *this);
}

void UIGradient::Describe(engine::Description<UIGradient>& d) { d.Base<Component>().Base<RectangularGradient>(); }

void UIGradient::SetGradient(const RectangularGradient& value) {
    // Assigns only the gradient part of this object; the state of the component stays untouched.
    static_cast<RectangularGradient&>(*this) = value;
    SetVerticesDirty();
}

void UIGradient::ChangeMesh(Mesh& mesh, const Rect& bounds) {
    // Moves the triangles out, so that the mesh is empty and can collect the clipped pieces of
    // each band.
    const Mesh whole = std::exchange(mesh, {});
    const auto stops = Stops(*this);
    for (int i = 0; i < 3; ++i) {
        const bool isHorizontal = gradientMode == GradientModes::Horizontal;
        const Vector2 low = GetPoint(isHorizontal ? Vector2{stops[i], 0} : Vector2{0, stops[i]}, bounds);
        const Vector2 high = GetPoint(isHorizontal ? Vector2{stops[i + 1], 1} : Vector2{1, stops[i + 1]}, bounds);
        AddClipped(mesh, whole, {low, {high.x, low.y}, high, {low.x, high.y}});
    }
    Tint(mesh, bounds, *this);
}

void UIRadialGradient::Describe(engine::Description<UIRadialGradient>& d) {
    d.Base<UIGradient>().Fields<&UIRadialGradient::centerOffsetX, &UIRadialGradient::centerOffsetY>();
}

void UIRadialGradient::ChangeMesh(Mesh& mesh, const Rect& bounds) {
    constexpr int segments = 32;
    const Vector2 center{0.5f + centerOffsetX, 0.5f + centerOffsetY};
    const auto at = [&](int segment, float radius) {
        const float angle = 2 * engine::pi * static_cast<float>(segment) / segments;
        // The radius is halved because a radius of 1 stands for half the graphic's size: from a
        // centre without offset it touches the middle of each edge.
        return GetPoint(center + Vector2{std::cos(angle), std::sin(angle)} * (radius / 2), bounds);
    };
    const auto stops = Stops(*this, 5);  // the last stop is beyond all corners
    const Mesh whole = std::exchange(mesh, {});
    for (int i = 0; i < segments; ++i) {
        for (int ring = 0; ring < 3; ++ring) {
            const float near = stops[ring], far = stops[ring + 1];
            // The field between two rays and two rings. In the innermost ring both near points
            // coincide in the centre, which leaves a triangle.
            AddClipped(mesh, whole, {at(i, near), at(i, far), at(i + 1, far), at(i + 1, near)});
        }
    }
    for (Vertex& vertex : mesh.vertices) {
        const Vector2 way = GetVertexUV(vertex.position, bounds) - center;
        // The doubling undoes the halved radius above: an edge's middle is 0.5 away from an
        // unshifted centre and gets the place 1.
        vertex.color = vertex.color * ColorAt(*this, 2 * way.Length());
    }
}

void RadialUIGradient::Describe(engine::Description<RadialUIGradient>& d) {
    using D = RadialUIGradient;
    d.Base<Component>()
        .Fields<&D::innerColor, &D::innerOffset, &D::outerColor, &D::outerOffset, &D::cornerColor, &D::segments,
                &D::fullRect>();
}

// Vertices 0 to 3 are the corners and 4 is the centre. Then each step around the ellipse adds
// three: the end of the disc, the start of the band and the rim. All index arithmetic below
// depends on this order.
void RadialUIGradient::ChangeMesh(Mesh& mesh, const Rect& bounds) {
    const Rect uv = GetUVRect(mesh);
    const Color own = mesh.vertices.front().color;
    const Vector2 low = bounds.Min(), high = bounds.Max(), center = bounds.Center(), radius = bounds.Size() / 2;
    const auto add = [&](Vector2 position, Color color) {
        mesh.vertices.push_back({position, color, GetPoint(GetVertexUV(position, bounds), uv)});
    };
    mesh.Clear();
    add(high, cornerColor);  // in the order of the quarters
    add({low.x, high.y}, cornerColor);
    add(low, cornerColor);
    add({high.x, low.y}, cornerColor);
    add(center, innerColor * own);
    constexpr int middle = 4;
    for (int i = 0; i <= 4 * segments; ++i) {
        // The maximum matters for 0 segments: the loop then runs once, without dividing by 0, and
        // adds no triangles.
        const float angle = engine::pi / 2 * static_cast<float>(i) / static_cast<float>(std::max(segments, 1));
        const Vector2 edge = radius * Vector2{std::cos(angle), std::sin(angle)};
        const int now = static_cast<int>(mesh.vertices.size()), before = now - 3;
        add(center + edge * innerOffset, innerColor * own);
        add(center + edge * (1 - outerOffset), outerColor * own);
        add(center + edge, outerColor * own);
        if (i == 0) continue;
        mesh.AddTriangle(now, before, middle);
        mesh.AddTriangle(before, before + 1, now + 1);
        mesh.AddTriangle(before, now + 1, now);
        mesh.AddTriangle(before + 1, before + 2, now + 2);
        mesh.AddTriangle(before + 1, now + 2, now + 1);
        // Finds the corner of the quarter in which the segment lies: with 4 segments, step 6 gives
        // 5 / 4 = 1, the upper left.
        if (fullRect) mesh.AddTriangle(before + 2, (i - 1) / segments, now + 2);
    }
    constexpr int firstOuter = middle + 3;
    // Visits the rim vertices, which are three apart: with 4 segments from 7 to 52, the last one
    // paired with 55. With filled corners the rim is no outer edge and is left out.
    for (int outer = firstOuter; outer < firstOuter + 12 * segments && !fullRect; outer += 3) {
        VertexHelperUtility::SoftenEdge(mesh, outer + 3, outer);
    }
}

}
