#include "engine/motion/CircularMotion.h"

#include <numbers>

#include "engine/core/Time.h"

namespace engine {

COMPONENT(CircularMotion)

void CircularMotion::Started() { UpdatePosition(angle); }

void CircularMotion::Update() { UpdatePosition(angle + Time::Delta() * speed); }

void CircularMotion::UpdatePosition(float angle)
{
    this->angle = angle;
    const float turn = std::fmod(angle, 360.0f) * std::numbers::pi_v<float> / 180;
    const Vec3 offset(radius * std::cos(turn), radius * std::sin(turn));
    if (localOrWorld) {
        const Vec3 place = center->ToWorld(offset);
        target->SetWorldPosition({place.x, place.y, target->WorldPosition().z});
    } else {
        target->SetWorldPosition(center->WorldPosition() + offset);
    }
}

}  // namespace engine
