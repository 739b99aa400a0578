#include "game/features/festivals/EasterEggsModel.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/purse/ComUtil.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    int32_t endTimer = 0;
    Request asking, claiming{ReloadIfLost::Yes};
};
PerGame<State> S;

struct Player {
    bool isOn = false;
};
PerGame<Player, engine::Ends::WithPlayer> P;

constexpr int32_t huntObjects[] = {EasterEggsModel::GroundEasterEggsId, EasterEggsModel::WaterEasterEggsId,
                                   EasterEggsModel::Eggs[0], EasterEggsModel::Eggs[1], EasterEggsModel::Eggs[2]};

// The hunt's objects are added and removed only while this is true. Otherwise the server is asked again once the island
// has been built.
bool IsIslandBuilt() { return OnIsland() && !MapMgr::IsMapInitialzeLoading(); }

// Returns null if there is none.
MapObject* FirstOf(int32_t id)
{
    for (const MapMgr::ObjectList* all :
         {MapMgr::GetMapObjectEntityListByID(id), MapMgr::GetNoSaveMapObjectEntityListByID(id)}) {
        if (all && !all->empty()) return all->front();
    }
    return nullptr;
}

void RemoveActivityEntity()
{
    // The server does not know the bottle, so its removal is not reported.
    while (MapObject* bottle = FirstOf(EasterEggsModel::WaterEasterEggsId)) MapMgr::RecycleEntityMapObject(bottle);
    PlayerProfile::SaveHaveEasterEggsContainer(false);
    PlayerProfile::SaveHaveEasterEggsContainerPointX(0);
    PlayerProfile::SaveHaveEasterEggsContainerPointY(0);
    PlayerProfile::SaveEasterEggsConTextIndex(0);
    ObjectReport report;
    for (int32_t id : huntObjects) {
        while (MapObject* gone = FirstOf(id)) {
            report.Remove(*gone);
            MapMgr::RemoveMapObjectEntity(*gone);
        }
    }
    report.Send(OBJECT_ACT_TYPE_DELETE);
}

// A place in the sea beyond one of the island's four sides, and where the camera can show it.
Point SeaCell()
{
    engine::Random& random = engine::Random::Shared();
    const CameraGestureMgr& camera = *CameraGestureMgr::Instance();
    Point place;
    for (int tries = 0; tries < 100; tries++) {
        const int32_t along = random.Int(-5, 45);
        const Point places[] = {{random.Int(35, 45), along},
                                {random.Int(-5, -3), along},
                                {along, random.Int(35, 45)},
                                {along, random.Int(-6, -3)}};
        place = places[random.Int(0, 4)];
        const Vec3 shown = MapMgr::GetWorldPosByPoint(place), away = shown - camera.CorrectPosition(shown);
        bool isNear =
            std::abs(away.x) < camera.CameraOrthoHalfWidth() && std::abs(away.y) < camera.CameraOrthoHalfHeight();
        if (isNear) break;
    }
    return place;
}

void CreateEasterEggsContainer()
{
    if (std::ranges::any_of(huntObjects, FirstOf)) return;
    const std::vector<Point> free = MapMgr::GetEnptyPlotList();
    if (!free.empty()) {
        Debug::Log("彩蛋Model日志", "有空格子生成地面箱子");
        Point place = free[size_t(engine::Random::Shared().Int(0, int32_t(free.size())))];
        MapObject* box = MapMgr::AddMapObjectOnGrid(place, EasterEggsModel::GroundEasterEggsId);
        if (!box) return;
        ObjectReport report;
        report.Add(*box);
        return report.Send(OBJECT_ACT_TYPE_ADD);
    }
    Point place(PlayerProfile::LoadHaveEasterEggsContainerPointX(), PlayerProfile::LoadHaveEasterEggsContainerPointY());
    if (!PlayerProfile::LoadHaveEasterEggsContainer()) {
        Debug::Log("彩蛋Model日志", "没有空格子生成海面瓶子");
        place = SeaCell();
    }
    MapMgr::AddMapObjectOnPosition(place, EasterEggsModel::WaterEasterEggsId);
    PlayerProfile::SaveHaveEasterEggsContainer(true);
    PlayerProfile::SaveHaveEasterEggsContainerPointX(place.x);
    PlayerProfile::SaveHaveEasterEggsContainerPointY(place.y);
}

