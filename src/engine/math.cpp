#include "engine/math.h"

namespace quintara::engine {

Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vector3();
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float maxDistance) {
    const Vector3 way = to - from;
    const float length = way.Length();
    return length <= maxDistance || length == 0 ? to : from + way / length * maxDistance;
}

Quaternion Quaternion::AboutAxis(Vector3 axis, float degrees) {
    const float half = degrees * pi / 360;
    const Vector3 v = axis.Normalized() * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quaternion Quaternion::FromAngles(Vector3 degrees) {
    return AboutAxis({0, 1, 0}, degrees.y) * AboutAxis({1, 0, 0}, degrees.x) * AboutAxis({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::LookAt(Vector3 forward, Vector3 up) {
    const Vector3 z = forward.Normalized();
    if (z.IsNearZero()) return {};
    Vector3 x = Cross(up, z).Normalized();
    if (x.IsNearZero()) x = Cross({0, 0, 1}, z).Normalized();  // looking along "up"
    if (x.IsNearZero()) x = {1, 0, 0};
    const Vector3 y = Cross(z, x);
    // The longest of the four possible divisors keeps the result exact.
    const float trace = x.x + y.y + z.z;
    Quaternion q;
    if (trace > 0) {
        const float s = 2 * std::sqrt(trace + 1);
        q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    } else if (x.x > y.y && x.x > z.z) {
        const float s = 2 * std::sqrt(1 + x.x - y.y - z.z);
        q = {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    } else if (y.y > z.z) {
        const float s = 2 * std::sqrt(1 + y.y - x.x - z.z);
        q = {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
    } else {
        const float s = 2 * std::sqrt(1 + z.z - x.x - y.y);
        q = {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
    }
    return q.Normalized();
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vector3 operator*(const Quaternion& q, Vector3 v) {
    const Vector3 u{q.x, q.y, q.z};
    const Vector3 t = Cross(u, v) * 2;
    return v + t * q.w + Cross(u, t);
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length > 1e-6f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion{};
}

Vector3 Quaternion::Angles() const {
    const float degrees = 180 / pi;
    const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    if (std::abs(sine) > 0.99999f) return {std::asin(sine) * degrees, 2 * std::atan2(y, w) * degrees, 0};
    return {std::asin(sine) * degrees, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * degrees,
            std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * degrees};
}

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float fraction) {
    const float t = Clamp01(fraction);
    const float sign = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1.0f : 1.0f;  // the shorter way round
    const auto mix = [&](float from, float to) { return from + (sign * to - from) * t; };
    return Quaternion{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)}.Normalized();
}

Matrix Matrix::From(Vector3 position, const Quaternion& rotation, Vector3 scale) {
    return {rotation * Vector3{scale.x, 0, 0}, rotation * Vector3{0, scale.y, 0}, rotation * Vector3{0, 0, scale.z},
            position};
}

Matrix Matrix::Inverse() const {
    const Vector3 yz = Cross(y, z), zx = Cross(z, x), xy = Cross(x, y);
    const float determinant = Dot(x, yz);
    if (determinant == 0) return {{}, {}, {}, {}};
    const float s = 1 / determinant;
    Matrix inverse{{yz.x * s, zx.x * s, xy.x * s}, {yz.y * s, zx.y * s, xy.y * s}, {yz.z * s, zx.z * s, xy.z * s}, {}};
    inverse.origin = -inverse.Vector(origin);
    return inverse;
}

}
