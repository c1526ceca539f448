/*
 * Opens an SDL window with its painter and turns SDL's events into the game's own. TakeEvents
 * polls SDL and hands each event to Translate, which appends to the list, passes window messages
 * to TranslateWindow and sends the left button and fingers through MovePointer. That method keeps
 * a table of pressed pointers, which a loss of focus clears. Positions leave here in pixels from
 * the lower left corner, whereas SDL counts from the top and, for the mouse, in window units that
 * can be larger than pixels.
 */
#include "engine/draw/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/log.h"

namespace quintara::engine {

namespace {

constexpr std::int64_t mouse = -1;  // stands for the mouse among the ids of fingers
constexpr int leastWidth = 270, leastHeight = 480;

// Without a display SDL falls back to a driver that shows nothing. That is an error unless the user has asked for this
// driver.
void StartVideo() {
    const std::string advice = ". --headless runs the game without a window";
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Error("Cannot use the display: " + (SDL_GetError() + advice));
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    // SDL also takes this hint from the SDL_VIDEODRIVER environment variable, so a driver chosen
    // there counts as asked for.
    const char* const asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    const bool showsNothing = driver == "offscreen" || driver == "dummy" || driver == "evdev";
    if (!showsNothing || (asked && *asked)) return;
    // The window's constructor has not finished when this throws, so its destructor will not shut
    // the video system down.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw Error("There is no display" + advice);
}

SDL_Window* Open(const std::string& title, int width, int height) {
    // Without these two, SDL would report a touch as a mouse click as well and the reverse, and
    // Translate would count one tap as two pointers.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Makes Android's back button arrive as the key SDLK_AC_BACK, which Translate marks as
    // `isBack`.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    // SDL otherwise keeps the screen awake from the start. The hint is read when video starts, so
    // it must be set before StartVideo.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    StartVideo();
    // Starts with the wanted size, so that a display whose bounds cannot be found does not shrink
    // the window to nothing.
    SDL_Rect usable{0, 0, width, height};
    SDL_GetDisplayUsableBounds(0, &usable);
    // One factor for both sides keeps the proportions. A window of 500 by 1000 on a usable area of
    // 1600 by 800 gets min(1, 3.2, 0.76), so it opens at about 380 by 760.
    const float scale =
        std::min({1.0f, static_cast<float>(usable.w) / width, static_cast<float>(usable.h) * 0.95f / height});
    SDL_Window* const window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(width * scale),
                         static_cast<int>(height * scale), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw Error(std::string("Cannot open a window: ") + SDL_GetError());
    // SDL may switch text input on by itself when video starts, but text should come only after
    // StartTextInput.
    SDL_StopTextInput();
    return window;
}

}

void OpenInBrowser(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) Log::Warning("Cannot open {0}: {1}", url, SDL_GetError());
}

// The painter is made from the window's pointer, so `window` must stay declared before `painter`.
// A requested size below the usual minimum lowers the minimum to that size.
Window::Window(const std::string& title, int width, int height)
    : window(Open(title, width, height), SDL_DestroyWindow),
      painter(std::make_unique<Painter>(window.get())) {
    // Set last, because making a renderer can replace the native window, which then loses its minimum size.
    SDL_SetWindowMinimumSize(window.get(), std::min(width, leastWidth), std::min(height, leastHeight));
}

// Members would otherwise be destroyed only after this body, when video is already shut down. The
// painter goes first because it was made for the window.
Window::~Window() {
    painter.reset();
    window.reset();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// The surface borrows the bitmap's memory, which lives until this method returns. SDL keeps its
// own copy of the icon, so the surface can be freed at once. The row length assumes four bytes per
// pixel and no padding.
void Window::SetIcon(Bitmap icon) {
    SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.Row(0), icon.Width(), icon.Height(), 32,
                                                                    icon.Width() * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window.get(), surface);
    SDL_FreeSurface(surface);
}

