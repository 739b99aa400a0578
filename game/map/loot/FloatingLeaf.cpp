#include "game/map/loot/FloatingLeaf.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Fields.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/MapCamera.h"

using engine::Clamp, engine::Random;

COMPONENT(FloatingLeaf)

constexpr float depth = -5;       // in front of the dragons
constexpr float changeTime = 2;   // seconds between two changes of height and angle
constexpr float farFromView = 3;  // distance above or below the middle of the screen at which the object turns back
constexpr float tiltTime = 8;     // seconds in which an object would turn to its new random angle

void FloatingLeaf::InitFloatLeaves(float windSpeed)
{
    speed = windSpeed;
    const MapCamera& camera = *MapCamera::Instance();
    float height = camera.CameraPosition().y + float(Random::Shared().Int(-3, 3));
    node->SetPosition({camera.ReturnLeftUpPos().x, height, depth});
    CycleMoveY();
    GlobalVariable::Event_GameStateChange().Add(
        this, [this](GameState) { MapRegistry::RecycleEntityMapObject(node->Get<MapObject>()); });
}

void FloatingLeaf::CycleMoveY()
{
    timer = 0;
    float place = node->Position().y, view = MapCamera::Instance()->CameraPosition().y;
    targetY = std::abs(place - view) > farFromView ? view : place + float(Random::Shared().Int(-5, 5));
    int32_t angle = place > view ? Random::Shared().Int(-80, 0) : Random::Shared().Int(0, 80);
    tilt = (float(angle) - std::remainder(node->Get<MapObject>()->EntityNode()->Angles().z, 360.f)) / tiltTime;
}

void FloatingLeaf::Update()
{
    auto& object = *node->Get<MapObject>();
    if (speed <= 0) return;
    if (object.IsDraged() || object.IsSelected() || object.isTimeStill) {
        timer = changeTime;  // the object may be let go elsewhere, and then takes a new course at once
        return;
    }
    timer += Time::Delta();
    if (timer >= changeTime) CycleMoveY();
    Vec3 place = node->Position();
    float way = speed * Time::Delta(), climb = Clamp(targetY - place.y, -way / 2, way / 2);
    node->SetPosition(place + Vec3(way, climb));
    Node* body = object.EntityNode();
    float slowing = 2 * (1 - timer / tiltTime);  // the pace of Ease::OutQuad, which is fast at first
    body->SetAngles({0, 0, body->Angles().z + tilt * slowing * Time::Delta()});
    if (place.x >= MapCamera::Instance()->ViewRange().Max().x) MapRegistry::RecycleEntityMapObject(&object);
}
