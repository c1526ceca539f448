/*
 * Builds circles and two-colour rectangles as meshes, vertex by vertex. Setters and copy functions
 * end in SetMeshDirty, which marks the mesh and tries to rebuild it at once; on an inactive
 * component the mark stays and OnEnabled builds the mesh later. GenerateMesh empties the mesh,
 * lets the subclass fill it through GenerateMeshData, and hands it to the filter and renderer of
 * the same object.
 */
#include "toolbox/views/procedural_meshes.h"

#include <cmath>

#include "engine/enum_names.h"
#include "engine/error.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

using engine::Color;
using engine::Mesh;
using engine::Vector2;

void BaseMeshGenerator::Describe(engine::Description<BaseMeshGenerator>& d) {
    d.Base<Component>().Field<&BaseMeshGenerator::material>("m_Material");
}

void BaseMeshGenerator::OnEnabled() {
    if (dirty) GenerateMesh();
}

void BaseMeshGenerator::SetMeshDirty() {
    dirty = true;
    GenerateMesh();
}

void BaseMeshGenerator::GenerateMesh() {
    if (!IsActiveAndEnabled()) return;
    // The mesh is created once and then refilled, so its pointer stays the same over all rebuilds
    // and only the version tells them apart.
    if (!mesh) mesh = std::make_shared<engine::SharedMesh>(engine::SharedMesh{MeshName()});
    mesh->mesh.Clear();
    ++mesh->version;
    GenerateMeshData(mesh->mesh);
    Object().GetOrAdd<engine::MeshFilter>().SetMesh(mesh);
    Object().GetOrAdd<engine::MeshRenderer>().SetMaterial(material);
    // Cleared last: if GenerateMeshData throws, a mark set by SetMeshDirty survives and the next
    // enabling tries again.
    dirty = false;
}

void MeshCircle::Describe(engine::Description<MeshCircle>& d) {
    using D = MeshCircle;
    d.Base<BaseMeshGenerator>()
        .Field<&D::color>("m_Color")
        .Field<&D::fillPercent>("m_fillPercent")
        .Field<&D::fill>("m_fill")
        .Field<&D::thickness>("m_thickness")
        .Field<&D::segments>("m_segments")
        .Field<&D::counterclockwise>("m_counterclockwise");
}

// Writes the fields directly instead of using the setters, so that the mesh is rebuilt once and
// not for each value. The thickness becomes relative to the radius: a circle 200 wide with a
// thickness of 25 gives 25 / 100 = 0.25. Without a width, the old thickness is kept.
void MeshCircle::CopyPropertiesFromUiGradient(const engine::CircleGraphic& circle) {
    color = circle.GetColor();
    fill = circle.IsFilled();
    fillPercent = circle.FillPercent();
    segments = circle.Segments();
    const float radius = circle.GetTransform().Size().x / 2;
    if (radius > 0) thickness = circle.Thickness() / radius;
    SetMeshDirty();
}

void MeshCircle::GenerateMeshData(Mesh& mesh) {
    // A thickness of 0.25 gives an inner radius of 0.375. For a disc both inner vertices of a
    // segment fall on the centre, so its second triangle has no area.
    const float innerRadius = fill ? 0 : Radius * (1 - thickness);
    const auto add = [&](Vector2 p) {
        AddVertex(mesh, p, color, {0.25f - 0.25f * p.x / Radius, 0.5f + 0.5f * p.y / Radius});
    };
    // The angle starts at positive x, which is shown on the left, and a negative turn leads down
    // from there. 25 percent counterclockwise is a turn of -pi / 2, the lower left quarter.
    const float turn = static_cast<float>(fillPercent) / 100 * 2 * engine::pi * (counterclockwise ? -1 : 1);
    Vector2 lastDirection{1, 0};
    float angle = 0;
    // The first pass has angle 0 and adds a quad without width; the other passes cover the turn.
    // 32 segments therefore give 33 quads with 4 vertices each.
    for (int i = 0; i <= segments; ++i) {
        const Vector2 direction{std::cos(angle), std::sin(angle)};
        const int first = static_cast<int>(mesh.vertices.size());
        add(lastDirection * Radius);
        add(direction * Radius);
        add(direction * innerRadius);
        add(lastDirection * innerRadius);
        mesh.AddTriangle(first, first + 3, first + 1);
        mesh.AddTriangle(first + 1, first + 3, first + 2);
        lastDirection = direction;
        angle += turn / static_cast<float>(segments);
    }
}

void RectangularGradient::Describe(engine::Description<RectangularGradient>& d) {
    using D = RectangularGradient;
    d.Fields<&D::gradientMode, &D::startColor, &D::startOffset, &D::endColor, &D::endOffset>();
}

void RectangularMeshGradient::Describe(engine::Description<RectangularMeshGradient>& d) {
    d.Base<BaseMeshGenerator>().Base<RectangularGradient>();
}

void RectangularMeshGradient::CopyPropertiesFromUiGradient(const RectangularGradient& gradient) {
    // Assigns only the gradient part of this object; its material and mesh stay as they are.
    static_cast<RectangularGradient&>(*this) = gradient;
    SetMeshDirty();
}

// Changes the stored colours, so repeated calls multiply up.
void RectangularMeshGradient::MultiplyColors(Color color) {
    startColor = startColor * color;
    endColor = endColor * color;
    SetMeshDirty();
}

void RectangularMeshGradient::GenerateMeshData(Mesh& mesh) {
    if (gradientMode != GradientModes::Horizontal && gradientMode != GradientModes::Vertical) {
        throw engine::OutOfRangeError("There is no gradient mode " + engine::EnumName(gradientMode));
    }
    // Offsets of 0.25 at both ends give the places 0, 0.25, 0.75 and 1, which become 0.5, 0.25,
    // -0.25 and -0.5 along the axis.
    const struct {
        float place;
        Color color;
    } stops[] = {{0, startColor}, {startOffset, startColor}, {1 - endOffset, endColor}, {1, endColor}};
    const bool hasSolidBands = startOffset > 0.0001f || endOffset > 0.0001f;
    // Without solid bands only the first and last stops are used, which makes one quad instead of
    // three.
    for (int i = 0; i < 4; i += hasSolidBands ? 1 : 3) {
        const float along = (1 - 2 * stops[i].place) * HalfSize;
        for (const float side : {HalfSize, -HalfSize}) {
            // The minus sign makes the vertical gradient run upwards and also keeps the winding of
            // the triangles the same in both modes.
            const Vector2 p = gradientMode == GradientModes::Horizontal ? Vector2{along, side} : Vector2{side, -along};
            AddVertex(mesh, p, stops[i].color, {0.5f - 0.5f * p.x / HalfSize, 0.5f + 0.5f * p.y / HalfSize});
        }
    }
    for (int i = 2; i < static_cast<int>(mesh.vertices.size()); i += 2) {
        mesh.AddTriangle(i - 2, i - 1, i);
        mesh.AddTriangle(i, i - 1, i + 1);
    }
}

}
