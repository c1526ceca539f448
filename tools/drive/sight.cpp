/*
 * Answers questions about the screen from one survey of its graphics, ordered from back to front.
 * A pattern is turned into things with sample points; VisibleOf keeps those with a point that no
 * test in WhyUnseen rejects, and Find picks among them. See takes the first match, whereas Reach
 * also sends an imagined touch through HitAt and insists on a single target. Controls works the
 * other way round, from touchable graphics to the objects that would receive the touch. Describe
 * combines texts and controls into a report.
 */
#include "drive/sight.h"

#include <fnmatch.h>

#include <algorithm>
#include <boost/locale/utf.hpp>
#include <cmath>
#include <iterator>
#include <span>

#include "engine/draw/text_flow.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "engine/ui/input/button.h"
#include "engine/ui/label.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::drive {

using engine::Format;
using engine::Label;
using engine::PlacedGraphic;
using engine::Rect;
using engine::SceneObject;
using engine::The;
using engine::Vector2;

namespace {

constexpr float leastAlpha = 0.1f;  // fainter things count as invisible
constexpr float leastLight = 0.5f;  // a thing counts as covered if less than this share of it is visible

// The displayed text without tags, on one line.
std::string PlainText(const Label& label) {
    std::string text;
    const engine::TextFlow flow(label.Text(), label.Style());
    for (const auto& character : flow.Characters()) {
        const bool isBlank = character.code == ' ' || character.code == '\n' || character.code == U'\u00A0';
        // A space without width takes no room in the displayed line, so it must not appear as a
        // blank in the text.
        const bool isOptionalBreak = character.code == ' ' && character.advance == 0;
        if (!isBlank) boost::locale::utf::utf_traits<char>::encode(character.code, std::back_inserter(text));
        // Runs of blanks become one space, and leading ones are dropped because the text is still
        // empty. "Buy", a line break, two spaces and "now" give "Buy now".
        if (isBlank && !isOptionalBreak && !text.empty() && text.back() != ' ') text += ' ';
    }
    if (text.ends_with(' ')) text.pop_back();
    return text;
}

// The typeid of a reference yields the class of the actual dialog, not the base class.
std::string ClassName(const ui::ADialog& dialog) { return engine::SimpleName(typeid(dialog)); }

// A short path that can also be used as a pattern: the dialog, if there is one, the parent, and the object.
std::string ShortPath(const SceneObject& object) {
    const auto* const dialog = object.GetAbove<ui::ADialog>();
    const SceneObject* const top = dialog ? &dialog->Object() : nullptr;
    if (&object == top) return ClassName(*dialog);
    const SceneObject* const parent = object.Parent();
    // A parent that is the root of the dialog is left out, because the class name already stands
    // for it. An object "Buy" in "Row" in a ShopDialog gives "ShopDialog/Row/Buy".
    const bool namesParent = parent && parent != top && !parent->name.empty();
    return (dialog ? ClassName(*dialog) + "/" : "") + (namesParent ? parent->name + "/" : "") + object.name;
}

bool IsLike(const std::string& text, std::string_view pattern) {
    std::string glob;
    for (const char each : pattern) {
        // Only "*" keeps its special meaning, so "Ready?" matches just that text. Without flags,
        // fnmatch lets "*" match slashes too.
        if (each == '?' || each == '[' || each == '\\') glob += '\\';
        glob += each;
    }
    return fnmatch(glob.c_str(), text.c_str(), 0) == 0;
}

bool IsNamed(const SceneObject& object, std::string_view pattern) {
    if (IsLike(object.name, pattern)) return true;
    const auto* const dialog = object.Get<ui::ADialog>();
    return dialog && IsLike(ClassName(*dialog), pattern);
}

// Whether the names of the path occur in this order among the parents of the object, including itself.
bool LiesAlong(const SceneObject* object, std::string_view path) {
    for (; object; object = object->Parent()) {
        const auto slash = path.rfind('/');
        // Objects that do not match are passed over, so a path may leave out levels. For
        // "Shop/Row", the nearest "Row" is taken first, and "Shop" is then sought above it. Taking
        // the nearest leaves the most parents for the rest.
        if (!IsNamed(*object, path.substr(slash + 1))) continue;
        if (slash == path.npos) return true;
        path = path.substr(0, slash);
    }
    return false;
}

// The last part of the pattern may be a text that contains slashes, so each slash is tried as the end of the path.
template<class F> bool Matches(std::string_view pattern, const SceneObject* owner, const F& matchesEnd) {
    // "A/B/C" is tried as a whole, then as "B/C" below "A", then as "C" below "A/B".
    if (matchesEnd(pattern)) return true;
    for (auto slash = pattern.find('/'); slash != pattern.npos; slash = pattern.find('/', slash + 1)) {
        if (matchesEnd(pattern.substr(slash + 1)) && LiesAlong(owner, pattern.substr(0, slash))) return true;
    }
    return false;
}

// Splits "Buy #2" into "Buy" and 2. Without a number, it is 0.
std::pair<std::string_view, std::size_t> SplitNumber(std::string_view pattern) {
    // Searching from the end keeps earlier marks in the text: "Room #3 #2" is the second "Room
    // #3". If no positive number follows, as in "Room #x", the whole pattern is kept.
    const auto mark = pattern.rfind(" #");
    if (mark == pattern.npos) return {pattern, 0};
    const auto number = engine::ParseNumber<std::size_t>(pattern.substr(mark + 2)).value_or(0);
    return {number > 0 ? pattern.substr(0, mark) : pattern, number};
}

// The area of a label is that of its letters. The area of other graphics is their rectangle.
Rect AreaOf(engine::Graphic& graphic) {
    const Rect rect = graphic.GetTransform().LocalRect();
    const bool fillsRect = !dynamic_cast<Label*>(&graphic) && rect.width > 0 && rect.height > 0;
    // Also serves graphics with an empty rectangle, whose mesh may still cover an area.
    return fillsRect ? rect : BoundsOf(graphic.GetMesh().vertices);
}

void AddPoints(std::vector<Vector2>& points, const PlacedGraphic& layer, const Rect& area) {
    if (area.width <= 0 || area.height <= 0) return;
    // The 25 combinations start with the center, which callers prefer as the point to use. The
    // outermost shares stay slightly inside the edge. In an area of 100 by 50, the first points
    // are (50, 25), (30, 25) and (70, 25).
    constexpr float shares[] = {0.5f, 0.3f, 0.7f, 0.04f, 0.96f};
    for (const float y : shares) {
        for (const float x : shares) points.push_back(layer.ToScreen(area.Min() + area.Size() * Vector2{x, y}));
    }
}

float AlphaOf(const engine::Picture* picture, Vector2 uv) {
    if (!picture) return 1;
    // A share of 1 would be one pixel too far: with a width of 100 it gives 100, which is clamped
    // to 99.
    const auto pixel = [](float share, int count) { return std::clamp(static_cast<int>(share * count), 0, count - 1); };
    return picture->Pixels().At(pixel(uv.x, picture->Width()), pixel(uv.y, picture->Height())).a / 255.0f;
}

// The opacity of a graphic at this point. Letters and additive graphics hide nothing.
float OpacityAt(const PlacedGraphic& layer, Vector2 screenPoint) {
    engine::Graphic& graphic = *layer.graphic;
    const engine::Material& material = graphic.GetMaterial();
    if (layer.alpha <= 0 || material.blendMode == engine::EBlendMode::Additive) return 0;
    if (dynamic_cast<Label*>(&graphic) || layer.IsMaskedAt(screenPoint)) return 0;
    // Without this, the point could not be converted to local coordinates, because all of the
    // graphic lies in one place.
    if (layer.ToScreen({0, 0}) == layer.ToScreen({1, 1})) return 0;  // scaled to nothing

    const Vector2 point = layer.ToLocal(screenPoint);
    const engine::Mesh& mesh = graphic.GetMesh();
    const auto cross = [](Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; };
    float opacity = 0;
    const engine::Picture* picture = nullptr;
    auto run = mesh.runs.begin();
    for (int i = 0; i + 2 < std::ssize(mesh.indices); i += 3) {
        // A run applies from its first index until the next one starts, so the picture is kept
        // across triangles. This needs runs sorted by their first index.
        for (; run != mesh.runs.end() && run->firstIndex <= i; ++run) picture = run->picture;
        const auto &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                   &c = mesh.vertices[mesh.indices[i + 2]];
        // Twice the signed area of the triangle. Its sign cancels out in the divisions below, so
        // both windings work, and a triangle without area is skipped before it could cause a
        // division by zero.
        const float whole = cross(b.position - a.position, c.position - a.position);
        if (whole == 0) continue;
        // The weights of the three corners at the point, with a sum of 1. They are all positive
        // inside the triangle, and at corner a they are 1, 0 and 0. The same weights then blend
        // the alpha and the picture coordinates.
        const float ofB = cross(point - a.position, c.position - a.position) / whole;
        const float ofC = cross(b.position - a.position, point - a.position) / whole, ofA = 1 - ofB - ofC;
        constexpr float edge = -1e-4f;  // tolerance for points on the common edge of two triangles
        if (!(ofA >= edge && ofB >= edge && ofC >= edge)) continue;
        const float alpha = a.color.a * ofA + b.color.a * ofB + c.color.a * ofC;
        // Where triangles of one mesh overlap, the most opaque one counts. They are not
        // multiplied.
        opacity = std::max(opacity, alpha * AlphaOf(picture, a.uv * ofA + b.uv * ofB + c.uv * ofC));
    }
    return opacity * layer.alpha * material.color.a;
}

// The nearest object at or above this one with an enabled component of one of these types. This is the same search as
// in `engine::Input`.
template<class... I> const SceneObject* Receiver(const SceneObject* object) {
    const auto listens = [](const auto& component) {
        // A disabled component does not stop the search, so an object further up may receive the
        // touch instead.
        return component->IsActiveAndEnabled() && (dynamic_cast<I*>(component.get()) || ...);
    };
    while (object && std::ranges::none_of(object->Components(), listens)) object = object->Parent();
    return object;
}

// Null is allowed and gives null, so the result of HitAt can be passed on directly.
const SceneObject* TapReceiver(const SceneObject* object) {
    return Receiver<engine::IPointerClick, engine::IPointerPress>(object);
}

bool IsEnabled(const SceneObject& receiver) {
    const auto* const selectable = receiver.Get<engine::Selectable>();
    // Receivers that are not a Selectable have no disabled state and count as enabled.
    return !selectable || selectable->IsInteractable();
}

// Rows are 16 pixels high, so that things at nearly the same height are sorted from left to right.
// Heights 800 and 803 both give -50, while 780 gives -49 and comes later. The sign is reversed
// because y grows upwards.
std::pair<long, long> ReadingPlace(Vector2 point) { return {std::lround(-point.y / 16), std::lround(point.x)}; }

std::string PlaceText(Vector2 point) {
    return Format("{0} {1}", std::lround(Flipped(point).x), std::lround(Flipped(point).y));
}

std::string Row(Vector2 point, const std::string& text) {
    // Pads the place to 11 characters: "540 960" gets four spaces. For a longer place the unsigned
    // difference becomes a negative int, and the minimum of two spaces applies.
    const std::string place = PlaceText(point);
    return "  " + place + std::string(std::max<int>(2, 11 - place.size()), ' ') + text + "\n";
}

}

