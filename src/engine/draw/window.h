#pragma once

#include <SDL2/SDL_events.h>

#include <cstdint>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/draw/painter.h"
#include "engine/math.h"

namespace quintara::engine {

enum class EPointerPhase { Down, Move, Up, Cancel };

// A finger or the left mouse button. The mouse also moves while the button is up. Positions are in pixels from the
// lower left corner.
struct PointerEvent {
    int id;  // the lowest id that was free when the pointer came down
    EPointerPhase phase;
    Vector2 position;
};
struct OtherButtonEvent {  // a mouse button that the controls ignore
    int button;            // SDL's number
    bool isDown;
    Vector2 position;
};
struct KeyEvent {
    std::string name;  // "A", "Return", "Left"
    bool isDown;
    bool isRepeat;
    bool isBack;  // escape, or the back key of a phone
    bool hasShift, hasControl;
};
struct TextEvent {
    std::string text;
};
struct TextEditingEvent {  // text that an input method is still composing
    std::string text;
    int start, length;  // the part being edited, in characters
};
struct WheelEvent {
    Vector2 position;
    Vector2 steps;  // up and right are above 0
};
struct FocusEvent {
    bool hasFocus;
};
struct PauseEvent {
    bool isPaused;
};
struct ResizeEvent {  // also sent when the content was lost and must be drawn again
    int width, height;
};
struct QuitEvent {};

using WindowEvent = std::variant<PointerEvent, OtherButtonEvent, KeyEvent, TextEvent, TextEditingEvent, WheelEvent,
                                 FocusEvent, PauseEvent, ResizeEvent, QuitEvent>;

void OpenInBrowser(const std::string& url);

// The game's window. There can be one at a time.
class Window {
public:
    // Opens a window of that size, or a smaller one with the same proportions if the display is too small. Throws if
    // there is no display.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Painter& GetPainter() { return *painter; }
    void SetIcon(Bitmap icon);

    int Width() const;  // in pixels
    int Height() const;
    float DotsPerInch() const;
    Rect SafeArea() const;  // the part that no notch covers

    // What has happened since the last call. The list is valid until the next one.
    const std::vector<WindowEvent>& TakeEvents();

    // Text is only entered between these calls. `area` is the text field, which an on-screen keyboard should not cover.
    void StartTextInput(const Rect& area);
    void StopTextInput();

    void SetMaySleep(bool value);

private:
    void Translate(const SDL_Event& event);
    void TranslateWindow(const SDL_Event& event);
    void SetPaused(bool value);
    void MovePointer(std::int64_t finger, EPointerPhase phase, Vector2 position);
    void CancelPointers();
    Vector2 FromWindow(int x, int y) const;  // returns the centre of the pixel

    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> window;
    std::unique_ptr<Painter> painter;
    std::vector<WindowEvent> events;
    bool isPaused = false;
    struct Pointer {
        std::int64_t finger;
        Vector2 position;
        bool isDown;
    };
    std::vector<Pointer> pointers;  // by id
};

}
