#pragma once
#include "engine/core/Math.h"

namespace engine {

class Drawing;
class Group;
class Image;
class Node;
class Voice;

// A property of a T that tweens can change, such as the scale of a node. Game code may define more.
template <class T, class V>
struct Property {
    V (*get)(const T&);
    void (*set)(T&, const V&);
};

// A property that can also be changed along a single axis: Scale.x.
template <class T, class V>
struct Axes2 : Property<T, V> {
    Property<T, float> x, y;
};
template <class T, class V>
struct Axes3 : Property<T, V> {
    Property<T, float> x, y, z;
};

// A scale, given for each axis or by one number for all axes.
struct Stretch : Vec3 {
    using Vec3::Vec3;
    Stretch(Vec3 each) : Vec3(each) {}
    Stretch(float all) : Vec3(all, all, all) {}
};

// ---- properties of every node
extern const Axes3<Node, Vec3> Position;  // relative to the parent
extern const Axes3<Node, Vec3> WorldPosition;
extern const Axes3<Node, Stretch> Scale;

// A rotation in degrees, given for each axis or as one number for the z axis.
struct Degrees : Vec3 {
    using Vec3::Vec3;
    Degrees(Vec3 each) : Vec3(each) {}
    Degrees(float flat) : Vec3(0, 0, flat) {}
};
enum class RotationMode {
    Shortest,  // to these angles by the shortest way
    Full,      // to these angles with whole turns: 720 turns the node twice
    Added,     // by these angles, added to the current rotation
};
constexpr RotationMode Rotation = RotationMode::Shortest;  // used like a property: Tweens::To(arrow, Rotation, 90, 1)

// ---- properties of nodes of the user interface
extern const Axes2<Node, Vec2> Anchored;  // the position of its Area, relative to the anchors
extern const Axes2<Node, Vec2> Size;
struct Opacity : Property<Drawing, float> {
    Property<Group, float> ofGroup;
};
extern const Opacity Alpha;                  // the opacity of a picture, text, skeleton or group
extern const Property<Drawing, Color> Tint;  // alpha included
extern const Property<Image, float> Fill;    // the part of a picture that is shown
extern const Property<Voice, float> Volume;

}  // namespace engine