// Applying this twice gives the original point, so it serves both directions. It needs the world
// whose screen is meant to be entered.
Vector2 Flipped(Vector2 point) { return {point.x, The<engine::Screen>().Size().y - point.y}; }

// Things keep pointers to the elements of this list, and WhyUnseen relies on their order, so the
// list must not change afterwards.
Sight::Sight() : layers(The<engine::Stage>().Survey()) {}

std::vector<Sight::Thing> Sight::TextsLike(std::string_view pattern) const {
    std::vector<Thing> things;
    for (const Layer& layer : layers) {
        auto* const label = dynamic_cast<Label*>(layer.graphic);
        const std::string text = label ? PlainText(*label) : "";
        // Labels without visible characters are skipped, so even "*" does not find them.
        if (text.empty() || !Matches(pattern, &label->Object(), [&](auto end) { return IsLike(text, end); })) continue;
        // Each text has exactly one layer, its label. Describe depends on this.
        things.push_back({&label->Object(), {&layer}});
        AddPoints(things.back().points, layer, AreaOf(*label));
    }
    return things;
}

std::vector<Sight::Thing> Sight::ObjectsLike(std::string_view pattern) const {
    std::vector<Thing> things;
    for (const Layer& layer : layers) {
        // Each graphic is added to every matching object above it, so an object is found only if
        // it has a graphic on or below it.
        for (const SceneObject* object = &layer.graphic->Object(); object; object = object->Parent()) {
            if (!Matches(pattern, object->Parent(), [&](auto end) { return IsNamed(*object, end); })) continue;
            auto thing = std::ranges::find(things, object, &Thing::object);
            if (thing == things.end()) thing = things.insert(thing, {object});
            thing->layers.push_back(&layer);
            constexpr std::size_t mostSampled = 8;  // enough for a button, and limits the cost for whole dialogs
            // Sampling ends at 200 points, but the layers are still all recorded, because
            // WhyUnseen has to look through them.
            if (thing->points.size() < mostSampled * 25) AddPoints(thing->points, layer, AreaOf(*layer.graphic));
        }
    }
    return things;
}

