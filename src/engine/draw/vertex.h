#pragma once

#include "engine/math.h"

namespace quintara::engine {

struct Vertex {
    Vector2 position;  // in pixels from the lower left corner
    Color color;
    Vector2 uv;  // as a share of the picture, from its lower left corner
};

enum class EBlendMode { Normal, Additive };

}
