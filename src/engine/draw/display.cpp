#include "engine/draw/display.h"

#include <SDL2/SDL.h>

#include "engine/ui/screen.h"
#include "engine/world.h"

namespace quintara::engine {

// The program opens one window, and SDL counts from 1.
static SDL_Window* GameWindow() { return SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetWindowFromID(1) : nullptr; }

Vector2 LargestScreenSize() {
    SDL_DisplayMode mode;
    SDL_Window* const window = GameWindow();
    if (!window || SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) != 0) return {1080, 2340};
    return {static_cast<float>(mode.w), static_cast<float>(mode.h)};
}

void SetScreenSize(Vector2 size) {
    SDL_Window* const window = GameWindow();
    if (!window) return The<Screen>().SetSize(size);
    // A window is measured in units, of which one may have several pixels. The screen follows it in the next frame.
    int units, pixels;
    SDL_GetWindowSize(window, &units, nullptr);
    SDL_GetWindowSizeInPixels(window, &pixels, nullptr);
    const float unitsPerPixel = static_cast<float>(units) / static_cast<float>(pixels);
    SDL_SetWindowSize(window, static_cast<int>(size.x * unitsPerPixel), static_cast<int>(size.y * unitsPerPixel));
}

}