std::string Sight::WhyUnseen(const Layer& layer, const SceneObject& whole, Vector2 point) const {
    const auto& screen = The<engine::Screen>();
    // Touch areas may be transparent.
    const bool isTouchArea = layer.graphic->IsTouchTarget() && !dynamic_cast<Label*>(layer.graphic);
    // The color of a touch area is ignored, but the alpha of its layer still counts, so a
    // faded-out group hides its touch areas too.
    if (layer.alpha * (isTouchArea ? 1 : layer.graphic->GetColor().a) < leastAlpha) return "is transparent";
    if (layer.ToScreen({0, 0}) == layer.ToScreen({1, 1})) return "is scaled to nothing";
    if (!Rect{0, 0, screen.Size().x, screen.Size().y}.Contains(point)) return "is off screen, at " + PlaceText(point);
    if (!screen.SafeArea().Contains(point)) return "is under the notch, at " + PlaceText(point);
    if (layer.IsMaskedAt(point)) return "is scrolled or clipped out of view, at " + PlaceText(point);
    float light = 1;
    // Covers everything in front of this layer. The address arithmetic requires that the layer is
    // an element of the list and not a copy.
    for (const Layer& front : std::span(&layer + 1, layers.data() + layers.size())) {
        // Parts of the same thing do not cover it, such as an icon on the button that is being
        // examined.
        if (front.graphic->Object().IsBelow(whole)) continue;
        // Several faint graphics can cover a thing together. Two with an opacity of 0.4 leave 0.6
        // and then 0.36 of the light, so the second one is reported.
        light *= 1 - OpacityAt(front, point);
        if (light < leastLight) return "is covered by " + ShortPath(front.graphic->Object());
    }
    return "";
}