void EasterEggsActivityOver()
{
    Debug::Log("彩蛋活动结束时间到了!");
    P().isOn = false;
    if (IsIslandBuilt()) RemoveActivityEntity();
}

void RequestEggActivityDataCallback(const Easter_egg_response& reply)
{
    State& s = S();
    int64_t left = int64_t(reply.end_time()) - TimerMgr::GetSeconds();
    P().isOn = reply.status() == GAME_COMMON_STATUS_SUCCESS &&
               GameConfig::VersionCompare(GameConfig::Get().Version, reply.min_version()) &&
               PlayerData::Level() >= int32_t(reply.level());
    TimerMgr::CloseOneTimer(s.endTimer);
    if (!IsIslandBuilt()) return;
    if (!P().isOn) return RemoveActivityEntity();
    // When the end has passed, the hunt goes on until the island is built again.
    if (left > 0) s.endTimer = TimerMgr::OpenOneTimerWithSecond(float(left), Alive(&s, EasterEggsActivityOver));
    CreateEasterEggsContainer();
}

void RequestEggRewardCallback(const Easter_egg_response& reply, Point egg)
{
    constexpr int32_t alreadyTaken = 32100003;
    if (reply.status() == GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN) {
        return AnimMgr::PlayThirdLevelTip(alreadyTaken);
    }
    if (reply.status() != GAME_COMMON_STATUS_SUCCESS) return;
    P().isOn = false;
    if (IsIslandBuilt()) RemoveActivityEntity();
    const auto& list = reply.reward().list();
    ComUtil::AddPlayerData(
        {list.begin(), list.end()},
        {.isShown = true, .place = MapMgr::GetWorldPosByPoint(egg), .look = GetObjectUIType::EasterEggs});
}

void Ask(Request& request, EASTER_EGG_ACT_TYPE what, std::function<void(const Easter_egg_response&)> answered)
{
    Easter_egg_event event;
    event.set_type(what);
    auto heard = [answered = std::move(answered)](const Easter_egg_response& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) answered(reply);
    };
    request.Send(&S(), NetAPIDef::eCTS_ACTIVITY_EASTER_EGG, &event, heard);
}

}  // namespace

bool EasterEggsModel::IsEasterEggs(int32_t id) { return std::ranges::find(Eggs, id) != std::end(Eggs); }
bool EasterEggsModel::HaveEaseterEggs() { return P().isOn; }

void EasterEggsModel::RequestEggAvicityInfo()
{
    Ask(S().asking, EASTER_EGG_ACT_TYPE_IS_OPEN, RequestEggActivityDataCallback);
}

void EasterEggsModel::Hear(const Deed& deed)
{
    if (deed.what != Deed::Tapped || (deed.id != GroundEasterEggsId && deed.id != WaterEasterEggsId)) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::EasterEggs_Get_Eggs);
}

int32_t EasterEggsModel::CurrentLine(const MapObject& egg)
{
    const EggsEventData* row = TableDataMgr::GetSingleEggsEventData(egg.Id());
    const auto said = size_t(PlayerProfile::LoadEasterEggsConTextIndex());
    return row && said > 0 && said <= row->copyList.size() ? row->copyList[said - 1] : 0;
}

int32_t EasterEggsModel::AdvanceLine(const MapObject& egg)
{
    PlayerProfile::SaveEasterEggsConTextIndex(PlayerProfile::LoadEasterEggsConTextIndex() + 1);
    if (int32_t next = CurrentLine(egg)) return next;
    Debug::Log("EasterEggsDailogue", "该给奖励了！！！");
    PlayerProfile::SaveEasterEggsConTextIndex(0);
    AnalyticsModel::UserDefineEvent(SelfEvent::EasterEggs_Get_Reward);
    SendServerClickEgg(egg.StaticPos());
    return 0;
}

void EasterEggsModel::SendServerClickEgg(Point egg)
{
    Ask(S().claiming, EASTER_EGG_ACT_TYPE_GET_REWARD,
        [egg](const Easter_egg_response& reply) { RequestEggRewardCallback(reply, egg); });
}

void EasterEggsModel::SaveWaterEasterEggsPoint()
{
    const MapObject* bottle = FirstOf(WaterEasterEggsId);
    if (!bottle || !PlayerProfile::LoadHaveEasterEggsContainer()) return;
    PlayerProfile::SaveHaveEasterEggsContainerPointX(bottle->InstantPos().x);
    PlayerProfile::SaveHaveEasterEggsContainerPointY(bottle->InstantPos().y);
}
