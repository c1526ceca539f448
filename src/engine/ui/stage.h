#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::engine {

// A graphic on the screen, with the values that it inherits from the objects above it.
struct PlacedGraphic {
    Graphic* graphic;
    View view;
    Outline mask;  // on the screen; only meaningful when isMasked
    bool isMasked;
    float alpha;        // of its canvas groups
    bool takesTouches;  // false when a canvas group lets them through

    Vector2 ToScreen(Vector2 local) const;
    Vector2 ToLocal(Vector2 screenPoint) const;
    bool IsMaskedAt(Vector2 screenPoint) const { return isMasked && !Contains(mask, screenPoint); }
    bool TakesTouchAt(Vector2 screenPoint) const;
};

// All visible objects of a world: sorts and draws them, and finds those under a touch.
class Stage {
public:
    // The graphics that take a touch at this point of the screen, the foremost first.
    std::vector<Graphic*> HitTest(Vector2 screenPoint);
    // All graphics from back to front, for tools that examine the screen without drawing it. Valid until the next
    // frame.
    std::vector<PlacedGraphic> Survey();

    // The frame loop's calls.
    void FillScreens();  // updates the root canvases before the layout
    void Draw();

    // Without a painter nothing is drawn, but everything else works as usual.
    void SetPainter(Painter* value);
    void SetBackground(Color value) { background = value; }
    void Redraw() { lastSize = {}; }            // for when the window has lost its content
    bool HasDrawn() const { return hasDrawn; }  // whether the last frame was drawn: frames without a change are skipped

    // Components that are drawn, or influence the drawing, register themselves from their creation until they are
    // destroyed.
    void Add(Graphic& graphic) { PartsOf(graphic).graphics.push_back(&graphic); }
    void Add(Canvas& canvas) { PartsOf(canvas).canvas = &canvas; }
    void Add(CanvasGroup& group) { PartsOf(group).group = &group; }
    void Add(Mask& mask) { PartsOf(mask).mask = &mask; }
    void Remove(Graphic& graphic);
    void Remove(Canvas& canvas) { Remove(canvas, &Parts::canvas); }
    void Remove(CanvasGroup& group) { Remove(group, &Parts::group); }
    void Remove(Mask& mask) { Remove(mask, &Parts::mask); }

private:
    struct Parts {
        std::vector<Graphic*> graphics;
        Canvas* canvas = nullptr;
        CanvasGroup* group = nullptr;
        Mask* mask = nullptr;
    };
    struct Place {  // the values that an object inherits
        Sorting sorting;
        int view = 0;
        int outline = -1;
        float alpha = 1;
        bool takesTouches = true;
        bool isOnCanvas = false;

        friend bool operator==(const Place&, const Place&) = default;
    };
    struct Shown : Place {
        Graphic* graphic;

        friend bool operator==(const Shown&, const Shown&) = default;
    };

    Parts& PartsOf(const Component& component) { return parts[component.Object().Id()]; }
    template<class T> void Remove(const T& part, T* Parts::*place) {
        Parts& own = PartsOf(part);
        if (own.*place == &part) own.*place = nullptr;
        ForgetEmpty(part);
    }
    void ForgetEmpty(const Component& component);
    template<class F> void ForEachRoot(const F& visit) const;

    void FillScreens(const SceneObject& object);
    void Arrange();
    void Visit(const SceneObject& object, Place place);
    bool Prepare(const Shown& each);  // returns whether it looks different now
    void Draw(const Shown& each);

    std::unordered_map<int, Parts> parts;  // by the id of their object

    // The graphics from back to front, as of the last call of `Arrange`.
    std::vector<Shown> shown;
    std::vector<View> views;
    std::vector<Outline> outlines;  // of masks, on the screen

    Painter* painter = nullptr;
    Color background{0, 0, 0, 1};
    bool hasDrawn = false;
    Vector2 lastSize;
    std::vector<Shown> lastShown;  // only to be compared
    std::vector<Outline> lastOutlines;
};

}
