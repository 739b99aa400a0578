#pragma once
#include <cstdint>

#include "engine/core/Owner.h"

class MapObject;
struct BulletInfoData;
enum class RestraintRelationship;

// What one shot will do. That is settled when it is fired, whatever becomes of who fired it.
struct BulletData {
    BulletData(const MapObject& attacker, MapObject& victim, const BulletInfoData& info);

    engine::Ref<MapObject> attacker, victim;
    const BulletInfoData* info;
    float speed;
    int32_t mainDamage;
    int32_t restraintDamage = 0;           // more, for a kind that is stronger than the victim's
    RestraintRelationship relationship{};  // of the shooter's kind to the victim's, where sides are staged
    bool isFromMonster;

    int32_t TotalDamage() const { return mainDamage + restraintDamage; }
};