std::string Sight::WhyUnseen(const Thing& thing, Vector2 point) const {
    // Remains the answer if no layer contains the point after the conversion to local coordinates.
    std::string reason = "is scaled to nothing";
    for (const Layer* layer : thing.layers) {
        if (!AreaOf(*layer->graphic).Contains(layer->ToLocal(point))) continue;
        reason = WhyUnseen(*layer, *thing.object, point);
        // One visible layer is enough. Otherwise the reason of the foremost layer at this point is
        // returned.
        if (reason.empty()) break;
    }
    return reason;
}

std::vector<Sight::Seen> Sight::VisibleOf(std::vector<Thing> things, std::string& problem) const {
    std::vector<Seen> visible;
    for (Thing& thing : things) {
        std::vector<Vector2> points;
        for (const Vector2 point : thing.points) {
            const std::string reason = WhyUnseen(thing, point);
            if (reason.empty()) points.push_back(point);
            // Keeps the first reason of all. It may be set although something is visible, so it
            // explains a failure only if the result is empty.
            if (problem.empty()) problem = reason;
        }
        if (!points.empty()) visible.push_back({std::move(thing), std::move(points)});
    }
    // Sorts by the first sample point, even if that one is covered, so that the numbering does not
    // depend on which part is visible.
    std::ranges::stable_sort(visible, {}, [](const Seen& seen) { return ReadingPlace(seen.thing.points.front()); });
    return visible;
}

