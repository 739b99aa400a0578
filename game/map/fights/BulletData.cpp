#include "game/map/fights/BulletData.h"

#include "game/map/entities/MapObject.h"

BulletData::BulletData(const MapObject& shooter, MapObject& target, const BulletInfoData& row)
    : attacker(const_cast<MapObject*>(&shooter)),
      victim(&target),
      info(&row),
      speed(shooter.fighter.BulletSpeed()),
      // In raids and wars also by kinds and bonuses: pending: PlunderFightingMgr::IsFighting()
      mainDamage(shooter.fighter.BaseDamage()),
      isFromMonster(shooter.IsMonster())
{
}
