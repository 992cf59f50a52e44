/*
 * Small value types for vectors, boxes, insets and colours in float, and an affine Matrix in
 * double. Arithmetic on vectors and colours works part by part and clamps nothing. Equality is
 * exact, so values that differ only by rounding are unequal. Vec2 and Vec3 convert into each other
 * without a cast, which lets flat and deep coordinates mix in one expression.
 */
#pragma once

#include <algorithm>
#include <cmath>

namespace fernhill::engine {

struct Vec2 {
    float x = 0, y = 0;

    constexpr bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float k) const { return {x * k, y * k}; }
    // Part by part, as for a scale; not a dot product.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float k) const { return {x / k, y / k}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    // hypot avoids the overflow that squaring large parts could cause.
    float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Implicit: a Vec2 passes for a Vec3 with z 0.
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    // Also implicit, and it drops z: a Vec3 given to a function that takes a Vec2 loses its depth
    // silently.
    constexpr operator Vec2() const { return {x, y}; }

    static constexpr Vec3 All(float v) { return {v, v, v}; }

    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float k) const { return {x * k, y * k, z * k}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator/(float k) const { return {x / k, y / k, z / k}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// Left bottom corner and size; y points up.
struct Box {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Box&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    // All four edges belong to the box, so a point on the border of two touching boxes is in both.
    // A box with a negative width or height contains nothing.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x <= Right() && p.y >= y && p.y <= Top(); }
};

// Insets from each edge.
struct Edges {
    // Aggregate initialisation follows this order: left, top, right, bottom.
    float left = 0, top = 0, right = 0, bottom = 0;
    constexpr bool operator==(const Edges&) const = default;
};

// Straight (not premultiplied) colour, each part from 0 to 1.
struct Color {
    // Opaque white by default, which leaves the other colour unchanged in a product.
    float r = 1, g = 1, b = 1, a = 1;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// t isn't limited to 0 to 1: from 2 to 6, 0.25 gives 3 and 1.5 gives 8.
constexpr float Lerp(float a, float b, float t)
{
    return a + (b - a) * t;
}
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t)
{
    return a + (b - a) * t;
}
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t)
{
    return a + (b - a) * t;
}
constexpr Color Lerp(Color a, Color b, float t)
{
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// An affine transform, in double precision because the boards are far from the origin.
struct Matrix {
    // Row first, then column: m[0][1] is how much of y goes into x. The defaults make the
    // identity.
    double m[3][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    double t[3] = {0, 0, 0};

    static Matrix Of(Vec3 position, Vec3 euler, Vec3 scale); // rotation in degrees: z, then x, then y
    // The right side acts first, so an outer transform stands on the left.
    Matrix operator*(const Matrix& inner) const;
    Matrix Inverse() const; // of a singular one (scale 0): zero linear part
    void Apply(double x, double y, double z, double out[3]) const;
    // Computed in double and rounded to float only at the end.
    Vec3 Apply(Vec3 p) const;
    bool IsPlane() const; // doesn't mix z with x and y
    Vec3 Angles() const;  // of a pure rotation, in degrees
};

} // namespace fernhill::engine