// Visible texts have priority over names, because a button often has the same name as its caption.
std::vector<Sight::Seen> Sight::Find(std::string_view numbered, std::string& problem) const {
    const auto [pattern, number] = SplitNumber(numbered);
    // Shared by both searches, so an obstacle found for a matching text is reported in preference
    // to one for an object.
    std::string reason;
    auto visible = VisibleOf(TextsLike(pattern), reason);
    if (visible.empty()) visible = VisibleOf(ObjectsLike(pattern), reason);
    if (visible.empty()) {
        problem = reason.empty() ? Format("no text or object on the screen is \"{0}\"", pattern)
                                 : Format("\"{0}\" {1}", pattern, reason);
    } else if (number > visible.size()) {
        // Numbers start at 1 and count visible matches only. An empty result always comes with a
        // problem.
        problem = Format("only {0} of \"{1}\" can be seen", visible.size(), pattern);
        return {};
    } else if (number > 0) {
        return {visible[number - 1]};
    }
    return visible;
}

Sight::Found Sight::See(std::string_view pattern) const {
    Found found;
    // Several matches are no problem here, unlike in Reach: the first in reading order is taken.
    if (const auto visible = Find(pattern, found.problem); !visible.empty()) found.point = visible[0].points[0];
    return found;
}

const SceneObject* Sight::HitAt(Vector2 point) const {
    if (!The<engine::Screen>().SafeArea().Contains(point)) return nullptr;
    // Searches from the front, so the foremost graphic that takes the touch wins, even if nothing
    // listens to it.
    const auto hit = std::find_if(layers.rbegin(), layers.rend(), [&](auto& each) { return each.TakesTouchAt(point); });
    return hit == layers.rend() ? nullptr : &hit->graphic->Object();
}

// If the object is part of a control, the touch must reach that control. Other objects, such as cards on the grid, may
// be covered by any control that takes the touch.
std::string Sight::WhyUntappable(const SceneObject& object, Vector2 point) const {
    const SceneObject* const hit = HitAt(point);
    const SceneObject *const receiver = TapReceiver(hit), *const own = TapReceiver(&object);
    // A caption on a button has that button as its own receiver, so the touch must arrive there or
    // below. An object without a receiver accepts whichever control gets the touch.
    const bool isReached = receiver && (!own || receiver->IsBelow(*own));
    if (isReached) return IsEnabled(*receiver) ? "" : "is disabled";
    if (!own) return "is nothing that reacts to a tap";
    return hit ? "cannot be tapped: the touch goes to " + ShortPath(*hit) : "takes no touches";
}

Sight::Found Sight::Reach(std::string_view pattern) const {
    Found found;
    std::vector<Control> reached;
    for (const Seen& seen : Find(pattern, found.problem)) {
        for (const Vector2 point : seen.points) {
            const std::string reason = WhyUntappable(*seen.thing.object, point);
            if (found.problem.empty() && !reason.empty()) found.problem = Format("\"{0}\" {1}", pattern, reason);
            if (!reason.empty()) continue;
            const SceneObject* const receiver = TapReceiver(HitAt(point));
            // A caption and its button lead to the same receiver and count once. Objects without a
            // receiver of their own, such as two cards on one grid, stay separate targets although
            // the same control takes both touches.
            const bool isPartOfKnown = TapReceiver(seen.thing.object) == receiver &&
                                       std::ranges::count(reached, receiver, &Control::object) > 0;
            if (!isPartOfKnown) reached.push_back({receiver, point});
            // One point per match is enough, whether it was added or belongs to a known control.
            break;
        }
    }
    if (reached.size() == 1) return {reached.front().point};
    // Here the problem is set, either by Find or by the first point that could not be tapped.
    if (reached.empty()) return found;
    found.problem =
        Format("\"{0}\" is there {1} times. Choose with \"Parent/{0}\" or \"{0} #2\":", pattern, reached.size());
    for (const Control& each : reached)
        found.problem += Format("\n  {0} at {1}", ShortPath(*each.object), PlaceText(each.point));
    return found;
}

