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

// Passes the player's input to the objects that are touched (see pointer.h) and to everybody who listens. The back key
// goes to the application, unless it ends the input of a text.
class Input {
public:
    // Adds an event from the window or a test. It is delivered in the next frame.
    void Add(WindowEvent event);
    void Deliver();  // the frame loop's call

    // Raised wherever a pointer comes down, before the touched objects are told.
    CallbackList<const Pointer&> OnPressed;
    CallbackList<const Pointer&> OnReleased;
    CallbackList<std::string> OnPasted;  // the clipboard's text, while no text field is selected

    const std::vector<WindowEvent>& Events() const { return events; }  // the events of this frame, in their order
    bool WasPressed(std::string_view keys) const;  // in this frame: "Escape", "Ctrl+R" or "Ctrl+Shift+R"
    bool IsAnythingHeld() const { return !presses.empty() || !heldKeys.empty(); }

    // If false, a second finger is ignored while the first is down.
    void SetMultiTouch(bool value) { hasMultiTouch = value; }

    // How many pixels a press must move to become a drag: 10, and proportionally more if the screen has more than
    // `dragDensity` dots per inch.
    int DragThreshold() const;
    void SetDragDensity(float dotsPerInch) { dragDensity = dotsPerInch; }

    // The text field that gets the keys. A press outside of it deselects it.
    InputField* TextField() const { return textField.Get(); }
    void SetTextField(InputField* field);  // null: none
    std::optional<Rect> TextArea() const;  // its place on the screen; null if no text field is selected

private:
    template<class I> struct Taker {
        Ref<Component> component;
        int object;
        I* hook;
    };
    template<class I> using Takers = std::vector<Taker<I>>;

    // What takes a click. The next page's button or the next dialog's is another object, but means the same if it has
    // the same name and place.
    struct Control {
        std::string name;
        Vector2 middle;  // on the screen
    };

    // A pointer that is down, and the components that get its events. They are looked up when it comes down.
    struct Press {
        Pointer pointer;
        Control control;
        Takers<IPointerOver> over;
        Takers<IPointerPress> pressed;
        Takers<IPointerClick> clicked;
        Takers<IPointerDrag> draggable;  // on the pressed object and all above it, the nearest first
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
    template<class E> void Take(const E&) {}  // events that the program handles itself

    void Begin(Press& press, const PointerEvent& event);
    bool IsMeantForLastControl(const Press& press) const;
    void Move(Press& press, Vector2 position);
    void BeginDrag(Press& press);
    void Finish(Press press, bool isCancelled);

    std::vector<WindowEvent> waiting;
    std::vector<WindowEvent> events;
    std::map<int, Press> presses;
    struct {
        Control control;
        Vector2 position;
        double time = -1;  // when the player could first see what it did
        bool isNew = false;
    } lastClick;
    std::vector<int> followed;  // pointers that are down
    std::vector<std::string> heldKeys;
    bool hasMultiTouch = true;
    float dragDensity = 160;
    Ref<InputField> textField;
};

}