// On a display with high density this can be larger than the size from SDL_GetWindowSize, in which
// SDL gives mouse positions.
int Window::Width() const {
    int width;
    SDL_GetWindowSizeInPixels(window.get(), &width, nullptr);
    return width;
}

int Window::Height() const {
    int height;
    SDL_GetWindowSizeInPixels(window.get(), nullptr, &height);
    return height;
}

float Window::DotsPerInch() const {
    float dots = 0;
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window.get()), &dots, nullptr, nullptr);
    // `dots` stays 0 if SDL does not know the display's density, and 96 stands in for it.
    return dots > 0 ? dots : 96;
}

Rect Window::SafeArea() const { return {0, 0, static_cast<float>(Width()), static_cast<float>(Height())}; }

const std::vector<WindowEvent>& Window::TakeEvents() {
    events.clear();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Translate(event);
    return events;
}

void Window::Translate(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            // Other buttons bypass MovePointer, so they take no pointer id and are not cancelled
            // when the focus is lost.
            if (event.button.button != SDL_BUTTON_LEFT) {
                events.push_back(OtherButtonEvent{event.button.button, event.type == SDL_MOUSEBUTTONDOWN,
                                                  FromWindow(event.button.x, event.button.y)});
                return;
            }
            return MovePointer(mouse, event.type == SDL_MOUSEBUTTONDOWN ? EPointerPhase::Down : EPointerPhase::Up,
                               FromWindow(event.button.x, event.button.y));
        case SDL_MOUSEMOTION:
            return MovePointer(mouse, EPointerPhase::Move, FromWindow(event.motion.x, event.motion.y));
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const EPointerPhase phase = event.type == SDL_FINGERDOWN ? EPointerPhase::Down
                                        : event.type == SDL_FINGERUP ? EPointerPhase::Up
                                                                     : EPointerPhase::Move;
            // SDL gives finger positions as shares of the window from its top. A y of 0.25 in a
            // window 800 pixels high becomes 600.
            return MovePointer(event.tfinger.fingerId, phase,
                               {event.tfinger.x * Width(), (1 - event.tfinger.y) * Height()});
        }
        case SDL_MOUSEWHEEL: {
            // A flipped wheel reports its steps with the opposite sign, which this undoes.
            const float sign = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
            events.push_back(WheelEvent{FromWindow(event.wheel.mouseX, event.wheel.mouseY),
                                        Vector2{event.wheel.preciseX, event.wheel.preciseY} * sign});
            return;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            const SDL_Keysym& key = event.key.keysym;
            // The name comes from the key's symbol rather than its place, so it follows the
            // keyboard layout.
            events.push_back(KeyEvent{SDL_GetKeyName(key.sym), event.type == SDL_KEYDOWN, event.key.repeat != 0,
                                      key.sym == SDLK_ESCAPE || key.sym == SDLK_AC_BACK, (key.mod & KMOD_SHIFT) != 0,
                                      (key.mod & KMOD_CTRL) != 0});
            return;
        }
        case SDL_TEXTINPUT:
            events.push_back(TextEvent{event.text.text});
            return;
        case SDL_TEXTEDITING:
            events.push_back(TextEditingEvent{event.edit.text, event.edit.start, event.edit.length});
            return;
        case SDL_WINDOWEVENT:
            return TranslateWindow(event);
        case SDL_APP_WILLENTERBACKGROUND:
            return SetPaused(true);
        case SDL_APP_DIDENTERFOREGROUND:
            return SetPaused(false);
        case SDL_RENDER_DEVICE_RESET:
            // The graphics device has lost its textures. They must be forgotten before the game
            // answers the resize event by drawing again.
            painter->ForgetTextures();
            events.push_back(ResizeEvent{Width(), Height()});
            return;
        case SDL_QUIT:
            events.push_back(QuitEvent{});
            return;
        default:
            return;
    }
}

