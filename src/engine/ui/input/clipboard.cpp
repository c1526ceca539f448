/*
 * Reads and writes the system clipboard through SDL while its video subsystem is running, and a
 * string of its own otherwise.
 */
#include "engine/ui/input/clipboard.h"

#include <SDL2/SDL.h>

namespace quintara::engine {

static bool HasWindow() { return SDL_WasInit(SDL_INIT_VIDEO) != 0; }

std::string Clipboard::Text() const {
    if (!HasWindow()) return ownText;
    char* const held = SDL_GetClipboardText();
    std::string text = held ? held : "";
    // SDL leaves the returned text to the caller to free.
    SDL_free(held);
    return text;
}

void Clipboard::SetText(const std::string& text) {
    if (HasWindow())
        SDL_SetClipboardText(text.c_str());
    else
        ownText = text;
}

}
