#pragma once

#include "engine/math.h"

// Sizes of the game's screen, in pixels. Without a window the game has no display, and any size will do.
namespace quintara::engine {

Vector2 LargestScreenSize();  // the size of the desktop
void SetScreenSize(Vector2 size);

}
