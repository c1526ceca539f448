#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback_list.h"
#include "engine/draw/window.h"
#include "engine/ui/input/pointer.h"

namespace quintara::engine {

class InputField;

// What the player does, told to those who are touched and to everybody who listens. See pointer.h for who is touched.
// The back key goes to the application, unless it ends the entering of a text.
class Input {
public:
    // Takes what the window tells, or what a test makes up. It is delivered with the next frame.
    void Add(WindowEvent event);
    void Deliver();  // the frame loop's call

    CallbackList<const Pointer&> OnPressed;  // wherever a pointer comes down; before those that are touched hear of it
    CallbackList<const Pointer&> OnReleased;
    CallbackList<std::string> OnPasted;  // the clipboard's text, while no text field is selected

    const std::vector<WindowEvent>& Events() const { return events; }  // what this frame has brought, in its order
    bool WasPressed(std::string_view keys) const;  // in this frame: "Escape", "Ctrl+R" or "Ctrl+Shift+R"
    bool IsAnythingHeld() const { return !presses.empty() || !heldKeys.empty(); }

    // Without it a second finger is ignored while the first is down.
    void SetMultiTouch(bool value) { hasMultiTouch = value; }

    // A press becomes a drag when it has moved this many pixels: 10, and on a screen with more dots per inch than the
    // density as many more.
    int DragThreshold() const;
    void SetDragDensity(float dotsPerInch) { dragDensity = dotsPerInch; }

    // The text field that gets the keys. A press outside of it takes them away.
    InputField* TextField() const { return textField.Get(); }
    void SetTextField(InputField* field);  // null: none
    std::optional<Rect> TextArea() const;  // its place on the screen; while there is one, the window takes texts

private:
    template<class I> struct Taker {
        Ref<Component> component;
        int object;
        I* hook;
    };
    template<class I> using Takers = std::vector<Taker<I>>;

    // Those who are told of a pointer, as they were there when it came down.
    struct Press {
        Pointer pointer;
        Takers<IPointerOver> over;
        Takers<IPointerPress> pressed;
        Takers<IPointerClick> clicked;
        Takers<IPointerDrag> draggable;  // all above, the nearest first
        Takers<IPointerDrag> dragged;
        bool mayBecomeDrag = true;
    };

    template<class I> static Takers<I> TakersOn(const SceneObject& object);
    template<class I> static Takers<I> NearestTakers(const SceneObject* object);
    template<class I, class... A, class... B> static void Tell(const Takers<I>& takers, void (I::*hook)(A...), B&&...);
    template<class I> static void End(Takers<I>& takers, void (I::*hook)(const Pointer&), const Pointer& pointer,
                                      bool onlyDisabled = false);

    bool IsFollowed(const PointerEvent& event);
    void Take(const PointerEvent& event);
    void Take(const KeyEvent& event);
    void Take(const TextEvent& event);
    void Take(const TextEditingEvent& event);
    void Take(const WheelEvent& event);
    void Take(const FocusEvent& event);
    template<class E> void Take(const E&) {}  // what the program itself answers

    void Begin(Press& press, const PointerEvent& event);
    void Move(Press& press, Vector2 position);
    void BeginDrag(Press& press);
    void Finish(Press press, bool isCancelled);

    std::vector<WindowEvent> waiting;
    std::vector<WindowEvent> events;
    std::map<int, Press> presses;
    std::vector<int> followed;  // pointers that are down
    std::vector<std::string> heldKeys;
    bool hasMultiTouch = true;
    float dragDensity = 160;
    Ref<InputField> textField;
};

}
