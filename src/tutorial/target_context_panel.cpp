/*
 * Finds the objects a tutorial points at and draws the dimmed area, frames and hand around them.
 * Show creates one frame per target, and each Follow refreshes the targets and derives everything
 * else from their rectangles. The vectors targets, found and frames share their indices. Two kinds
 * of coordinates are in use: places and focus are on the screen, while holes, frames and the hand
 * are local to the panel.
 */
#include "tutorial/target_context_panel.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/scenes.h"
#include "engine/time.h"
#include "engine/ui/canvas.h"
#include "tutorial/tutorial_service.h"

namespace quintara::tutorial {

using engine::Rect;
using engine::SceneObject;
using engine::Transform;
using engine::Vector2;

namespace {

// Dialogs in the background stay active, but their canvas is disabled or transparent.
bool IsShown(const SceneObject& object) {
    if (!object.IsActiveInHierarchy() || object.IsLeaving()) return false;
    // Starts with the object itself and climbs to the root, as any ancestor can hide everything
    // below it.
    for (const SceneObject* each = &object; each; each = each->Parent()) {
        const auto* const canvas = each->Get<engine::Canvas>();
        const auto* const group = each->Get<engine::CanvasGroup>();
        if ((canvas && !canvas->IsEnabled()) || (group && group->Alpha() <= 0)) return false;
    }
    return true;
}

// The path without its first name.
std::string_view Below(std::string_view path) {
    // "Menu/Shop/Button" becomes "Shop/Button", and a single name becomes empty, which tells
    // FindShown that it has arrived.
    const std::size_t end = path.find('/');
    return end == path.npos ? "" : path.substr(end + 1);
}

SceneObject* FindShown(SceneObject& object, std::string_view path) {
    if (!object.IsActive()) return nullptr;
    // An object whose name doesn't match leaves the path as it is, so a path may leave out levels.
    // "Menu/Button" finds a Button inside Menu/Panel: Menu shortens the path to "Button", Panel
    // changes nothing, and Button empties it.
    if (object.name == path.substr(0, path.find('/'))) path = Below(path);
    // A hidden match gives null, and the callers go on with its siblings.
    if (path.empty()) return IsShown(object) ? &object : nullptr;
    for (const auto& child : object.Children()) {
        if (SceneObject* const found = FindShown(*child, path)) return found;
    }
    return nullptr;
}

SceneObject* FindByName(const std::string& path) {
    // Tutorial components found for the path take precedence. The slower walk through all loaded
    // scenes is the fallback.
    for (const TutorialComponent* const part : FindComponents(path)) {
        if (IsShown(part->Object())) return &part->Object();
    }
    for (const engine::Scene* const scene : engine::The<engine::SceneSystem>().LoadedScenes()) {
        for (const auto& root : scene->Roots()) {
            if (SceneObject* const found = FindShown(*root, path)) return found;
        }
    }
    return nullptr;
}

Rect Around(const Rect& a, const Rect& b) {
    // An empty rectangle means that nothing has been collected yet. Without this test the result
    // would stretch to the origin. Otherwise {10, 10, 20, 20} and {40, 0, 10, 10} give {10, 0, 40,
    // 30}.
    if (a == Rect{}) return b;
    const Vector2 low{std::min(a.x, b.x), std::min(a.y, b.y)};
    const Vector2 high{std::max(a.Max().x, b.Max().x), std::max(a.Max().y, b.Max().y)};
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// A negative margin shrinks: {0, 0, 100, 50} with -10 gives {10, 10, 80, 30}.
Rect Grown(const Rect& rect, float margin) {
    return {rect.x - margin, rect.y - margin, rect.width + 2 * margin, rect.height + 2 * margin};
}

Rect PartInside(const Rect& rect, const Rect& area) {
    const Vector2 low{std::max(rect.x, area.x), std::max(rect.y, area.y)};
    const Vector2 high{std::min(rect.Max().x, area.Max().x), std::min(rect.Max().y, area.Max().y)};
    // Without an overlap the size is zero instead of negative, which IsOnScreen relies on.
    return {low.x, low.y, std::max(0.0f, high.x - low.x), std::max(0.0f, high.y - low.y)};
}

Rect ScreenRectOf(const Transform& transform) {
    const engine::View view = engine::ViewOf(transform.Object());
    Rect rect;
    // All corners are projected and enclosed, so a rotated transform still gets an upright
    // rectangle that contains it.
    for (const engine::Vector3& corner : transform.WorldCorners()) {
        const Vector2 point = view.ToScreen(corner);
        rect = Around(rect, {point.x, point.y, 0, 0});
    }
    return rect;
}

bool IsOnScreen(const SceneObject& object) {
    const Vector2 screen = engine::The<engine::Screen>().Size();
    const Rect part = PartInside(ScreenRect(object), {0, 0, screen.x, screen.y});
    return part.width > 0 && part.height > 0;
}

// Fills the areas between the corners of a rectangle and those of a rounded one.
void AddCorners(engine::Mesh& mesh, const Rect& hole, float radius, engine::Color color) {
    constexpr int segments = 8;
    // Limited to half of each side, so that neighbouring arcs don't overlap: a radius of 20 in a
    // hole of 100 by 30 becomes 15.
    radius = std::min({radius, hole.width / 2, hole.height / 2});
    for (const Vector2 side : {Vector2{-1, -1}, Vector2{-1, 1}, Vector2{1, 1}, Vector2{1, -1}}) {
        // The signs in side mirror one calculation into all four corners. For a hole {0, 0, 100,
        // 60} with radius 10, the side {-1, -1} gives corner (0, 0) and middle (10, 10), and the
        // arc runs from (0, 10) to (10, 0).
        const Vector2 corner = hole.Center() + hole.Size() / 2 * side, middle = corner - side * radius;
        const int first = static_cast<int>(mesh.vertices.size());
        mesh.vertices.push_back({corner, color, {}});
        for (int i = 0; i <= segments; ++i) {
            const float angle = engine::pi / 2 * static_cast<float>(i) / segments;
            const Vector2 direction{std::cos(angle), std::sin(angle)};
            mesh.vertices.push_back({middle + direction * side * radius, color, {}});
            // A fan around the corner vertex. Arc point i has the index first + 1 + i, so each
            // triangle joins the previous point with the current one, and the first point has no
            // partner yet.
            if (i > 0) mesh.AddTriangle(first, first + i, first + i + 1);
        }
    }
}

}

// The search runs with every Find, so a target can be described before its object exists.
TutorialTarget::TutorialTarget(std::string path) : getter([path = std::move(path)] { return FindByName(path); }) {}

SceneObject* TutorialTarget::Find() const {
    SceneObject* const found = getter();
    return found && IsShown(*found) ? found : nullptr;
}

TutorialTarget TutorialTarget::OnlyInView() const {
    TutorialTarget target = *this;
    target.isOnlyInView = true;
    return target;
}

Rect ScreenRect(const SceneObject& object) {
    Rect rect = ScreenRectOf(object.GetTransform());
    // An object with almost no extent of its own, such as a mere container, is measured by the
    // graphics below it. The result is widened to at least 160 units around its center: at 2
    // pixels per unit, 100 by 400 pixels become 320 by 400.
    if (rect.width > 1 && rect.height > 1) return rect;
    for (const engine::Graphic* const graphic : object.GetAllBelow<engine::Graphic>(false)) {
        rect = Around(rect, ScreenRectOf(graphic->GetTransform()));
    }
    const float smallest = 160 * engine::The<engine::Screen>().PixelsPerUnit();
    const Vector2 center = rect.Center(), size{std::max(rect.width, smallest), std::max(rect.height, smallest)};
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

Rect ToLocal(const Transform& transform, const Rect& onScreen) {
    // Two opposite corners are enough only while the transform is not rotated against the screen.
    const Vector2 low = engine::ScreenToLocal(transform, onScreen.Min());
    const Vector2 high = engine::ScreenToLocal(transform, onScreen.Max());
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void TutorialHighlightArea::Describe(engine::Description<TutorialHighlightArea>& d) {
    d.Base<Graphic>().Fields<&TutorialHighlightArea::cornerRadius>();
}

void TutorialHighlightArea::Highlight(std::vector<Rect> value) {
    // Follow calls this again and again, so holes that haven't moved must not mark the mesh as
    // dirty.
    if (holes == value) return;
    holes = std::move(value);
    SetDirty();
}

// Covers everything except the holes with rectangles, and then rounds the corners of the holes.
void TutorialHighlightArea::Fill(engine::Mesh& mesh) {
    const Rect all = GetTransform().LocalRect();
    // The sets sort the edges and drop duplicates, so no tile is empty. Edges outside of the area
    // are clamped to its border. One hole in the middle gives four lines each way and nine tiles,
    // of which eight are drawn.
    std::set<float> columns{all.x, all.Max().x}, rows{all.y, all.Max().y};
    for (const Rect& hole : holes) {
        for (const float x : {hole.x, hole.Max().x}) columns.insert(std::clamp(x, all.x, all.Max().x));
        for (const float y : {hole.y, hole.Max().y}) rows.insert(std::clamp(y, all.y, all.Max().y));
    }
    for (auto x = columns.begin(); std::next(x) != columns.end(); ++x) {
        for (auto y = rows.begin(); std::next(y) != rows.end(); ++y) {
            const Rect tile{*x, *y, *std::next(x) - *x, *std::next(y) - *y};
            // Every hole edge inside the area is also a tile edge, so a tile lies wholly inside or
            // outside of a hole and its center decides.
            const auto isOpen = [&](const Rect& hole) { return hole.Contains(tile.Center()); };
            if (std::ranges::none_of(holes, isOpen)) mesh.AddQuad(tile, GetColor());
        }
    }
    for (const Rect& hole : holes) AddCorners(mesh, hole, cornerRadius, GetColor());
}

void TutorialUiContextPanelScript::Describe(engine::Description<TutorialUiContextPanelScript>& d) {
    using D = TutorialUiContextPanelScript;
    d.Base<Component>()
        .Fields<&D::pointers, &D::highlighter, &D::frameTemplate, &D::tutorialHand, &D::takesTaps, &D::margin>();
}

void TutorialUiContextPanelScript::Show(std::vector<TutorialTarget> value) {
    targets = std::move(value);
    found.resize(targets.size());
    for (std::size_t i = 0; i < targets.size(); ++i) {
        frames.push_back(&engine::Instantiate(*frameTemplate, frameTemplate->Object().Parent()));
    }
    // Places everything right away instead of leaving the new frames where the template is.
    Follow();
}

bool TutorialUiContextPanelScript::IsOnTarget(Vector2 screenPoint) const {
    // Tests the bare rectangles on the screen, without the margin of the frame. Targets that are
    // only kept in view have no place and never match.
    return IsPointing() && std::ranges::any_of(places, [&](const Rect& place) { return place.Contains(screenPoint); });
}

void TutorialUiContextPanelScript::Follow() {
    // A list may reuse the target's cell for another entry, so targets are looked up again. Doing that in each frame
    // would be slow.
    constexpr int framesBetweenLookUps = 15;
    const bool isDue = engine::The<engine::Clock>().FrameCount() % framesBetweenLookUps == 0;
    const Rect screen = Grown(GetTransform().LocalRect(), -margin);
    std::vector<Rect> holes;
    places.clear();
    focus = {};
    for (std::size_t i = 0; i < frames.size(); ++i) {
        // A target that is missing or has been hidden is looked up at once, without waiting for
        // the next due frame.
        if (isDue || !found[i] || !IsShown(*found[i])) found[i] = targets[i].Find();
        const bool isFramed = found[i] && !targets[i].IsOnlyInView();
        // Comes before the check for a missing target, so that the frame of a lost one disappears.
        frames[i]->Object().SetActive(isFramed);
        if (!found[i]) continue;
        const Rect onScreen = ScreenRect(*found[i]);
        // Targets that are only kept in view count for the focus, but get neither a frame nor a
        // hole.
        focus = Around(focus, onScreen);
        if (!isFramed) continue;
        places.push_back(onScreen);
        // Grown first and cut afterwards, so the frame stays a margin away from the panel's edge.
        // With a margin of 10 and a panel from -500 to 500, a target from 480 to 510 grows to 470
        // to 520 and is cut to 470 to 490.
        holes.push_back(PartInside(Grown(ToLocal(GetTransform(), onScreen), margin), screen));
        frames[i]->SetLocalPosition(holes.back().Center());
        frames[i]->SetSize(holes.back().Size());
    }
    // Without any targets the pointers stay visible. Otherwise the first target decides, and they
    // vanish while it is missing or scrolled off the screen.
    pointers->SetActive(found.empty() || (found.front() && IsOnScreen(*found.front())));
    if (!pointers->IsActive()) return;
    highlighter->Highlight(std::move(holes));
    if (!frames.empty()) PlaceHand();
}

// The hand points from below, or from above if there is no room. On a wide target it points at the end, so that it does
// not cover the label.
void TutorialUiContextPanelScript::PlaceHand() {
    const Transform& frame = *frames.front();
    const Vector2 size = frame.Size(), middle = static_cast<Vector2>(frame.LocalPosition());
    const Rect all = GetTransform().LocalRect();
    const Vector2 hand = tutorialHand->Size();
    // Local y grows upwards. With the bottom at -500, the middle of the frame at -400 and a hand
    // of 150, the hand would reach -550, so it comes from above.
    const bool isAbove = middle.y - hand.y < all.y;
    const float side = isAbove ? -1.0f : 1.0f;
    // Stops short of the frame's end by 0.3 of its shorter side: for 400 by 100 that is 170 from
    // the middle, for 100 by 100 only 20. From above, the hand is turned by half a circle, so side
    // mirrors x as well as y.
    const float x = middle.x + side * (size.x / 2 - 0.3f * std::min(size.x, size.y));
    // Keeps 0.8 of the hand's width between its position and the panel's edges.
    const float reach = all.width / 2 - 0.8f * hand.x;
    const float center = all.Center().x;
    tutorialHand->SetLocalPosition(
        Vector2{std::clamp(x, center - reach, center + reach), middle.y - side * size.y / 5});
    tutorialHand->SetLocalRotation(engine::Quaternion::FromAngles({0, 0, isAbove ? 180.0f : 0.0f}));

    const float reachOnScreen = hand.y * engine::ViewOf(Object()).PixelsPerUnit();
    const Vector2 tip = engine::ViewOf(Object()).ToScreen(tutorialHand->Position());
    // Adds a strip without width, one hand long, from the tip away from the target, so that the
    // focus includes the hand. With the tip at 300 and a length of 120 it spans 180 to 300 from
    // below, or 300 to 420 from above.
    focus = Around(focus, {tip.x, isAbove ? tip.y : tip.y - reachOnScreen, 0, reachOnScreen});
}

}
