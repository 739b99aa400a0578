#include "game/map/fights/BulletBase.h"

#include <numbers>

#include "engine/core/Random.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Layers.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/BulletMgr.h"
#include "game/ui/LayerDef.h"

COMPONENT(BulletBase)

namespace {

constexpr float arrivalDistance = 0.2f, skyHeight = 6, spread = 0.3f;

Vec2 SizeOf(const MapObject& object) { return object.Picture() ? object.Picture()->LocalBounds().Size() : Vec2(1, 1); }

float RandomOffset(const MapObject& victim)
{
    float width = SizeOf(victim).x * spread;
    return engine::Random::Shared().Float(-width, width);
}

}  // namespace

void BulletBase::SetBulletData(const BulletData& shot)
{
    data = shot;
    const MapObject &attacker = *shot.attacker, &victim = *shot.victim;
    Vec3 target = victim.body.HitPosition();
    effectOffset = launchMode == EffectAtVictim ? RandomOffset(victim) : 0;
    switch (launchMode) {
        case EffectAtVictim:
            node->SetWorldPosition(attacker.Figure()->WorldPosition());
            break;
        case FromSky:
            node->SetWorldPosition(target + Vec3(RandomOffset(victim), skyHeight));
            break;
        default:
            node->SetWorldPosition(StartAround(attacker, target.XY()));
    }
    node->SetAngles({});
    Turn(target.XY());
    if (Node* effect = node->Find("bulletEffect")) effect->SetWorldPosition(target + Vec3(effectOffset, 0));
    SetBulletOrder(SortingLayerDef::MAP_EFFECT, 2);
    engine::Particles::Restart(*node);
}

// The start position: on the side of the shooter that faces the target, at a slightly random height.
Vec3 BulletBase::StartAround(const MapObject& shooter, Vec2 target) const
{
    Vec3 middle = launchMode == FromFeet ? shooter.Figure()->WorldPosition() : shooter.body.HitPosition();
    Vec2 size = SizeOf(shooter);
    float radius = size.Length() / 2;
    float widestTurn = size.y * spread / radius;
    Vec2 way = target - middle.XY();
    float angle = std::atan2(way.y, way.x) + engine::Random::Shared().Float(-widestTurn, widestTurn);
    return middle + Vec3(std::cos(angle) * radius, std::sin(angle) * radius);
}

void BulletBase::SetBulletOrder(std::string_view layer, int32_t order)
{
    for (auto* part : node->GetAllWithin<engine::Drawing>()) {
        part->SetSortingLayer(engine::SortingLayers().Number(layer));
        part->SetOrder(order);
    }
}

void BulletBase::Update()
{
    if (data) BulletMove();
}

void BulletBase::BulletMove()
{
    if (!data->victim) return BulletMgr::RecycleOneBullet(*this);
    Vec3 target = data->victim->body.HitPosition(), way = target - node->WorldPosition();
    if (way.Length() < arrivalDistance) {
        data->victim->body.Destruct(*data);
        return BulletMgr::RecycleOneBullet(*this);
    }
    float step = data->speed * Time::Delta();
    node->SetWorldPosition(way.Length() <= step ? target : node->WorldPosition() + way * (step / way.Length()));
    Turn(target.XY());
    if (Node* effect = node->Find("bulletEffect")) effect->SetWorldPosition(target + Vec3(effectOffset, 0));
}

// Turns the shot towards its target. Pictures of shots point to the left, those of shots from the sky point down.
void BulletBase::Turn(Vec2 target)
{
    Vec2 way = target - node->WorldPosition().XY();
    if (launchMode == EffectAtVictim || launchMode == FromFeet || way.Length() < arrivalDistance) return;
    float degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
    node->SetAngles({0, 0, degrees + (launchMode == FromSky ? 90 : -180)});
}
