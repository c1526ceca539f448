/*
 * Reshapes, frames and clips graphics, shows parts of their pictures and filters touches. Two
 * effects override ModifyMesh itself and so bypass the base's test for an active component; the
 * other two mesh effects use ChangeMesh. The touch filter stands apart and works on screen points
 * instead of meshes.
 */
#include "ui/effects/shapes_and_masks.h"

#include <algorithm>
#include <utility>

#include "engine/ui/image.h"
#include "engine/ui/screen.h"
#include "ui/effects/vertex_helper_utility.h"

namespace quintara::ui {

using engine::Mesh;
using engine::Rect;
using engine::Vector2;
using engine::Vertex;
using VertexHelperUtility::GetPoint;
using VertexHelperUtility::GetUVRect;

void SkewedUIRect::Describe(engine::Description<SkewedUIRect>& d) {
    using D = SkewedUIRect;
    d.Base<Component>().Fields<&D::LowerLeft, &D::UpperLeft, &D::UpperRight, &D::LowerRight>();
}

void SkewedUIRect::ModifyMesh(Mesh& mesh) {
    // The corners are assigned by index, which only suits a plain quad; other meshes pass
    // unchanged.
    if (mesh.vertices.size() != 4) return;
    const Rect area = GetTransform().LocalRect(), uv = GetUVRect(mesh);
    const Vector2 corners[] = {LowerLeft, UpperLeft, UpperRight, LowerRight};
    for (int i = 0; i < 4; ++i) {
        mesh.vertices[i].position = GetPoint(corners[i], area);
        // Moves the picture's coordinates along with the corner, so the picture is cut off rather
        // than distorted.
        mesh.vertices[i].uv = GetPoint(corners[i], uv);
    }
    for (int i = 0; i < 4; ++i) VertexHelperUtility::SoftenEdge(mesh, i, (i + 1) % 4);
}

void UIRectBorder::Describe(engine::Description<UIRectBorder>& d) {
    d.Base<Component>().Fields<&UIRectBorder::thickness>();
}

void UIRectBorder::ModifyMesh(Mesh& mesh) {
    const Rect whole = VertexHelperUtility::GetMeshBounds(mesh);
    if (thickness <= 0) mesh.Clear();
    if (mesh.vertices.empty() || whole.width <= 0 || whole.height <= 0) return;
    const engine::Color color = mesh.vertices.front().color;
    // The side bars take the full height and the other two fit between them, so no corner is drawn
    // twice: a width of 100 and a thickness of 10 leave 80.
    const float t = thickness, right = whole.Max().x - t, top = whole.Max().y - t, between = whole.width - 2 * t;
    mesh.Clear();
    for (const Rect& bar : {Rect{whole.x, whole.y, t, whole.height}, Rect{whole.x + t, top, between, t},
                            Rect{right, whole.y, t, whole.height}, Rect{whole.x + t, whole.y, between, t}}) {
        VertexHelperUtility::AddQuad(mesh, bar, whole, color);
    }
}

void RectTransformMask::Describe(engine::Description<RectTransformMask>& d) {
    d.Base<Component>().Fields<&RectTransformMask::container>();
}

void RectTransformMask::SetContainer(engine::Transform* value) {
    container = value;
    SetVerticesDirty();
}

void RectTransformMask::ChangeMesh(Mesh& mesh, const Rect&) {
    if (!container) return;
    engine::Outline outline;
    // Going through world space lets the container have another parent, rotation or scale than
    // this element.
    const engine::Matrix toLocal = GetTransform().WorldToLocal();
    for (const engine::Vector3& corner : container->WorldCorners()) {
        outline.push_back(static_cast<Vector2>(toLocal.Point(corner)));
    }
    // The exchange empties the mesh and passes on its old triangles, so only the clipped pieces
    // end up in it.
    AddClipped(mesh, std::exchange(mesh, {}), outline);
}

void ImageUVMask::Describe(engine::Description<ImageUVMask>& d) {
    using D = ImageUVMask;
    d.Base<Component>().Fields<&D::left, &D::right, &D::bottom, &D::top>().Call<&D::SetNativeSize>("SetNativeSize");
}

void ImageUVMask::SetNativeSize() {
    auto* const image = Object().Get<engine::Image>();
    if (!image) return;
    // Has to come first: the shares below then apply to the full size, and repeated calls do not
    // shrink the image further.
    image->SetNativeSize();
    GetTransform().SetSizeDelta(GetTransform().SizeDelta() * Vector2{right - left, top - bottom});
}

void ImageUVMask::ChangeMesh(Mesh& mesh, const Rect&) {
    const Rect uv = GetUVRect(mesh);
    if (uv.width <= 0 || uv.height <= 0) return;
    const Vector2 low = GetPoint({left, bottom}, uv), high = GetPoint({right, top}, uv);
    const Rect part{low.x, low.y, high.x - low.x, high.y - low.y};
    for (Vertex& vertex : mesh.vertices) {
        // Takes the share within the old coordinates and applies it to the part: from 0.25 to
        // 0.75, a share of 1 becomes 0.75.
        vertex.uv = GetPoint(VertexHelperUtility::GetVertexUV(vertex.uv, uv), part);
    }
}

void InteractableAreaMask::Describe(engine::Description<InteractableAreaMask>& d) {
    d.Base<Component>().Fields<&InteractableAreaMask::interactableAreas>();
}

void InteractableAreaMask::RemoveArea(const engine::Transform& area) {
    const auto found = std::ranges::find(interactableAreas, &area, &engine::Ref<engine::Transform>::Get);
    // Removes one entry per call, so an area that was added twice stays in effect once.
    if (found != interactableAreas.end()) interactableAreas.erase(found);
}

bool InteractableAreaMask::AcceptsTouch(Vector2 screenPoint) {
    // Without areas every touch is accepted, and empty references are skipped.
    return std::ranges::none_of(interactableAreas, [&](const engine::Ref<engine::Transform>& area) {
        return area && engine::ContainsScreenPoint(*area, screenPoint);
    });
}

}
