#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

inline float Clamp(float value, float low, float high) { return std::min(std::max(value, low), high); }
inline float Clamp01(float value) { return Clamp(value, 0, 1); }
inline float Lerp(float from, float to, float part) { return from + (to - from) * part; }

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
    // The vector scaled to length 1; a zero vector stays zero.
    Vec2 Unit() const
    {
        float length = Length();
        return length > 0 ? *this / length : Vec2();
    }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    Vec3() = default;
    Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    Vec2 XY() const { return {x, y}; }

    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    bool operator==(const Vec3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Unit() const
    {
        float length = Length();
        return length > 0 ? *this / length : Vec3();
    }
};

inline Vec2 Lerp(Vec2 a, Vec2 b, float part) { return a + (b - a) * part; }
inline Vec3 Lerp(Vec3 a, Vec3 b, float part) { return a + (b - a) * part; }

// A rectangle by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    Vec2 Min() const { return {x, y}; }
    Vec2 Max() const { return {x + width, y + height}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Middle() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    bool Overlaps(const Rect& o) const
    {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }
    static Rect Between(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    Rect Joined(const Rect& o) const
    {
        return Between({std::min(x, o.x), std::min(y, o.y)},
                       {std::max(x + width, o.x + o.width), std::max(y + height, o.y + o.height)});
    }
    Rect Common(const Rect& o) const
    {
        Vec2 min{std::max(x, o.x), std::max(y, o.y)};
        Vec2 max{std::min(x + width, o.x + o.width), std::min(y + height, o.y + o.height)};
        return Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
    }
    bool operator==(const Rect&) const = default;
};

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    static constexpr Color Hex(uint32_t rgb, float a = 1)
    {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, a};
    }
    Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Color&) const = default;
};

inline Color Lerp(const Color& a, const Color& b, float part)
{
    return {Lerp(a.r, b.r, part), Lerp(a.g, b.g, part), Lerp(a.b, b.b, part), Lerp(a.a, b.a, part)};
}

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    // The rotation by these degrees about the three axes, applied in the order z, x, y.
    static Quaternion Euler(Vec3 degrees);
    Vec3 Euler() const;  // each from 0 up to 360
    Quaternion operator*(const Quaternion& o) const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Vec3 Turn(Vec3 v) const;
    bool operator==(const Quaternion&) const = default;
};
// Interpolates between two rotations, the shorter way round.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float part);

// Position, rotation and scale in space, as the three columns of a matrix and its origin.
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Affine Make(Vec3 position, const Quaternion& rotation, Vec3 scale);
    Vec3 Point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    Vec3 Direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
    // Whether horizontal lines stay horizontal and vertical ones vertical.
    bool IsUpright() const { return std::abs(x.y) < 1e-6f && std::abs(y.x) < 1e-6f; }
    Affine operator*(const Affine& inner) const
    {
        return {Direction(inner.x), Direction(inner.y), Direction(inner.z), Point(inner.origin)};
    }
    // Along an axis that is scaled to 0 the inverse gives 0, never NaN.
    Affine Inverse() const;
};

}  // namespace engine
