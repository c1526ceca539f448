/*
 * Keeps the triangles of a graphic until something they depend on changes. GetMesh refills the
 * mesh when the graphic is dirty, its rectangle differs or IsOutdated says so, then lets the
 * modifiers on the same object change it. HasNewSize helps graphics made for a certain resolution
 * to decide when they are outdated.
 */
#include "engine/ui/graphic.h"

#include <utility>

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/ui/sprites.h"
#include "engine/ui/stage.h"

namespace quintara::engine {

void Material::Describe(Description<Material>& d) {
    using D = Material;
    d.Base<Asset>().Fields<&D::name, &D::blendMode, &D::color, &D::picture>();
}

const Material& Material::Default() { return The<Material>(); }

void Graphic::Describe(Description<Graphic>& d) {
    using D = Graphic;
    d.Base<Component>().Fields<&D::color>().Field<&D::isTouchTarget>("touchTarget").Fields<&D::material>();
}

void Graphic::SetColor(Color value) {
    if (value == color) return;
    color = value;
    SetDirty();
}

bool Graphic::IsHit(Vector2 point) const { return GetTransform().LocalRect().Contains(point); }

void Graphic::OnCreated() { The<Stage>().Add(*this); }
void Graphic::OnDestroyed() { The<Stage>().Remove(*this); }

const Mesh& Graphic::GetMesh() {
    const Rect rect = GetTransform().LocalRect();
    if (!isDirty && rect == filledRect && !IsOutdated()) return mesh;
    // Cleared before filling, so that a SetDirty during the fill still counts for the next call.
    isDirty = false;
    filledRect = rect;
    filledPixelsPerUnit = pixelsPerUnit;
    // Part of the look that is compared between drawings, so new triangles show up as a change.
    ++meshVersion;
    mesh.runs.clear();
    mesh.Clear();
    Fill(mesh);
    for (const auto& component : Object().Components()) {
        if (auto* const modifier = dynamic_cast<IMeshModifier*>(component.get())) modifier->ModifyMesh(mesh);
    }
    return mesh;
}

bool Graphic::HasNewSize() {
    // Comes before the first return, so that the last value is current at each call.
    const bool isResting = std::exchange(lastPixelsPerUnit, pixelsPerUnit) == pixelsPerUnit;
    if (pixelsPerUnit == filledPixelsPerUnit) return false;
    // If filled at 1, a growing graphic is stretched at 1.2 and 1.4 and refilled at 1.6. Staying
    // at 1.2 for two calls also refills it.
    return isResting || pixelsPerUnit > filledPixelsPerUnit * 1.5f || pixelsPerUnit < filledPixelsPerUnit / 2;
}

void Sorting::Describe(Description<Sorting>& d) { d.Fields<&Sorting::layer, &Sorting::order>(); }

ESortingLayer SortingLayerFromName(std::string_view name) {
    const auto layer = EnumFromName<ESortingLayer>(name);
    if (!layer) Log::Warning("There is no sorting layer '{0}'", name);
    return layer.value_or(ESortingLayer::Default);
}

void WorldGraphic::Describe(Description<WorldGraphic>& d) { d.Base<Graphic>().Fields<&WorldGraphic::sorting>(); }

}
