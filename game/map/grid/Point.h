#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <string>

#include "engine/core/Format.h"
#include "engine/core/Math.h"

// The column x and row y of a cell, on or off the map. x grows to the east, which is the upper right of the screen, and
// y to the north, which is the upper left. The size of an object is a Point too: its cells along x and along y.
struct Point {
    int32_t x = 0, y = 0;

    constexpr Point() = default;
    constexpr Point(int32_t x, int32_t y) : x(x), y(y) {}
    // Rounds halves to the even number.
    static Point Nearest(engine::Vec2 v) { return {int32_t(std::nearbyint(v.x)), int32_t(std::nearbyint(v.y))}; }
    static Point Floor(engine::Vec2 v) { return {int32_t(std::floor(v.x)), int32_t(std::floor(v.y))}; }
    engine::Vec2 ToVec2() const { return {float(x), float(y)}; }

    constexpr Point operator+(Point o) const { return {x + o.x, y + o.y}; }
    constexpr Point operator-(Point o) const { return {x - o.x, y - o.y}; }
    constexpr Point operator*(int32_t n) const { return {x * n, y * n}; }
    constexpr bool operator==(const Point&) const = default;

    static const Point zero, one;
    static const Point north, south, west, east, northEast, northWest, southEast, southWest;
    // The eight neighbours, first the sides, then the corners: south, east, north, west, southEast, northEast,
    // northWest, southWest.
    static const std::array<Point, 8> neighbour;

    constexpr Point Up() const { return {x, y + 1}; }
    constexpr Point Down() const { return {x, y - 1}; }
    constexpr Point Left() const { return {x - 1, y}; }
    constexpr Point Right() const { return {x + 1, y}; }
    constexpr Point UpLeft() const { return {x - 1, y + 1}; }
    constexpr Point UpRight() const { return {x + 1, y + 1}; }
    constexpr Point DownLeft() const { return {x - 1, y - 1}; }
    constexpr Point DownRight() const { return {x + 1, y - 1}; }
    constexpr std::array<Point, 4> Surrounded() const { return {Left(), Up(), Right(), Down()}; }

    // Whether the columns or the rows differ by one, whatever the other difference is.
    bool CheckAdjacent(Point o) const { return std::abs(x - o.x) == 1 || std::abs(y - o.y) == 1; }
    // Compares x + y. Returns -1 if this point has the larger sum and is sorted first, 1 if `o` has, 0 if they are
    // equal.
    int ComparTo(Point o) const { return x + y > o.x + o.y ? -1 : x + y < o.x + o.y ? 1 : 0; }

    std::string ToString() const { return engine::Format("[{0},{1}]", x, y); }
};

inline constexpr Point Point::zero{0, 0}, Point::one{1, 1};
inline constexpr Point Point::north{0, 1}, Point::south{0, -1}, Point::west{-1, 0}, Point::east{1, 0};
inline constexpr Point Point::northEast{1, 1}, Point::northWest{-1, 1}, Point::southEast{1, -1},
    Point::southWest{-1, -1};
inline constexpr std::array<Point, 8> Point::neighbour{south,     east,      north,     west,
                                                       southEast, northEast, northWest, southWest};

template <>
struct std::hash<Point> {
    size_t operator()(Point point) const noexcept { return size_t(uint32_t(point.x ^ point.y)); }
};
