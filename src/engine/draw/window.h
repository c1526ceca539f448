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

// A finger or the mouse, whose left button counts. The mouse also moves when it is not down. All places are in pixels
// from the lower left corner.
struct PointerEvent {
    int id;  // the lowest that is free when it comes down
    EPointerPhase phase;
    Vector2 position;
};
struct OtherButtonEvent {  // of the mouse, which the controls ignore
    int button;            // as SDL counts them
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
struct TextEditingEvent {  // what is being composed and not yet entered
    std::string text;
    int start, length;  // of the part in work, in characters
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
struct ResizeEvent {  // also when what was shown is lost and has to be drawn again
    int width, height;
};
struct QuitEvent {};

using WindowEvent = std::variant<PointerEvent, OtherButtonEvent, KeyEvent, TextEvent, TextEditingEvent, WheelEvent,
                                 FocusEvent, PauseEvent, ResizeEvent, QuitEvent>;

void OpenInBrowser(const std::string& url);

// The game's window. There can be one at a time.
class Window {
public:
    // Opens with that size, or smaller in the same shape where the display is too small. Throws when there is none.
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Painter& GetPainter() { return *painter; }
    void SetIcon(Bitmap icon);

    int Width() const;  // in pixels
    int Height() const;
    float DotsPerInch() const;
    Rect SafeArea() const;  // what no notch covers

    // What has happened since the last call. The list is valid until the next one.
    const std::vector<WindowEvent>& TakeEvents();

    // Texts are entered only in between. The area is that of the text field, which the keyboard should leave visible.
    void StartTextInput(const Rect& area);
    void StopTextInput();

    void SetMaySleep(bool value);
    void Minimize();

private:
    void Translate(const SDL_Event& event);
    void TranslateWindow(const SDL_Event& event);
    void SetPaused(bool value);
    void MovePointer(std::int64_t finger, EPointerPhase phase, Vector2 position);
    void CancelPointers();
    Vector2 FromWindow(int x, int y) const;  // the middle of that place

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
