#pragma once
#include <cmath>
#include <concepts>
#include <cstdint>
#include <utility>

#include "engine/core/Math.h"
#include "engine/core/Numbers.h"

namespace engine {

// The change that a tween makes, with one subclass for each kind of tween. Show(0) sets the start value, Show(1) the
// end value. Eases may go beyond both, and each pass of an incremental loop adds 1.
class Motion {
public:
    virtual ~Motion() = default;
    virtual void Begin() = 0;  // reads the present state of the target, which is the start
    virtual void Show(double progress) = 0;
    virtual double Distance() const { return 0; }  // from start to end, for tweens that go by speed
};

// Interpolates between `a` and `b`. Integers are rounded.
inline float Between(float a, float b, double part) { return float(a + (double(b) - a) * part); }
inline double Between(double a, double b, double part) { return a + (b - a) * part; }
inline int32_t Between(int32_t a, int32_t b, double part) { return Trunc32(RoundEven(a + (double(b) - a) * part)); }
inline int64_t Between(int64_t a, int64_t b, double part)
{
    return a + Trunc64(RoundEven((double(b) - double(a)) * part));
}
inline Vec2 Between(Vec2 a, Vec2 b, double part) { return Lerp(a, b, float(part)); }
inline Vec3 Between(Vec3 a, Vec3 b, double part) { return Lerp(a, b, float(part)); }
inline Color Between(const Color& a, const Color& b, double part) { return Lerp(a, b, float(part)); }

template <class T>
    requires std::is_arithmetic_v<T>
double Apart(T a, T b)
{
    return std::abs(double(b) - double(a));
}
inline double Apart(Vec2 a, Vec2 b) { return (b - a).Length(); }
inline double Apart(Vec3 a, Vec3 b) { return (b - a).Length(); }
inline double Apart(const Color& a, const Color& b)
{
    return std::hypot(std::hypot(b.r - a.r, b.g - a.g), std::hypot(b.b - a.b, b.a - a.a));
}

// A motion whose start value can be set. Otherwise Begin reads it from the target.
template <class V>
class MotionFrom : public Motion {
public:
    virtual void From(const V& start) = 0;
};

// Changes a value to `end`. `Place` reads and writes the value with get() and set(value).
template <class V, class Place>
class Change final : public MotionFrom<V> {
public:
    Change(Place place, const V& end) : place(std::move(place)), end(end) {}

    void Begin() override
    {
        if (!startGiven) start = place.get();
    }
    void Show(double progress) override
    {
        place.set(progress == 0 ? start : progress == 1 ? end : V(Between(start, end, progress)));
    }
    void From(const V& value) override
    {
        start = value;
        startGiven = true;
        place.set(value);
    }
    double Distance() const override { return Apart(start, end); }

private:
    Place place;
    V start{}, end;
    bool startGiven = false;
};

}  // namespace engine
