#include "game/map/entities/JobFlags.h"

#include <network.pb.h>

#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapObjectSignStateEnum;

namespace {

struct News {
    MapObjectSignStateEnum job;
    GameProto::Object_act_type action;
    const char *gained, *lost;
};
constexpr News news[] = {
    {Click, GameProto::OBJECT_ACT_TYPE_CLICK_UPDATE, "+点击事件数据表中新增了该物品:", "从事件表中被移除了"},
    {Collect, GameProto::OBJECT_ACT_TYPE_COLLECT_UPDATE, "+采集事件数据表中新增了该物品:", "从采集表中被移除了"},
    {Derivative, GameProto::OBJECT_ACT_TYPE_DERIVATIVE_UPDATE, "+衍生事件数据表中新增了该物品:", "从衍生表中被移除了"},
    {Survival, GameProto::OBJECT_ACT_TYPE_SURVIVAL_UPDATE, "+死亡产出事件数据表中新增了该物品:", "从存活表中被移除了"},
};

}  // namespace

void JobFlags::Restore(int32_t saved)
{
    signState = saved;
    if (saved != 0) return;
    Clear();
    int32_t id = object.Id();
    const HarvestEventData* harvest = TableDataMgr::GetSingleHarvestEventData(id);
    if (object.BasicData().liveTime.size() == 2) SetSignStateToYes(Survival);
    if (object.BasicData().canHarvest && harvest && !harvest->foundationCanHarvest) SetSignStateToYes(Collect);
    if (TableDataMgr::GetSingleTapEventData(id)) SetSignStateToYes(Click);
    if (TableDataMgr::GetSingleSpawnEventData(id)) SetSignStateToYes(Derivative);
}

void JobFlags::ReportChanges(int32_t before) const
{
    for (const News& one : news) {
        if (((before ^ signState) & int32_t(one.job)) == 0) continue;
        const std::string cell = object.StaticPos().ToString();
        if (JudgeSignStateChange(one.job)) {
            Debug::LogErrorFormat("{0}{1} {2}", one.gained, object.Id(), cell);
        } else {
            Debug::LogWarningFormat("{0} {1}{2} {3}", object.KnownAs(), cell, one.lost, signState);
        }
        object.ReportChange(one.action);
    }
}
