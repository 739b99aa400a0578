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

// Creates tweens, and can pause or end all of them. A tween changes one property of one target, from the value that the
// property has when the tween first plays:
//     Tweens::To(icon, Scale, 1.2f, 0.3f);                            the whole value
//     Tweens::To(icon, Anchored.y, 40, 0.3f).Ease(Ease::Linear);      one axis, which leaves the others alone
//     Tweens::To(label, Alpha, 1, 0.5f).From(0);
//     Tweens::Value(this, [this] { return shown; }, [this](int32_t n) { Show(n); }, 500, 1);
// If two tweens change the same property, both run, and the one created later decides in each frame. A tween ends with
// the life of its target.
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
    // Tweens::To(arrow, Rotation, -180, 0.12f), or with RotationMode::Full or RotationMode::Added instead of Rotation.
    static TweenTo<Degrees> To(Node* target, RotationMode mode, const Degrees& end, float seconds);

    // Changes any value, read by get() and written by set(value). The tween ends with the life of the owner, which
    // counts as its target.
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

    // Shakes the target and leaves it where it was.
    struct Shaking {
        Vec3 strength{1, 1, 1};  // how far along each axis
        int vibrato = 10;        // the number of shakes
        float randomness = 90;   // how many degrees the direction of each shake may differ from `strength`
        bool snapping = false;   // moves by whole units only
        bool fadeOut = true;     // the shakes become smaller
    };
    static Tween Shake(Node* target, float seconds, const Shaking& shaking);

    // Moves the target from where it stands through all points, along a smooth line. Only the ease changes the speed.
    static Tween Path(Node* target, const Axes3<Node, Vec3>& position, std::vector<Vec3> points, float seconds);

    // Shows a text letter by letter. Each letter appears at its final place; tags take no time.
    static Tween Type(Label* target, std::string text, float seconds);

    // Creates a tween with a Motion of its own.
    static Tween Make(const Owner* target, std::unique_ptr<Motion> motion, float seconds);

    // ---- the tweens of one target. A node and its Image are different targets. Sequences and the tweens in them are
    // not found by a target.
    static void Kill(const Owner* target, bool complete = false);
    static bool IsTweening(const Owner* target);

    // ---- all tweens and sequences
    static bool AnyFinitePlaying();  // whether any is running that does not loop for ever
    // Ends all but those that loop for ever: panels start these only once, so they would never play again.
    static void KillFinite();
    static void PauseAll();   // but not those created afterwards
    static void ResumeAll();  // but not those that Tween::Pause paused

    static void Step();  // once a frame
};

}  // namespace engine
