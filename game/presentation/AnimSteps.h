#pragma once
#include <initializer_list>

#include "engine/Names.h"

// One step of an animation: the value that a property reaches, and the seconds that this takes.
template <class V>
struct AnimStep {
    V end;
    float seconds;
};

// Appends an animation to a sequence that leads one property through several values:
//     AppendSteps(pop, node, Scale, {{1.2f, 0.08f}, {0.9f, 0.04f}, {1, 0.08f}});
template <class T, class V>
void AppendSteps(Sequence sequence, std::type_identity_t<T>* target, const engine::Property<T, V>& property,
                 std::initializer_list<AnimStep<std::type_identity_t<V>>> steps)
{
    for (const auto& step : steps) sequence.Append(Tweens::To(target, property, step.end, step.seconds));
}

inline void AppendSteps(Sequence sequence, Node* target, engine::RotationMode mode,
                        std::initializer_list<AnimStep<engine::Degrees>> steps)
{
    for (const auto& step : steps) sequence.Append(Tweens::To(target, mode, step.end, step.seconds));
}
