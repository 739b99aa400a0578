#include "game/map/loot/TrophyBall.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace engine;

FIELDS(TrophyBall, Component)

namespace {

constexpr float iconTime = 3;
constexpr float iconSize = 0.67f;  // world units
constexpr float moveTime = 0.3f;
constexpr int32_t noRoomText = 22900011;

}  // namespace

void TrophyBall::OnTake()
{
    TimerMgr::CloseOneTimer(refreshItemImageTimer);
    trophyBallData = {};
}

void TrophyBall::Fill(const MapObjectGameData& record)
{
    trophyBallData = record;
    DisplayItem(0);
}

void TrophyBall::DisplayItem(size_t index)
{
    Node* icon = node->FindBelow("Icon");
    if (TimerMgr::IsTimerOpen(refreshItemImageTimer)) TimerMgr::CloseOneTimer(refreshItemImageTimer);
    if (trophyBallData.object_list.empty() || !icon) return;
    displayItemIndex = index % trophyBallData.object_list.size();
    auto* view = icon->Get<SpriteView>();
    view->sprite = Sprites::Find(ToText(trophyBallData.object_list[displayItemIndex].id));
    Vec2 size = view->sprite->Size();
    icon->SetScale(std::min(1.f, iconSize / std::max(size.x, size.y)));
    refreshItemImageTimer =
        TimerMgr::OpenOneTimerWithSecond(iconTime, Alive(this, [this] { DisplayItem(displayItemIndex + 1); }));
}

void TrophyBall::OnTrophyBallClick()
{
    auto* ball = node->Get<MapObject>();
    if (!TrophyBallMgr::CheckDataValid(trophyBallData)) return MapMgr::RemoveMapObjectEntity(*ball);

    Vec3 from = node->WorldPosition();
    Point below = MapMgr::GetPointByWorldPos(from);
    GameProto::Update_object_event event;
    event.set_type(GameProto::OBJECT_ACT_TYPE_ADD);
    std::vector<int32_t> cameOut;
    for (int32_t i = int32_t(trophyBallData.object_list.size()) - 1; i >= 0; i--) {
        const MapObjectGameData& content = trophyBallData.object_list[size_t(i)];
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(content.id);
        if (!row || row->detachGrid) {
            if (row && row->objectType != MapObject::OBJECT_TYPE_PURIFY_POWER) {
                MapObject* made = MapMgr::CreateMapObject(row->id, -1);
                made->node->SetPosition(from);
                if (made->IsMonster()) *event.add_add_monster() = DataConvert::GetServerMonsterData(*made);
            }
            cameOut.push_back(i);
            continue;
        }
        std::vector<MapGrid*> room = MapMgr::GetPlacableGrids(below, *row);
        if (room.empty()) continue;
        MapObject* made = MapMgr::AddMapObjectOnGrid(room[0]->point, row->id);
        if (!made) continue;
        if (!TrophyBallMgr::ShouldInit(content)) made->InitializeGameData(content, false);
        *event.add_add_object() = DataConvert::GetAddObjData(*made);
        AnimMgr::PlayMoveAnimation(*made, from, MapMgr::GetWorldPosByPoint(room[0]->point), moveTime);
        cameOut.push_back(i);
    }
    bool isEmpty = cameOut.size() == trophyBallData.object_list.size();
    if (!isEmpty) AnimMgr::PlayFirstLevelTipFromMap(L10NMgr::GetText(noRoomText), from);
    if (cameOut.empty() && !isEmpty) return;

    TrophyBallMgr::UpdateTrophyBallData(trophyBallData, cameOut, event);
    if (isEmpty) return MapMgr::RemoveMapObjectEntity(*ball);
    MapObjectGameData rest = trophyBallData;
    for (int32_t i : cameOut) rest.object_list.erase(rest.object_list.begin() + i);
    Fill(rest);
}
