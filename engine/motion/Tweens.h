#pragma once
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/motion/Motion.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"

namespace engine {

class Label;

// Makes tweens and steers all of them. A tween changes one property of one target, from where it stands when the tween
// first plays:
//     Tweens::To(icon, Scale, 1.2f, 0.3f);                            the whole value
//     Tweens::To(icon, Anchored.y, 40, 0.3f).Ease(Ease::Linear);      one axis, which leaves the others alone
//     Tweens::To(label, Alpha, 1, 0.5f).From(0);
//     Tweens::Value(this, [this] { return shown; }, [this](int32_t n) { Show(n); }, 500, 1);
// Two on one property both run; the one made later has the last word in each frame. A tween ends with its target.
class Tweens {
public:
    template <class T, class V>
    static TweenTo<V> To(std::type_identity_t<T>* target, const Property<T, V>& property,
                         const std::type_identity_t<V>& end, float seconds)
    {
        struct Place {
            T* target;
            const Property<T, V>* property;
            V get() const { return property->get(*target); }
            void set(const V& value) const { property->set(*target, value); }
        };
        return TweenTo<V>(Make(target, std::make_unique<Change<V, Place>>(Place{target, &property}, end), seconds));
    }

    static TweenTo<float> To(Group* target, const Opacity& alpha, float end, float seconds);
    // Tweens::To(arrow, Rotation, -180, 0.12f), or one of the other turns instead of Rotation.
    static TweenTo<Degrees> To(Node* target, Turn turn, const Degrees& end, float seconds);

    // Any value, read by get() and written by set(value). It ends with the owner, which counts as its target.
    template <class Get, class Set, class V = std::decay_t<std::invoke_result_t<Get>>>
    static TweenTo<V> Value(const Owner* owner, Get get, Set set, const std::type_identity_t<V>& end, float seconds)
    {
        struct Place {
            Get get;
            Set set;
        };
        return TweenTo<V>(
            Make(owner, std::make_unique<Change<V, Place>>(Place{std::move(get), std::move(set)}, end), seconds));
    }
    template <class Get, class Set, class V = std::decay_t<std::invoke_result_t<Get>>>
    static TweenTo<V> Value(Get get, Set set, const std::type_identity_t<V>& end, float seconds)
    {
        return Value(nullptr, std::move(get), std::move(set), end, seconds);
    }

    // Throws the target about and leaves it where it was.
    struct Shaking {
        Vec3 strength{1, 1, 1};  // how far along each axis
        int vibrato = 10;        // how often
        float randomness = 90;   // degrees by which each throw may miss the line of the one before
        bool snapping = false;   // to whole units
        bool fadeOut = true;
    };
    static Tween Shake(Node* target, float seconds, const Shaking& shaking);

    // Along a smooth line from where the target stands through all points, at even speed.
    static Tween Path(Node* target, const Axes3<Node, Vec3>& position, std::vector<Vec3> points, float seconds);

    // Writes a text letter by letter, in lines that no longer move. Tags take no time.
    static Tween Type(Label* target, std::string text, float seconds);

    // A tween that does something of its own.
    static Tween Make(const Owner* target, std::unique_ptr<Motion> motion, float seconds);

    // ---- of one target, exactly: a node is not its image. Sequences and what is placed in them have none.
    static void Kill(const Owner* target, bool complete = false);
    static bool IsTweening(const Owner* target);

    // ---- all, sequences too
    static bool AreEnding();  // whether there is one that will end by itself
    static void KillAll();    // but those without end, which a panel begins once and for all
    static void PauseAll();   // those that exist now
    static void ResumeAll();  // only what PauseAll holds

    static void Step();  // once a frame
};

}  // namespace engine
