#pragma once

#include "engine/math.h"

namespace quintara::toolbox::VectorBezier {

using engine::Vector3;

// Points of a Bézier curve from the first to the last point. The points between bend it. t is not clamped.
inline Vector3 Linear(Vector3 p0, Vector3 p1, float t) { return p0 * (1 - t) + p1 * t; }
inline Vector3 Quadratic(Vector3 p0, Vector3 p1, Vector3 p2, float t) {
    return Linear(Linear(p0, p1, t), Linear(p1, p2, t), t);
}
inline Vector3 Cubic(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
    return Linear(Quadratic(p0, p1, p2, t), Quadratic(p1, p2, p3, t), t);
}

}
