/*
 * Provides the arithmetic for positions, rotations, colours, areas and transforms as small value
 * types with public fields. Vector operators work component by component, and the `Lerp` functions
 * for numbers, vectors and colours limit their fraction to 0 to 1, so callers need not clamp it. A
 * `Matrix` is built from a position, a `Quaternion` and a scale; it keeps the result as three axes
 * and an origin, and multiplying matrices chains the steps from one space to the next.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace quintara::engine {

constexpr float pi = 3.14159265358979f;

inline float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }
// A fraction beyond the ends stays at the ends: `Lerp(10, 20, 1.5f)` gives 20, not 25.
inline float Lerp(float a, float b, float fraction) { return a + (b - a) * Clamp01(fraction); }
// The tolerance grows with the larger value but never falls below 1e-6. Near 1000 it is 0.001,
// because a fixed 1e-6 would be finer than the steps of a float there; near 0 the fixed part takes
// over, because a purely relative tolerance would shrink to nothing.
inline bool IsNear(float a, float b) {
    return std::abs(a - b) <= std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 1e-6f);
}

struct Vector2 {
    float x = 0, y = 0;

    friend constexpr bool operator==(Vector2, Vector2) = default;
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float b) { return {a.x * b, a.y * b}; }
    // Scales each axis on its own; for the scalar product use `Dot`, which also accepts `Vector2`
    // through the conversion to `Vector3`.
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vector2 operator/(Vector2 a, float b) { return {a.x / b, a.y / b}; }
    Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    Vector2& operator-=(Vector2 b) { return *this = *this - b; }

    float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Implicit, because z = 0 loses nothing. The way back is explicit, because it drops z.
    constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
    constexpr explicit operator Vector2() const { return {x, y}; }

    friend constexpr bool operator==(const Vector3&, const Vector3&) = default;
    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float b) { return {a.x * b, a.y * b, a.z * b}; }
    friend constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vector3 operator/(Vector3 a, float b) { return {a.x / b, a.y / b, a.z / b}; }
    Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    Vector3& operator-=(Vector3 b) { return *this = *this - b; }

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vector3 Normalized() const;  // zero stays zero
    bool IsNearZero() const { return Length() < 1e-5f; }
};

inline float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// The order matters: x cross y is {0, 0, 1}, y cross x is {0, 0, -1}. Parallel vectors give zero.
inline Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline Vector2 Lerp(Vector2 a, Vector2 b, float fraction) { return a + (b - a) * Clamp01(fraction); }
inline Vector3 Lerp(Vector3 a, Vector3 b, float fraction) { return a + (b - a) * Clamp01(fraction); }
Vector3 MoveTowards(Vector3 from, Vector3 to, float maxDistance);

// A rotation. Angles are in degrees.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static Quaternion FromAngles(Vector3 degrees);  // about z, then x, then y
    static Quaternion AboutAxis(Vector3 axis, float degrees);
    static Quaternion LookAt(Vector3 forward, Vector3 up = {0, 1, 0});

    // Compares the numbers, not the rotation: negating all four components gives the same rotation
    // but an unequal value.
    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
    friend Quaternion operator*(const Quaternion& a, const Quaternion& b);
    friend Vector3 operator*(const Quaternion& rotation, Vector3 v);
    // Negating x, y and z inverts the rotation only at length 1, so call `Normalized` first on a
    // quaternion whose length may have drifted.
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    Vector3 Angles() const;
};

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float fraction);  // component by component, normalised

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    friend constexpr bool operator==(const Color&, const Color&) = default;
    friend constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

inline Color Lerp(Color a, Color b, float fraction) {
    const float t = Clamp01(fraction);
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

// An area with the origin at its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    friend constexpr bool operator==(const Rect&, const Rect&) = default;
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    // The lower and left edges belong to the area, the upper and right ones do not. With x = 0 and
    // width = 10, a point at 0 is inside and one at 10 is outside, so neighbours that share an
    // edge never both claim a point.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    // Areas that merely touch do not overlap: for 0 to 10 and 10 to 20 the test 10 < 10 fails.
    constexpr bool Overlaps(const Rect& o) const {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
};

// Rotation, scale and place in one; turns points of one space into points of another.
struct Matrix {
    Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;  // where the axes and the origin go

    static Matrix From(Vector3 position, const Quaternion& rotation, Vector3 scale);

    // For directions and offsets, which have no place: the origin is left out. Use `Point` for
    // positions.
    Vector3 Vector(Vector3 v) const { return x * v.x + y * v.y + z * v.z; }
    Vector3 Point(Vector3 p) const { return Vector(p) + origin; }
    Matrix Inverse() const;  // of a matrix with a scale of 0: the matrix that brings everything to 0
    // The product applies b first, then a. If b doubles and a moves by 10 along x, a point at x =
    // 1 goes to 2 and then to 12. The axes of b are directions and go through `Vector`; only its
    // origin is a place and needs `Point`.
    friend Matrix operator*(const Matrix& a, const Matrix& b) {
        return {a.Vector(b.x), a.Vector(b.y), a.Vector(b.z), a.Point(b.origin)};
    }
};

}
