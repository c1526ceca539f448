/*
 * Finds out which graphics are visible, in which order and through which view, and uses that for
 * touches and for drawing. Arrange walks the active objects and rebuilds the lists of shown
 * graphics, views and outlines; the entries refer to views and outlines by index, so the lists
 * belong together, and HitTest, Survey and Draw begin by renewing them. Draw then updates the
 * screen vertices through Prepare and paints if anything differs from the last painted frame.
 */
#include "engine/ui/stage.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"
#include "engine/log.h"
#include "engine/scenes.h"

namespace quintara::engine {

void Stage::Remove(Graphic& graphic) {
    std::erase(PartsOf(graphic).graphics, &graphic);
    ForgetEmpty(graphic);
}

// The object must still have an entry. It is dropped once no graphic, canvas, group or mask is
// left in it.
void Stage::ForgetEmpty(const Component& component) {
    const auto own = parts.find(component.Object().Id());
    const auto& [graphics, canvas, group, mask] = own->second;
    if (graphics.empty() && !canvas && !group && !mask) parts.erase(own);
}

template<class F> void Stage::ForEachRoot(const F& visit) const {
    const auto& system = The<SceneSystem>();
    auto scenes = system.LoadedScenes();
    // This scene is visited last, so with equal sorting its graphics lie above those of the
    // others.
    scenes.push_back(system.FindScene("Kept"));
    for (const Scene* scene : scenes) {
        for (const auto& root : scene->Roots()) {
            if (root->IsActive()) visit(*root);
        }
    }
}

void Stage::FillScreens() {
    ForEachRoot([&](const SceneObject& root) { FillScreens(root); });
}

void Stage::FillScreens(const SceneObject& object) {
    const auto own = parts.find(object.Id());
    if (own != parts.end() && own->second.canvas) {
        // The search ends at the outermost canvas of a branch, so canvases below it are not told
        // to fill the screen.
        own->second.canvas->FillScreen();
        return;
    }
    for (const auto& child : object.Children()) {
        if (child->IsActive()) FillScreens(*child);
    }
}

void Stage::Arrange() {
    shown.clear();
    outlines.clear();
    views.assign(1, The<Screen>().WorldView());
    ForEachRoot([&](const SceneObject& root) { Visit(root, {}); });
    const auto isBehind = [](const Shown& a, const Shown& b) { return a.sorting < b.sorting; };
    // The sort must be stable: with equal sorting the order of the walk remains, in which children
    // come after their parents and are drawn over them. The check saves the sort when the order is
    // right already.
    if (!std::is_sorted(shown.begin(), shown.end(), isBehind)) std::stable_sort(shown.begin(), shown.end(), isBehind);
}

// The place is passed by value, so what an object changes in it holds for its descendants but not
// for its siblings.
void Stage::Visit(const SceneObject& object, Place place) {
    const auto found = parts.find(object.Id());
    if (found != parts.end()) {
        const auto isOn = [](const Component* part) { return part && part->IsEnabled() && !part->IsLeaving(); };
        const auto& [graphics, canvas, group, mask] = found->second;
        if (canvas && !canvas->IsLeaving()) {
            // A disabled canvas hides its whole branch, whereas one that is leaving is treated as
            // if it were gone.
            if (!canvas->IsEnabled()) return;
            if (!place.isOnCanvas) {
                place.view = static_cast<int>(views.size());
                views.push_back(canvas->GetView());
            }
            // A nested canvas keeps the view of the outermost one, and also its sorting unless it
            // has its own.
            if (!place.isOnCanvas || canvas->HasOwnSorting()) place.sorting = canvas->GetSorting();
            place.isOnCanvas = true;
        }
        if (isOn(group)) {
            // Groups add up: 0.5 within 0.5 shows graphics at 0.25. Once a group lets touches
            // through, no group below it can take them again.
            place.alpha *= group->Alpha();
            place.takesTouches &= group->BlocksTouches();
        }
        for (Graphic* graphic : graphics) {
            if (!isOn(graphic)) continue;
            const Sorting* const own = graphic->OwnSorting();
            // Outside of a canvas, a graphic needs its own sorting to be shown.
            if (!own && !place.isOnCanvas) continue;
            shown.push_back({place, graphic});
            if (own) shown.back().sorting = *own;
        }
        // The mask is applied after the graphics of its own object have been added, so it clips
        // the descendants and not those.
        if (isOn(mask)) {
            const Transform& transform = object.GetTransform();
            const Matrix toScreen = views[place.view].Transformation() * transform.LocalToWorld();
            Outline outline = RoundedOutline(transform.LocalRect(), mask->CornerRadius());
            for (Vector2& corner : outline) corner = static_cast<Vector2>(toScreen.Point(corner));
            // Nested masks leave what they have in common. The outer outline stays in the list,
            // because siblings still refer to it.
            if (place.outline >= 0) outline = Common(outline, outlines[place.outline]);
            place.outline = static_cast<int>(outlines.size());
            outlines.push_back(std::move(outline));
        }
    }
    for (const auto& child : object.Children()) {
        if (child->IsActive()) Visit(*child, place);
    }
}

static Vector2 ScreenToGraphic(const Graphic& graphic, const View& view, Vector2 screenPoint) {
    return static_cast<Vector2>(graphic.GetTransform().WorldToLocal().Point(view.ToWorld(screenPoint)));
}

// A graphic with a scale of 0 cannot be touched: the inverse of its matrix would map every touch to its pivot.
static bool HasArea(const Graphic& graphic) {
    const Matrix& toWorld = graphic.GetTransform().LocalToWorld();
    return Cross(toWorld.x, toWorld.y) != Vector3();
}

static bool IsTouchedAt(const Graphic& graphic, const View& view, Vector2 screenPoint) {
    if (!graphic.IsTouchTarget() || !HasArea(graphic)) return false;
    if (!graphic.IsHit(ScreenToGraphic(graphic, view, screenPoint))) return false;
    // Any filter on the object can refuse the touch, and an object without filters accepts it.
    return std::ranges::all_of(graphic.Object().Components(), [&](const auto& component) {
        auto* const filter = dynamic_cast<ITouchFilter*>(component.get());
        return !filter || filter->AcceptsTouch(screenPoint);
    });
}

std::vector<Graphic*> Stage::HitTest(Vector2 screenPoint) {
    Arrange();
    std::vector<Graphic*> hit;
    // Going backwards puts the topmost graphic first in the result.
    for (auto each = shown.rbegin(); each != shown.rend(); ++each) {
        if (!each->takesTouches || !IsTouchedAt(*each->graphic, views[each->view], screenPoint)) continue;
        if (each->outline < 0 || Contains(outlines[each->outline], screenPoint)) hit.push_back(each->graphic);
    }
    return hit;
}

std::vector<PlacedGraphic> Stage::Survey() {
    Arrange();
    std::vector<PlacedGraphic> all;
    all.reserve(shown.size());
    for (const Shown& each : shown) {
        const bool isMasked = each.outline >= 0;
        // View and outline are copied, so the result does not depend on lists that the next
        // Arrange rebuilds. The flag tells a graphic without a mask from one whose outline is
        // empty.
        all.push_back({each.graphic, views[each.view], isMasked ? outlines[each.outline] : Outline(), isMasked,
                       each.alpha, each.takesTouches});
    }
    return all;
}

Vector2 PlacedGraphic::ToScreen(Vector2 local) const {
    return view.ToScreen(graphic->GetTransform().LocalToWorld().Point(local));
}

Vector2 PlacedGraphic::ToLocal(Vector2 screenPoint) const { return ScreenToGraphic(*graphic, view, screenPoint); }

bool PlacedGraphic::TakesTouchAt(Vector2 screenPoint) const {
    return takesTouches && IsTouchedAt(*graphic, view, screenPoint) && !IsMaskedAt(screenPoint);
}

void Stage::SetPainter(Painter* value) {
    painter = value;
    Redraw();
}

void Stage::Draw() {
    hasDrawn = false;
    if (!painter) return;
    Arrange();
    const Vector2 size = The<Screen>().Size();
    bool isNew = size != lastSize || shown != lastShown || outlines != lastOutlines;
    // Unlike ||, this operator calls Prepare even when isNew is true already. Otherwise the
    // remaining graphics would be painted with old vertices.
    for (const Shown& each : shown) isNew |= Prepare(each);
    if (!isNew) return;
    painter->Begin(static_cast<int>(size.x), static_cast<int>(size.y), background);
    for (const Shown& each : shown) Draw(each);
    painter->End();
    hasDrawn = true;
    lastSize = size;
    // Swapped after painting only, so the comparison is with what is on the screen. The old lists
    // keep their memory for the next Arrange.
    lastShown.swap(shown);
    lastOutlines.swap(outlines);
}

bool Stage::Prepare(const Shown& each) {
    Graphic& graphic = *each.graphic;
    Matrix toScreen = views[each.view].Transformation() * graphic.GetTransform().LocalToWorld();
    const float pixelsPerUnit = toScreen.y.Length();
    if (each.alpha <= 0 || pixelsPerUnit <= 0) {  // invisible, so its triangles are not needed
        graphic.look = {};
        // A graphic that has just vanished still had bounds, which causes one more painting
        // without it. After that, it reports no change.
        return std::exchange(graphic.bounds, {}) != Rect();
    }
    // Set before GetMesh, because filling a mesh may use this scale for soft edges.
    graphic.pixelsPerUnit = pixelsPerUnit;
    try {
        graphic.GetMesh();
    } catch (const std::exception& exception) {
        // A graphic that fails to build its mesh is logged and does not keep the others from being
        // drawn.
        Log::Exception(exception, graphic.Object().name);
    }
    // Text at rest is moved to whole pixels, while moving text keeps its fractions and glides. The
    // matrix is stored before rounding: a text at 10.4 that was compared with its rounded 10 would
    // seem to move in each frame.
    const bool isResting = toScreen == std::exchange(graphic.lastToScreen, toScreen) || graphic.onScreen.empty();
    if (graphic.IsText() && isResting) {
        toScreen.origin = {std::round(toScreen.origin.x), std::round(toScreen.origin.y)};
    }
    const Material& material = graphic.GetMaterial();
    const Color tint = material.color * Color{1, 1, 1, each.alpha};
    const Graphic::Look look{toScreen, tint, material.blendMode, graphic.meshVersion};
    if (look == graphic.look) return false;
    graphic.look = look;

    float alpha = 0;
    graphic.onScreen = graphic.mesh.vertices;
    for (Vertex& vertex : graphic.onScreen) {
        vertex.position = static_cast<Vector2>(toScreen.Point(vertex.position));
        vertex.color = vertex.color * tint;
        alpha = std::max(alpha, vertex.color.a);
    }
    // If all vertices are transparent, the bounds are empty, as for an invisible graphic above.
    graphic.bounds = alpha > 0 ? BoundsOf(graphic.onScreen) : Rect();
    return true;
}

void Stage::Draw(const Shown& each) {
    const Graphic& graphic = *each.graphic;
    const Vector2 size = The<Screen>().Size();
    if (!graphic.bounds.Overlaps({0, 0, size.x, size.y})) return;
    const EBlendMode mode = graphic.look.blendMode;
    // Bounds that lie within the outline need no clipping, which saves building a second mesh.
    if (each.outline < 0 || Contains(outlines[each.outline], graphic.bounds)) {
        engine::Draw(*painter, graphic.onScreen, graphic.mesh, mode);
        return;
    }
    Mesh visible;
    AddClipped(visible, {graphic.onScreen, graphic.mesh.indices, graphic.mesh.runs}, outlines[each.outline]);
    engine::Draw(*painter, visible.vertices, visible, mode);
}

}
