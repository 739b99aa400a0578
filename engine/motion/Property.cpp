#include "engine/motion/Property.h"

#include "engine/audio/Voice.h"
#include "engine/scene/Area.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/Node.h"
#include "engine/ui/Group.h"
#include "engine/ui/Image.h"

namespace engine {

namespace {

// One axis of a property, made from the functions that read and write the whole property.
template <auto read, auto write, auto axis, class V>
constexpr Property<Node, float> Axis{[](const Node& n) { return read(n).*axis; },
                                     [](Node& n, const float& value) {
                                         V all = read(n);
                                         all.*axis = value;
                                         write(n, all);
                                     }};

template <auto read, auto write, class V>
constexpr Axes2<Node, V> WithAxes2{{read, write}, Axis<read, write, &Vec2::x, V>, Axis<read, write, &Vec2::y, V>};

template <auto read, auto write, class V>
constexpr Axes3<Node, V> WithAxes3{
    {read, write}, Axis<read, write, &Vec3::x, V>, Axis<read, write, &Vec3::y, V>, Axis<read, write, &Vec3::z, V>};

}  // namespace

constexpr Axes3<Node, Vec3> Position =
    WithAxes3<+[](const Node& n) { return n.Position(); }, +[](Node& n, const Vec3& v) { n.SetPosition(v); }, Vec3>;
constexpr Axes3<Node, Vec3> WorldPosition = WithAxes3<+[](const Node& n) { return n.WorldPosition(); },
                                                      +[](Node& n, const Vec3& v) { n.SetWorldPosition(v); }, Vec3>;
constexpr Axes3<Node, Stretch> Scale = WithAxes3<+[](const Node& n) { return Stretch(n.Scale()); },
                                                 +[](Node& n, const Stretch& v) { n.SetScale(Vec3(v)); }, Stretch>;
constexpr Axes2<Node, Vec2> Anchored = WithAxes2<+[](const Node& n) { return n.area->Anchored(); },
                                                 +[](Node& n, const Vec2& v) { n.area->SetAnchored(v); }, Vec2>;
constexpr Axes2<Node, Vec2> Size =
    WithAxes2<+[](const Node& n) { return n.area->Size(); }, +[](Node& n, const Vec2& v) { n.area->SetSize(v); }, Vec2>;

constexpr Property<Drawing, Color> Tint{[](const Drawing& d) { return d.GetColor(); },
                                        [](Drawing& d, const Color& color) { d.SetColor(color); }};
constexpr Opacity Alpha{
    {[](const Drawing& d) { return d.GetColor().a; },
     [](Drawing& d, const float& alpha) { d.SetColor(d.GetColor().WithAlpha(alpha)); }},
    {[](const Group& g) { return g.alpha; }, [](Group& g, const float& alpha) { g.alpha = alpha; }}};
constexpr Property<Image, float> Fill{[](const Image& i) { return i.amount; },
                                      [](Image& i, const float& part) { i.amount = part; }};
constexpr Property<Voice, float> Volume{[](const Voice& v) { return v.Volume(); },
                                        [](Voice& v, const float& volume) { v.SetVolume(volume); }};

}  // namespace engine
