#pragma once
#include <cstdint>

#include "engine/core/Owner.h"

class MapObject;
struct BulletInfoData;
enum class RestraintRelationship;

// What one shot will do to its victim, computed when the shot is fired.
struct BulletData {
    BulletData(MapObject& attacker, MapObject& victim, const BulletInfoData& info);

    engine::Ref<MapObject> attacker, victim;
    const BulletInfoData* info;
    float speed;
    int32_t mainDamage;
    int32_t restraintDamage = 0;           // extra damage when the attacker's kind beats the victim's
    RestraintRelationship relationship{};  // of the two kinds; None outside raids and wars
    bool isFromMonster;

    int32_t TotalDamage() const { return mainDamage + restraintDamage; }
};
