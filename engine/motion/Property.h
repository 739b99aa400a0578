#pragma once
#include "engine/core/Math.h"

namespace engine {

class Drawing;
class Group;
class Image;
class Node;
class Voice;

// Something of a T that can be read and written, so that tweens can name it. Game code may add its own.
template <class T, class V>
struct Property {
    V (*get)(const T&);
    void (*set)(T&, const V&);
};

// One that can also be changed along a single axis: Scale.x.
template <class T, class V>
struct Axes2 : Property<T, V> {
    Property<T, float> x, y;
};
template <class T, class V>
struct Axes3 : Property<T, V> {
    Property<T, float> x, y, z;
};

// A scale by its axes or, from a single number, the same on all of them.
struct Stretch : Vec3 {
    using Vec3::Vec3;
    Stretch(Vec3 each) : Vec3(each) {}
    Stretch(float all) : Vec3(all, all, all) {}
};

// ---- of every node
extern const Axes3<Node, Vec3> Position;  // in its parent
extern const Axes3<Node, Vec3> WorldPosition;
extern const Axes3<Node, Stretch> Scale;

// A rotation in degrees about the axes or, from a single number, about the line of sight.
struct Degrees : Vec3 {
    using Vec3::Vec3;
    Degrees(Vec3 each) : Vec3(each) {}
    Degrees(float flat) : Vec3(0, 0, flat) {}
};
enum class Turn {
    Shortest,  // the near way to these angles
    Full,      // to these angles as they are counted, beyond 360 too
    Added,     // by these angles from where it stands
};
constexpr Turn Rotation = Turn::Shortest;

// ---- of nodes of the user interface
extern const Axes2<Node, Vec2> Anchored;  // position
extern const Axes2<Node, Vec2> Size;
struct Opacity : Property<Drawing, float> {
    Property<Group, float> ofGroup;
};
extern const Opacity Alpha;                  // of a picture, text, skeleton or group
extern const Property<Drawing, Color> Tint;  // alpha included
extern const Property<Image, float> Fill;    // of a picture that is shown in part
extern const Property<Voice, float> Volume;

}  // namespace engine
