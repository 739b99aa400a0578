#include "game/map/entities/Walk.h"

#include "engine/core/Time.h"
#include "engine/scene/Node.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec2;
using engine::Vec3;

constexpr float DOUBLE_CLICK_SPEED = 5;  // times as fast as usual
constexpr float arrivalDistance = 0.2f;
constexpr float longestDrift = 100;  // seconds; a rain cloud drifts one unit a second

float Walk::MoveSpeed() const
{
    if (const MonsterAttributesData* monster = object.worker.Attributes()) return monster->moveSpeed;
    const EnemyData* enemy = object.IsZombies() ? TableDataMgr::GetSingleEnemyData(object.Id()) : nullptr;
    return enemy ? enemy->moveSpeed : 0;
}

void Walk::Move()
{
    if (!object.harvester.CollectArticleMapObject()) return Move(isDoubleClick ? DOUBLE_CLICK_SPEED : 1);
    StepTowards(targetObject->node->WorldPosition(), object.worker.Attributes()->weightSpeed);
}

void Walk::Move(float haste) { StepTowards(targetObject->node->WorldPosition(), MoveSpeed() * haste); }

float Walk::CalculateDistance() const
{
    return (targetObject->node->WorldPosition().XY() - object.node->WorldPosition().XY()).Length();
}

void Walk::Wander() { StepTowards(targetPos, MoveSpeed()); }

// Compares x and y only: z is just the depth in which things are drawn.
bool Walk::HasArrived() const { return (targetPos - object.node->WorldPosition()).XY().Length() <= arrivalDistance; }

void Walk::Drift()
{
    if (driftTime >= longestDrift) return;
    driftTime += engine::Time::Delta();
    object.node->SetWorldPosition(object.node->WorldPosition() + Vec3(engine::Time::Delta(), 0));
}

void Walk::StepTowards(Vec3 place, float speed)
{
    float step = speed * engine::Time::Delta();
    Vec2 here = object.node->WorldPosition().XY();
    Vec2 way = place.XY() - here;
    Vec2 next = way.Length() <= step ? place.XY() : here + way.Unit() * step;
    object.node->SetWorldPosition({next.x, next.y, 0});
    UpdateFaceDirection(place);
}

void Walk::UpdateFaceDirection(Vec3 place)
{
    float here = object.node->WorldPosition().x;
    if (place.x == here) return;
    Vec3 scale = object.node->Scale();
    object.node->SetScale({place.x > here ? -1.f : 1.f, scale.y, scale.z});
}
