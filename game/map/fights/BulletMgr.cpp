#include "game/map/fights/BulletMgr.h"

#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "game/core/ComponentPool.h"
#include "game/core/Debug.h"
#include "game/map/fights/BulletBase.h"
#include "game/tables/RaidRows.h"

namespace {

struct State {
    engine::Dict<int32_t, std::unique_ptr<ComponentPool<BulletBase>>> bulletDic;
};
engine::PerGame<State> S;

}  // namespace

BulletBase* BulletMgr::GetOneBullet(const BulletInfoData& info)
{
    auto& pool = S().bulletDic[info.id];
    if (!pool) pool = std::make_unique<ComponentPool<BulletBase>>(info.templateAsset);
    return pool->GetInstanceActiveFalse();
}

void BulletMgr::RecycleOneBullet(BulletBase& bullet)
{
    auto* pool = S().bulletDic.Find(bullet.Data().info->id);
    if (!pool) return Debug::LogError("回收子弹错误，没有此子弹的对象池");
    (*pool)->RecycleInstance(&bullet);
}
