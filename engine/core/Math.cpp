#include "engine/core/Math.h"

#include <numbers>

namespace engine {
namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

// Converts to degrees from 0 up to 360. An angle slightly below 0 counts as 0, not as almost 360.
float Angle(float radians)
{
    float degrees = radians / degree;
    return degrees < -0.001f ? degrees + 360 : std::max(degrees, 0.0f);
}

}  // namespace

Quaternion Quaternion::Euler(Vec3 degrees)
{
    Vec3 half = degrees * (degree / 2);
    Quaternion x{std::sin(half.x), 0, 0, std::cos(half.x)};
    Quaternion y{0, std::sin(half.y), 0, std::cos(half.y)};
    Quaternion z{0, 0, std::sin(half.z), std::cos(half.z)};
    return y * x * z;
}

Vec3 Quaternion::Euler() const
{
    float sine = 2 * (w * x - y * z);
    if (std::abs(sine) > 0.999999f) {  // gimbal lock: with x at 90 or -90 degrees, y and z turn about the same axis
        return {Angle(std::copysign(std::numbers::pi_v<float> / 2, sine)), Angle(2 * std::atan2(y, w)), 0};
    }
    return {Angle(std::asin(sine)), Angle(std::atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y))),
            Angle(std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z)))};
}

Quaternion Quaternion::operator*(const Quaternion& o) const
{
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
            w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quaternion::Turn(Vec3 v) const
{
    Vec3 axis{x, y, z};
    Vec3 side = Cross(axis, v) * 2;
    return v + side * w + Cross(axis, side);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float part)
{
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    float sign = cosine < 0 ? -1.0f : 1.0f;  // the shorter way round
    float fromA = 1 - part, fromB = part * sign;
    float angle = std::acos(std::min(std::abs(cosine), 1.0f));
    if (angle > 0.001f) {
        fromA = std::sin(fromA * angle) / std::sin(angle);
        fromB = std::sin(part * angle) / std::sin(angle) * sign;
    }
    Quaternion q{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                 a.w * fromA + b.w * fromB};
    float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Affine Affine::Make(Vec3 position, const Quaternion& rotation, Vec3 scale)
{
    return {rotation.Turn({scale.x, 0, 0}), rotation.Turn({0, scale.y, 0}), rotation.Turn({0, 0, scale.z}), position};
}

// Uses a QR decomposition: `directions` is Q, `shares` is R. An axis without a direction of its own, because it or its
// parent is scaled to 0, gets 0 in the inverse.
Affine Affine::Inverse() const
{
    const Vec3 axes[3] = {x, y, z};
    Vec3 directions[3], rows[3];
    float shares[3][3] = {};
    for (int i = 0; i < 3; i++) {
        Vec3 own = axes[i];
        for (int j = 0; j < i; j++) {
            shares[j][i] = Dot(directions[j], own);
            own = own - directions[j] * shares[j][i];
        }
        float length = own.Length();
        if (length <= axes[i].Length() * 1e-6f) continue;
        shares[i][i] = length;
        directions[i] = own / length;
    }
    for (int i = 2; i >= 0; i--) {
        if (shares[i][i] == 0) continue;
        rows[i] = directions[i];
        for (int j = i + 1; j < 3; j++) rows[i] = rows[i] - rows[j] * shares[i][j];
        rows[i] = rows[i] / shares[i][i];
    }
    Affine inverse{
        {rows[0].x, rows[1].x, rows[2].x}, {rows[0].y, rows[1].y, rows[2].y}, {rows[0].z, rows[1].z, rows[2].z}, {}};
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

}  // namespace engine
