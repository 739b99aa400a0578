#include "game/map/records/ObjectReport.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

static std::string Describe(const MapObject& object)
{
    const MapObjectGameData now = DataConvert::GetMapObjectGameData(object);
    return engine::Format("{0},ID:({1}),坐标:({2}),点击:{3}/{4},{5}秒,衍生:{6}/{7},{8}秒,寿命:{9}秒", now.name, now.id,
                          object.StaticPos().ToString(), now.left_tap_count, now.tap_max_mount, now.tap_recharge_time,
                          now.left_spawn_count, now.spawn_max_mount, now.spawn_recharge_time, now.dead_time);
}

ObjectReport::ObjectReport()
    : event(std::make_unique<Update_object_event>()), monsterMerge(std::make_unique<Update_monster_event>())
{
}
ObjectReport::~ObjectReport() = default;
ObjectReport::ObjectReport(ObjectReport&&) noexcept = default;

void ObjectReport::StartAddObjectUpdate(const MapObject& data, bool addSelf)
{
    if (Debug::Enabled()) first = Describe(data);
    if (!ServerKnowsMap() || !data.IsGroundObject()) return;
    Remove(data);
    if (addSelf) Add(data);
}

void ObjectReport::Remove(Point anchor, int32_t id)
{
    Coord_data& cell = *event->add_remove_coord();
    *cell.mutable_coord() = DataConvert::GetCoord(anchor);
    cell.set_id(uint32_t(id));
}

void ObjectReport::Remove(const MapObject& object)
{
    if (!object.IsMonster()) {
        if (first.empty() && Debug::Enabled()) first = Describe(object);
        return Remove(object.StaticPos(), object.Id());
    }
    if (auto identity = DataConvert::GetMonsterIdentityData(object)) {
        *monsterMerge->add_remove()->mutable_identity() = *identity;
    }
}

void ObjectReport::Add(const MapObject& object)
{
    if (object.IsMonster()) {
        *event->add_add_monster() = DataConvert::GetServerMonsterData(object);
    } else {
        *event->add_add_object() = DataConvert::GetAddObjData(object);
    }
}

void ObjectReport::AddFloating(const MapObject* ball)
{
    if (ball) *event->add_add_floating() = DataConvert::GetMapObjectData(*ball);
}

std::string ObjectReport::Summary() const
{
    auto nameOf = [](uint32_t id) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(id));
        return row ? L10NMgr::GetText(row->name) : "";
    };
    auto cellOf = [](const Coord& cell) { return Point(int32_t(cell.x()), int32_t(cell.y())).ToString(); };
    std::string all;
    auto add = [&all](std::string_view line, const auto&... values) { all += "\n" + engine::Format(line, values...); };
    for (const Coord_data& gone : event->remove_coord()) {
        add("移除物体:名字:({0}),ID:({1}),坐标:({2})", nameOf(gone.id()), gone.id(), cellOf(gone.coord()));
    }
    for (const auto& born : event->add_monster()) {
        const Monster_identity_data& who = born.identity();
        add("添加生物:名字:({0}),ID:({1}),唯一ID:({2})", nameOf(who.monster_id()), who.monster_id(), who.only_id());
    }
    for (const auto& made : event->add_object()) {
        add("添加物品:({0}),ID:({1}),坐标:({2})", nameOf(made.object().id()), made.object().id(), cellOf(made.coord()));
    }
    for (const auto& ball : event->add_floating()) {
        add("添加战利品球:名字:({0}),ID:({1}),索引:({2})", nameOf(ball.id()), ball.id(),
            int32_t(TrophyBallMgr::BaseCampTrophyBallList().size()) - 1);
    }
    return all;
}

void ObjectReport::Log(GuideLog_MapObjectType what) const
{
    const bool isMerged = what == GuideLog_MapObjectType::Merge;
    const bool listsContents = !isMerged && what != GuideLog_MapObjectType::Delete;
    for (const Coord_data& gone : event->remove_coord()) {
        const Coord& cell = gone.coord();
        GuideLogUpLoad::GuideLogMapObjectEvent(
            what, isMerged ? engine::Format("[{0},{1}]", cell.x(), cell.y()) : engine::ToText(gone.id()));
    }
    // What a deleted object leaves behind is logged as added.
    const auto kind = what == GuideLog_MapObjectType::Delete ? GuideLog_MapObjectType::Add : what;
    auto log = [kind](const std::string& id) { GuideLogUpLoad::GuideLogMapObjectEvent(kind, id); };
    for (const auto& born : event->add_monster()) log(engine::ToText(born.identity().monster_id()));
    for (const auto& made : event->add_object()) log(engine::ToText(made.object().id()));
    for (const auto& ball : event->add_floating()) {
        std::string all = engine::ToText(ball.id());
        for (const auto& inside : ball.include_objects()) {
            if (listsContents) all += "->" + engine::ToText(inside.id());
        }
        log(all);
    }
}

void ObjectReport::Send(int32_t action)
{
    Log(GuideLogUpLoad::GetMapObjectType(action));
    if (action != OBJECT_ACT_TYPE_NIL && Debug::Enabled()) {
        Debug::Log(Object_act_type_Name(Object_act_type(action)) + ":" + first + Summary());
    }
    if (!ServerKnowsMap()) return;
    if (monsterMerge->remove_size() > 0) {
        monsterMerge->set_type(MONSTER_ACT_TYPE_MERGE);
        monsterMerge->mutable_add_monster()->Swap(event->mutable_add_monster());
        monsterMerge->mutable_add_object()->Swap(event->mutable_add_object());
        monsterMerge->mutable_add_floating()->Swap(event->mutable_add_floating());
        return NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_MONSTER, monsterMerge.get());
    }
    if (event->ByteSizeLong() == 0) return;
    event->set_type(Object_act_type(action));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT, event.get());
}
