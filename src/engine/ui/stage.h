#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene_object.h"
#include "engine/ui/canvas.h"

namespace quintara::engine {

// A graphic as it stands on the screen, with what it gets from the objects above it.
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

// Everything of a world that can be seen: who stands before whom, what a touch meets, and the drawing.
class Stage {
public:
    // The graphics that take a touch at this point of the screen, the foremost first.
    std::vector<Graphic*> HitTest(Vector2 screenPoint);
    // All graphics from back to front, for tools that examine the screen without drawing it. Valid until the next
    // frame.
    std::vector<PlacedGraphic> Survey();

    // The frame loop's calls.
    void FillScreens();  // with the canvases, when the layout has not begun yet
    void Draw();

    // Without a painter nothing is drawn, and everything else goes on as with one.
    void SetPainter(Painter* value);
    void SetBackground(Color value) { background = value; }
    void Redraw() { lastSize = {}; }            // the picture was lost
    bool HasDrawn() const { return hasDrawn; }  // in the last frame; one that would look like that before is not drawn

    // For what can be seen or decides about it, from its creation until it is destroyed.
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
    struct Place {  // what an object gets from those above it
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
    bool Prepare(const Shown& each);  // says whether it looks different now
    void Draw(const Shown& each);

    std::unordered_map<int, Parts> parts;  // by object

    // From back to front, as it was last asked for.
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
