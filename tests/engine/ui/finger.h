/*
 * Turns a test's touches into pointer events and gives tests a canvas to aim them at. Each event
 * is added to the input and followed by one frame, so its effects can be checked as soon as the
 * call returns. Panels are placed by their lower left corner, so the numbers of an area also serve
 * as positions of touches.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/test_world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/input/input.h"

namespace quintara::engine {

// A finger on the screen of a test. Each of its steps takes a frame.
class Finger {
public:
    explicit Finger(TestWorld& world, int id = 0) : world(world), id(id) {}

    void Down(Vector2 position) { Tell(EPointerPhase::Down, position); }
    void Move(Vector2 position) { Tell(EPointerPhase::Move, position); }
    // Up and Cancel have no position of their own and repeat that of the last step.
    void Up() { Tell(EPointerPhase::Up, last); }
    void Cancel() { Tell(EPointerPhase::Cancel, last); }

    void Down(const SceneObject& object) { Down(MiddleOf(object)); }
    void Tap(const SceneObject& object) {
        Down(object);
        Up();
    }
    void Drag(Vector2 from, Vector2 to, int frames) {
        Down(from);
        // Begins at 1, for Down has already told `from`. From x 101 to 390 in 2 frames, the moves
        // go to 245.5 and 390.
        for (int i = 1; i <= frames; ++i)
            Move(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
        Up();
    }

    static Vector2 MiddleOf(const SceneObject& object) {
        const Transform& transform = object.GetTransform();
        return ViewOf(object).ToScreen(transform.LocalToWorld().Point(transform.LocalRect().Center()));
    }

private:
    void Tell(EPointerPhase phase, Vector2 position) {
        last = position;
        The<Input>().Add(PointerEvent{id, phase, position});
        world.Frames(1);
    }

    TestWorld& world;
    int id;
    Vector2 last;
};

// A world with a canvas that has the screen's coordinates, in pixels from the lower left corner.
class TouchTest : public testing::Test {
protected:
    TouchTest() { canvas.Add<Canvas>(); }

    SceneObject& AddPanel(const char* name, const Rect& area, SceneObject* parent = nullptr) {
        SceneObject& panel = AddEmpty(name, area, parent);
        panel.Add<Image>();
        return panel;
    }
    SceneObject& AddEmpty(const char* name, const Rect& area, SceneObject* parent = nullptr) {
        SceneObject& object = NewObject(name, parent ? parent : &canvas);
        Transform& transform = object.GetTransform();
        // With anchors and pivot at the corner, the position counts from the lower left corner of
        // the parent.
        transform.SetAnchors({0, 0}, {0, 0});
        transform.SetPivot({0, 0});
        transform.SetAnchoredPosition(area.Min());
        transform.SetSizeDelta(area.Size());
        return object;
    }

    TestWorld world;
    SceneObject& canvas = NewObject("Canvas");
    Finger finger{world};
};

}