std::vector<Sight::Control> Sight::Controls() const {
    std::vector<Control> controls;
    const auto isKnown = [&](const SceneObject* object) {
        return std::ranges::count(controls, object, &Control::object) > 0;
    };
    for (const Layer& layer : layers) {
        if (!layer.takesTouches || !layer.graphic->IsTouchTarget()) continue;
        const SceneObject& object = layer.graphic->Object();
        // The two can differ: a button in a scrolling list receives the tap, while the list
        // receives the drag. One graphic can thus reveal two controls.
        const SceneObject *const tapped = TapReceiver(&object), *const dragged =
                                                                    Receiver<engine::IPointerDrag>(&object);
        if ((!tapped || isKnown(tapped)) && (!dragged || isKnown(dragged))) continue;
        std::vector<Vector2> points;
        // Uses the whole rectangle, not the area of the letters.
        AddPoints(points, layer, layer.graphic->GetTransform().LocalRect());
        for (const Vector2 point : points) {
            const SceneObject* const hit = HitAt(point);
            // A control is listed only with a point where the touch really arrives, so one that is
            // completely covered is missing from the result.
            const bool isTapped = tapped && TapReceiver(hit) == tapped;
            const bool isDragged = dragged && Receiver<engine::IPointerDrag>(hit) == dragged;
            if (isTapped && !isKnown(tapped)) controls.push_back({tapped, point, true, IsEnabled(*tapped)});
            // An object that takes both taps and drags is listed once, as one that takes taps.
            if (isDragged && !isKnown(dragged) && dragged != tapped) controls.push_back({dragged, point, false, true});
            if ((!tapped || isKnown(tapped)) && (!dragged || isKnown(dragged))) break;
        }
    }
    std::ranges::stable_sort(controls, {}, [](const Control& control) { return ReadingPlace(control.point); });
    return controls;
}

std::string Sight::Places(std::string_view pattern) const {
    std::string text, ignored;
    // The reason for a failure is dropped, so the result is empty if nothing is visible.
    for (const Seen& seen : Find(pattern, ignored)) text += Row(seen.points.front(), ShortPath(*seen.thing.object));
    return text;
}

std::string Sight::Describe() const {
    const auto& scenes = The<engine::SceneSystem>();
    std::string text = "Scene: " + scenes.ActiveScene().Name() + "\nDialogs, the foremost last:";
    for (const auto* controller : scenes.FindAllActive<ui::DialogController>()) {
        for (const auto* dialog : controller->GetOpenDialogs()) {
            text += " " + ClassName(*dialog) + (dialog->IsVisible() ? "" : "(hidden)");
        }
    }
    // The colon is still the last character only if no dialog was added.
    if (text.ends_with(':')) text += " none";

    std::string ignored;
    const std::vector<Seen> texts = VisibleOf(TextsLike("*"), ignored);
    const auto quoted = [](const Seen& seen) {
        return '"' + PlainText(dynamic_cast<Label&>(*seen.thing.layers.front()->graphic)) + '"';
    };
    text += "\nTexts:\n";
    for (const Seen& seen : texts) {
        std::string remark;
        // Checks all sample points, not just the visible ones, to mention what hides a part of a
        // text that can otherwise be seen.
        for (const Vector2 point : seen.thing.points) {
            if (remark.empty()) remark = WhyUnseen(seen.thing, point);
        }
        text += Row(seen.points.front(), quoted(seen) + (remark.empty() ? "" : "  (a part " + remark + ")"));
    }

    text += "Controls:\n";
    for (const Control& control : Controls()) {
        std::string line = ShortPath(*control.object);
        for (const Seen& seen : texts) {
            // Adds the captions to their control, so that it can be recognized even if its object
            // has a meaningless name.
            if (TapReceiver(seen.thing.object) == control.object) line += " " + quoted(seen);
        }
        text += Row(control.point,
                    line + (control.takesTaps ? "" : "  (drag)") + (control.isEnabled ? "" : "  (disabled)"));
    }
    return text;
}

}