void Window::TranslateWindow(const SDL_Event& event) {
    switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
        case SDL_WINDOWEVENT_EXPOSED:
            painter->ForgetFrame();
            events.push_back(ResizeEvent{Width(), Height()});
            return;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            events.push_back(FocusEvent{true});
            return;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // The release may happen over another window and never arrive here. The cancel events
            // come before the loss of focus in the list.
            CancelPointers();
            events.push_back(FocusEvent{false});
            return;
        case SDL_WINDOWEVENT_MINIMIZED:
            return SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED:  // a minimized window that was maximized before
            return SetPaused(false);
        default:
            return;
    }
}

// Only a change is reported, because SDL also says "restored" of a window that is no longer maximized.
void Window::SetPaused(bool value) {
    // Minimizing and entering the background may both report the same pause, which then yields a
    // single event.
    if (std::exchange(isPaused, value) != value) events.emplace_back(PauseEvent{value});
}

// A pointer's id is its index in `pointers`, and releasing it only marks the slot as free. If two
// fingers hold 0 and 1 and the first is lifted, the next finger gets 0 while the other keeps 1.
void Window::MovePointer(std::int64_t finger, EPointerPhase phase, Vector2 position) {
    auto found = std::ranges::find_if(pointers, [&](const Pointer& p) { return p.isDown && p.finger == finger; });
    const bool isDown = found != pointers.end();
    if (!isDown) {
        // Ignores the rest of a cancelled touch, and a hovering mouse while a finger is down.
        const bool isHovering = finger == mouse && phase == EPointerPhase::Move &&
                                std::ranges::none_of(pointers, [](const Pointer& p) { return p.isDown; });
        // No pointer is down here, so 0 is also the id that the mouse would get if it were pressed
        // now.
        if (isHovering) events.push_back(PointerEvent{0, phase, position});
        if (phase != EPointerPhase::Down) return;
        found = std::ranges::find(pointers, false, &Pointer::isDown);
        // The list grows only when every slot is taken. `insert` returns a fresh iterator, because
        // growing can invalidate the old one.
        if (found == pointers.end()) found = pointers.insert(found, Pointer{});
    }
    *found = {finger, position, phase != EPointerPhase::Up};
    events.push_back(PointerEvent{static_cast<int>(found - pointers.begin()), phase, position});
}

// Reports each pressed pointer at its last known position and frees its slot. MovePointer then no
// longer finds it, so a late release is dropped.
void Window::CancelPointers() {
    for (Pointer& pointer : pointers) {
        if (!std::exchange(pointer.isDown, false)) continue;
        const int id = static_cast<int>(&pointer - pointers.data());
        events.push_back(PointerEvent{id, EPointerPhase::Cancel, pointer.position});
    }
}

void Window::StartTextInput(const Rect& area) {
    int width = 0, height = 0;
    SDL_GetWindowSize(window.get(), &width, &height);
    const float x = static_cast<float>(width) / Width(), y = static_cast<float>(height) / Height();
    // SDL wants window units and the top edge. In a window 400 units and 800 pixels high, an area
    // with y 100 and height 40 has its top at 400 - 140 * 0.5 = 330.
    const SDL_Rect field{static_cast<int>(area.x * x), height - static_cast<int>((area.y + area.height) * y),
                         static_cast<int>(area.width * x), static_cast<int>(area.height * y)};
    SDL_SetTextInputRect(&field);
    SDL_StartTextInput();
}

void Window::StopTextInput() { SDL_StopTextInput(); }

void Window::SetMaySleep(bool value) {
    if (value == (SDL_IsScreenSaverEnabled() == SDL_TRUE)) return;
    value ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

Vector2 Window::FromWindow(int x, int y) const {
    int width = 0, height = 0;
    SDL_GetWindowSize(window.get(), &width, &height);
    // With 400 by 300 units shown as 800 by 600 pixels, the point (10, 0) becomes (10.5 * 2, 600 -
    // 0.5 * 2) = (21, 599).
    return {(x + 0.5f) * Width() / width, Height() - (y + 0.5f) * Height() / height};
}

}
