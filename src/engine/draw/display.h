#pragma once

#include "engine/math.h"

// Sizes of the game's screen, in pixels. Without a window the game has no display, and any size will do.
namespace quintara::engine {

Vector2 LargestScreenSize();  // that the display has room for
void SetScreenSize(Vector2 size);

}
