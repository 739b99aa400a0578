#include "game/map/loot/TrophyBall.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SpriteView.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapCamera.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

using engine::Random, engine::ToText;

COMPONENT(TrophyBall)

namespace {

constexpr float iconTime = 3;  // seconds for which each of the contents shows
constexpr float hoverHeight = 0.12f, hoverTime = 2;
constexpr float moveTime = 0.3f;

// The time of a special ball stood still while it was in the loot ball, so its end is computed anew.
MapObjectGameData GetOutFromTrophyBall(MapObjectGameData content)
{
    if (content.id == MapObject::OBJECT_ID_SPECIAL_BALL) {
        content.delete_time = TimerMgr::GetSeconds() + content.dead_time;
    }
    return content;
}

// Whether the tables have given the object a job since the record was saved. Records without flags do not tell.
bool HasNewJob(const MapObject& object, const MapObjectGameData& record)
{
    return record.signState != 0 && (object.jobFlags.MapObjectSignState() & ~record.signState) != 0;
}

}  // namespace

void TrophyBall::OnTake()
{
    StopTrophyBallTimer();
    trophyBallData = {};
}

void TrophyBall::TrophyBallInit(const MapObjectGameData& record)
{
    trophyBallData = record;
    DisplayItem(0);
    Hover();
}

void TrophyBall::DisplayItem(size_t index)
{
    StopTrophyBallTimer();
    const std::vector<MapObjectGameData>& contents = trophyBallData.object_list;
    Node* icon = node->FindBelow("Icon");
    if (contents.empty() || !icon) return;
    displayItemIndex = index % contents.size();
    std::string name = ToText(contents[displayItemIndex].id);
    if (!Sprites::Exists(name)) return Debug::LogError("这个ID物品无ICON" + name);
    auto* view = icon->Get<SpriteView>();
    view->SetSprite(Sprites::Get(name));
    UIUtil::FitIntoSquare(*view, 50, icon->Parent()->Get<SpriteView>()->LocalBounds().Middle());
    refreshItemImageTimer =
        TimerMgr::OpenOneTimerWithSecond(iconTime, Alive(this, [this] { DisplayItem(displayItemIndex + 1); }));
}

void TrophyBall::StopTrophyBallTimer()
{
    if (TimerMgr::IsTimerOpen(refreshItemImageTimer)) TimerMgr::CloseOneTimer(refreshItemImageTimer);
}

void TrophyBall::Hover()
{
    Node* body = node->Get<MapObject>()->EntityNode();
    if (Tweens::IsTweening(body)) return;
    Tweens::To(body, Position.y, body->Position().y + hoverHeight, hoverTime)
        .Ease(Ease::InOutSine)
        .Delay(Random::Shared().Float(0, hoverTime))
        .Loops(-1, Loop::BackAndForth);
}

// ---- opening

void TrophyBall::Tapped()
{
    if (!PlayerProfile::LoadFristTipBall()) {
        PlayerProfile::SaveFristTipBall(1);
        AnalyticsModel::UserDefineEvent(SelfEvent::FRIST_CLICK_TROPHY_BALL);
    }
    AnimMgr::PlayClickAnimation(node->Get<MapObject>()->EntityNode());
    OnTrophyBallClick();
}

void TrophyBall::OnTrophyBallClick()
{
    auto* ball = node->Get<MapObject>();
    if (!TrophyBallMgr::CheckDataValid(trophyBallData)) return MapPlacing::RemoveMapObjectEntity(*ball);

    // From the last to the first, so that the indices of the others stay valid.
    std::vector<int32_t> removeObjectIndexList;
    GameProto::Update_object_event cameOut;
    ObjectReport newJobs;
    cameOut.set_type(GameProto::OBJECT_ACT_TYPE_ADD);
    auto count = int32_t(trophyBallData.object_list.size());
    for (int32_t i = count - 1; i >= 0; i--) {
        if (LetOut(trophyBallData.object_list[size_t(i)], cameOut, newJobs)) removeObjectIndexList.push_back(i);
    }
    bool isEmpty = int32_t(removeObjectIndexList.size()) == count;
    Vec3 place = node->WorldPosition();
    if (removeObjectIndexList.empty() && !isEmpty) {
        return AnimMgr::PlayFirstLevelTipFromMap(Words::NoRoom, place);
    }

    Deeds::Tell({Deed::TapGave, ball->Id()});
    TrophyBallMgr::UpdateTrophyBallData(trophyBallData, removeObjectIndexList, cameOut);
    newJobs.Send(GameProto::OBJECT_ACT_TYPE_ADD);
    if (isEmpty) return MapPlacing::RemoveMapObjectEntity(*ball);
    MapObjectGameData rest = trophyBallData;
    for (int32_t i : removeObjectIndexList) rest.object_list.erase(rest.object_list.begin() + i);
    TrophyBallInit(rest);
    Vec2 onScreen = MapCamera::Instance()->gameCamera->WorldToScreen(place);
    AnimMgr::PlayFirstLevelTipFromUI(Words::NoRoom, UIMgr::UICamera()->ScreenToWorld(onScreen));
}

bool TrophyBall::LetOut(const MapObjectGameData& content, GameProto::Update_object_event& cameOut,
                        ObjectReport& newJobs)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(content.id);
    if (!row) return false;  // known only to a newer version of the game: it stays in the ball
    if (!row->detachGrid) return LetOutOntoCells(content, cameOut, newJobs);
    if (row->objectType == MapObject::OBJECT_TYPE_PURIFY_POWER) return true;  // lost: no ball should hold life power
    MapObject* made = MapRegistry::CreateMapObject(row->id);
    if (!made) return false;
    made->node->SetPosition(node->WorldPosition());
    if (made->IsMonster()) *cameOut.add_add_monster() = DataConvert::GetServerMonsterData(*made);
    return true;
}

bool TrophyBall::LetOutOntoCells(const MapObjectGameData& content, GameProto::Update_object_event& cameOut,
                                 ObjectReport& newJobs)
{
    Vec3 from = node->WorldPosition();
    const MapObjectData& row = *TableDataMgr::GetSingleMapObjectData(content.id);
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(MapCells::NearestCell(from), row);
    MapObject* made = room.empty() ? nullptr : MapPlacing::AddMapObjectOnGrid(room[0]->point, content.id);
    if (!made) return false;
    if (!TrophyBallMgr::ShouldInit(content)) {
        made->InitializeGameData(GetOutFromTrophyBall(content), false);
        if (HasNewJob(*made, content)) {
            newJobs.Remove(*made);
            newJobs.Add(*made);
        }
    }
    *cameOut.add_add_object() = DataConvert::GetAddObjData(*made);
    AnimMgr::PlayMoveAnimation(*made, from, MapCells::GetWorldPosByPoint(made->StaticPos()), moveTime);
    return true;
}
